/*
 * Connects the game to the native publisher object: calls go in through CallNativeMethod(), which
 * logs them first, and deliverMessages() takes the waiting messages out and fires each as an
 * event.
 */
#include "game/backend/sdk/tarvo_android_implementation.h"

#include "engine/app/application.h"
#include "engine/assets/content.h"
#include "game/backend/sdk/tarvo.h"
#include "game/data/catalogue.h"
#include "game/data/table_steps.h"

#include <fmt/format.h>

namespace game {
namespace {

// Works on its own copy of the arguments, so the call itself keeps the real values. With
// AllButLast, ["a","b"] is logged as ["a","..."].
std::string shown(Json arguments, NativeCaller::Log log) {
    if (arguments.empty()) return "";
    if (log == NativeCaller::Log::Nothing) return " param: ...";
    if (log == NativeCaller::Log::AllButLast) arguments.back() = "...";
    return " param: " + arguments.dump();
}

Json configurationFile(const std::string& name) { return Content::get().json("config/" + name); }

Json configuration() {
    Json all = configurationFile("publisher.json");
    // Each top-level entry of the file counts as an environment and gets the same game data.
    for (auto& [environment, values] : all.items()) values["GameData"] = makeGameData();
    all["androidSdkConfig"]["tarvo"] = configurationFile("privacy.json");
    return all;
}

}  // namespace

// The publisher's copy of the progress lies apart from the device's own.
TarvoAndroidImplementation::TarvoAndroidImplementation()
    : _native(Application::get().dataFolder / "publisher", makeCatalogue(), configuration) {}

// Logged before the call, so a call that throws still leaves its trace.
std::string TarvoAndroidImplementation::CallNativeMethod(std::string_view method, const Json& arguments, Log log) {
    TarvoLogging::Log(fmt::format("CallNativeMethod {}{}", method, shown(arguments, log)));
    return _native.call(method, arguments);
}

void TarvoAndroidImplementation::deliverMessages() {
    for (const auto& [name, text] : _native.takeMessages()) fire(name, text);
}

}  // namespace game
