/*
 * Turns the system's name for the device into its market name and chooses the quality by that. The
 * list and the device's own name are each worked out on first use and then kept, so later changes
 * to the file have no effect while the game runs.
 */
#include "game/core/device/device_utility.h"

#include "engine/assets/content.h"
#include "engine/base/json.h"
#include "game/core/game_log.h"
#include "platform/device.h"

#include <algorithm>

namespace game {

const std::vector<DeviceMap>& DeviceUtility::getDevicesList() {
    static const std::vector<DeviceMap> devices = [] {
        std::vector<DeviceMap> list;
        // Entries that lack a field are kept, with an empty text in its place.
        for (const Json& each : Content::get().json("config/popular-devices.json"))
            list.push_back({each.value("manufacturer", ""), each.value("market_name", ""), each.value("codename", ""),
                            each.value("model", "")});
        return list;
    }();
    return devices;
}

const std::string& DeviceUtility::getDeviceMarketName() {
    static const std::string name = marketNameOf(platform::deviceModel());
    return name;
}

std::string DeviceUtility::marketNameOf(const std::string& deviceModel) {
    const std::size_t space = deviceModel.find(' ');
    // Needs a space with something behind it; otherwise there is no code to look up.
    if (space == std::string::npos || space + 1 == deviceModel.size()) {
        GameLog::Log("getDeviceMarketName: issue with the way the device model is written : {}", deviceModel);
        return "not found";
    }
    // Everything after the first space is the code: "Maker AB 12" gives "AB 12".
    const std::string code = deviceModel.substr(space + 1);
    for (const DeviceMap& device : getDevicesList()) {
        // Only the code is compared, letter case included, and not the maker; the first match in
        // the list wins.
        if (device.model != code) continue;
        GameLog::Log("getDeviceMarketName: The device is: {} model:{}", device.market_name, code);
        return device.market_name;
    }
    GameLog::Log("getDeviceMarketName: The device is not in the list, model: {}", code);
    return "not found";
}

void DeviceUtility::chooseQuality() {
    // The first three names must match exactly, the last may be part of a longer one. "not found"
    // matches none of them, so unknown devices keep the full effects.
    useLQ =
        isDevice("Galaxy S4") || isDevice("Galaxy Note") || isDevice("Nexus 5X") || isDeviceContainsName("Galaxy Tab4");
    if (useLQ) GameLog::Log("The device is low end, using LQ");
}

}  // namespace game
