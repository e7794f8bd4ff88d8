#pragma once

#include "game/backend/sdk/change_answers.h"
#include "game/backend/sdk/game_data_helper.h"
#include "game/backend/sdk/player_data_helper.h"
#include "game/backend/sdk/tarvo_implementation_base.h"
#include "game/core/game_log.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace game {

NAMED_ENUM(PrivacyScreensOrientationEnum, Landscape, Portrait)
NAMED_ENUM(enumAndroidStore, GooglePlay, Amazon)

/// `Tarvo` is the publisher, and this is the game's way to its services. The start-up scene holds it, and it stays for
/// the whole run.
///
/// Ask with `Tarvo::Instance()->RequestUserData()`; the answer arrives on a later frame, as an event of `Instance()`.
class Tarvo : public Component {
public:
    Tarvo();
    ~Tarvo() override;
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

    /// Starts the services, after the player's consent where that is asked for.
    void Initialize();

    /// The services; none as long as no scene holds them.
    static Ref<TarvoImplementationBase> Instance();
    /// The publisher's catalogue.
    static TarvoGameDataHelper& GameData() { return MonoInstance()._gameData; }
    /// What the player has.
    static PlayerDataHelper& PlayerData() { return MonoInstance()._playerData; }
    /// What has become of the changes that the game has asked for.
    static ChangeAnswers& Answers() { return MonoInstance()._answers; }
    /// The component itself. Throws when no scene holds it.
    static Tarvo& MonoInstance();

    /// Whether the player must have agreed before the services start.
    static bool CheckPrivacyPolicy() { return MonoInstance().checkPrivacyPolicyAndroid; }
    static bool UseInGamePrivacyScreens() { return MonoInstance().useInGamePrivacyScreens; }

    // Settings
    bool initializeOnCreation = true;
    bool TarvoLoggingEnabled = !GameLog::isSilent;
    bool checkPrivacyPolicyAndroid = true;
    bool useInGamePrivacyScreens = false;
    PrivacyScreensOrientationEnum PrivacyScreensOrientation = PrivacyScreensOrientationEnum::Landscape;
    std::optional<std::string> ProjectId;
    enumAndroidStore AndroidStore = enumAndroidStore::GooglePlay;

private:
    static inline Ref<Tarvo> _monoInstance;
    std::unique_ptr<TarvoImplementationBase> _implementation;
    TarvoGameDataHelper _gameData;
    PlayerDataHelper _playerData;
    ChangeAnswers _answers;
};

/// The developers' log of what goes on between the game and the publisher's services.
class TarvoLogging {
public:
    static void Log(std::string_view message);
    static void Error(std::string_view message);
};

}  // namespace game
