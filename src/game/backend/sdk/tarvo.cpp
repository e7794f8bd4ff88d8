/*
 * Brings up the publisher's services together with the component and passes their messages on in
 * each frame. created() sets the shared instance, makes the implementation, connects the change
 * answers and then starts the services if the settings say so. The static accessors all go through
 * that instance, so they work only after created() has begun.
 */
#include "game/backend/sdk/tarvo.h"

#include "engine/app/application.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/backend/sdk/tarvo_android_implementation.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<Tarvo> registered;

const std::string objectName = "TarvoSDK";

// Without a world or a component the log stays silent, so logging is possible before the start-up
// scene is there.
bool isLogging() {
    const auto* tarvo = World::exists() ? World::get().find<Tarvo>() : nullptr;
    return tarvo && tarvo->TarvoLoggingEnabled;
}

}  // namespace

Tarvo::Tarvo() = default;
Tarvo::~Tarvo() = default;

void Tarvo::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(initializeOnCreation, TarvoLoggingEnabled, checkPrivacyPolicyAndroid,
                                    useInGamePrivacyScreens, PrivacyScreensOrientation, ProjectId, AndroidStore));
}

void Tarvo::created() {
    World::get().keep(object());
    _monoInstance = this;
    try {
        _implementation = std::make_unique<TarvoAndroidImplementation>();
    } catch (const std::exception& error) {
        // Without the publisher there is no game; the player must read why.
        Application::get().fail(error.what());
        // Thrown on so that nothing below runs with an empty _implementation.
        throw;
    }
    // Connected before Initialize(), so that no answer raised during the start is missed.
    _answers.listenTo(*_implementation);
    if (initializeOnCreation) Initialize();
}

void Tarvo::frameStep() {
    if (_implementation) _implementation->deliverMessages();
}

// Takes one of three ways. With the default settings the services ask for consent themselves;
// TarvoInit() then follows only when a PrivacyPolicyStatus message reports agreement. Without the
// check it is called right here.
void Tarvo::Initialize() {
    _implementation->SetPluginInformation(TarvoImplementationBase::PluginName, TarvoImplementationBase::PluginVersion);
    if (!ProjectId)
        throw std::runtime_error(
            "Project ID not set!! Please set your Project Id with the id provided by the Tarvo representative!");
    if (!checkPrivacyPolicyAndroid)
        _implementation->TarvoInit(false);
    else if (useInGamePrivacyScreens)
        PrivacyPolicyHelper::CheckPrivacyPolicyInGame();
    else
        _implementation->CheckPrivacyPolicy();
    object().name = objectName;
}

Tarvo& Tarvo::MonoInstance() {
    if (!_monoInstance) throw std::runtime_error("Could not find a gameobject in the scene named \"TarvoSDK\".");
    return *_monoInstance;
}

Ref<TarvoImplementationBase> Tarvo::Instance() {
    // Answers null where MonoInstance() would throw, so callers can test for the services.
    return _monoInstance ? _monoInstance->_implementation.get() : nullptr;
}

void TarvoLogging::Log(std::string_view message) {
    if (isLogging()) GameLog::Log("TarvoSDK: {}", message);
}

void TarvoLogging::Error(std::string_view message) {
    if (isLogging()) GameLog::LogError("TarvoSDK: {}", message);
}

}  // namespace game
