/*
 * Gives tests the content folder's path, which the build sets as CONTENT_FOLDER.
 */
#include "tests/content_folder.h"

std::filesystem::path contentFolder() { return CONTENT_FOLDER; }
