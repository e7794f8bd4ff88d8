#pragma once

#include <filesystem>

namespace tools {

/// The patient's skin with each kind of wound, dirty and clean, what paints on it, and the plasters.
void saveWoundPictures(const std::filesystem::path& folder);

}  // namespace tools
