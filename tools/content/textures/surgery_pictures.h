#pragma once

#include <filesystem>

namespace tools {

/// The guides that show where and how to use a tool, and the surfaces of the operating table: cloth, skin and what is
/// painted onto it.
void saveSurgeryPictures(const std::filesystem::path& folder);

}  // namespace tools
