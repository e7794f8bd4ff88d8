#include "game/backend/sdk/tarvo_android_implementation.h"

#include "game/backend/sdk/tarvo.h"

#include <fmt/format.h>

namespace game {
namespace {

std::string shown(Json arguments, NativeCaller::Log log) {
    if (arguments.empty()) return "";
    if (log == NativeCaller::Log::Nothing) return " param: ...";
    if (log == NativeCaller::Log::AllButLast) arguments.back() = "...";
    return " param: " + arguments.dump();
}

}  // namespace

std::string TarvoAndroidImplementation::CallNativeMethod(std::string_view method, const Json& arguments, Log log) {
    TarvoLogging::Log(fmt::format("CallNativeMethod {}{}", method, shown(arguments, log)));
    return _native.call(method, arguments);
}

void TarvoAndroidImplementation::deliverMessages() {
    for (const auto& [name, text] : _native.takeMessages()) fire(name, text);
}

}  // namespace game
