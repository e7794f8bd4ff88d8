#pragma once

#include <glm/glm.hpp>

#include <filesystem>

namespace tools {

/// What a lump leaves where it has sat, which reaches nearly to 1: blueberry juice with drops in it, and caramel once
/// it is burnt. It is transparent beside them.
glm::vec4 lumpStain(glm::vec2 p, bool isBurnt);

/// The guides that show where and how to use a tool, and the surfaces of the operating table: cloth, skin and what is
/// painted onto it.
void saveSurgeryPictures(const std::filesystem::path& folder);

}  // namespace tools
