#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// A device of the list, by all of its names.
struct DeviceMap {
    std::string manufacturer, market_name, codename, model;
};

/// Knows the device by the name under which it was sold, from the list config/popular-devices.json.
class DeviceUtility {
public:
    /// The list's file is read only once.
    static const std::vector<DeviceMap>& getDevicesList();
    /// "not found" for devices that aren't in the list.
    static const std::string& getDeviceMarketName();
    static bool isDevice(std::string_view marketName) { return getDeviceMarketName() == marketName; }
    static bool isDeviceContainsName(std::string_view marketNamePart) {
        return getDeviceMarketName().find(marketNamePart) != std::string::npos;
    }
    /// The name of a device as its system calls it: the maker, a space, and the code of the model.
    static std::string marketNameOf(const std::string& deviceModel);

    /// Spares weak devices the costly effects.
    static void chooseQuality();
    static inline bool useLQ = false;
};

}  // namespace game
