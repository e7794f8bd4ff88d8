#include "platform/device.h"

#include <fstream>

namespace platform {
namespace {

std::string firstLine(const char* file) {
    std::string line;
    std::getline(std::ifstream(file), line);
    return line;
}

}  // namespace

std::string deviceModel() {
    return firstLine("/sys/class/dmi/id/sys_vendor") + " " + firstLine("/sys/class/dmi/id/product_name");
}

}  // namespace platform
