/*
 * Names the computer by what Linux tells of its hardware.
 */
#include "platform/device.h"

#include <fstream>

namespace platform {
namespace {

// An unreadable file gives an empty line, which `deviceModel` takes as unknown.
std::string firstLine(const char* file) {
    std::string line;
    std::getline(std::ifstream(file), line);
    return line;
}

}  // namespace

std::string deviceModel() {
    const std::string model = firstLine("/sys/class/dmi/id/product_name");
    return model.empty() ? "Home computer" : firstLine("/sys/class/dmi/id/sys_vendor") + " " + model;
}

}  // namespace platform
