#pragma once

#include <filesystem>

namespace tools {

/// What lies on the places of operation, such as tartar or a sore spot, and how they look once a tool has gone over
/// them. They tint the colours of the places.
void savePlacePictures(const std::filesystem::path& folder);

}  // namespace tools
