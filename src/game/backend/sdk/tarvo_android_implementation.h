#pragma once

#include "game/backend/sdk/tarvo_implementation_base.h"
#include "platform/publisher/publisher.h"

namespace game {

/// Hands every call to the native part of the publisher's (`Tarvo`) services, and its answers to the game.
class TarvoAndroidImplementation : public TarvoImplementationBase {
public:
    TarvoAndroidImplementation();

    void deliverMessages() override;

protected:
    std::string CallNativeMethod(std::string_view method, const Json& arguments, Log log) override;

private:
    platform::Publisher _native;
};

}  // namespace game
