#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/index.h"
#include "game/data/types/guidance_types.h"

#include <deque>
#include <string>
#include <vector>

namespace game {

class GodVoiceLogic;
class HospitalMainViewController;
struct GodVoiceDataEntriesData;

/// Shows the hints (`GodVoice`) of missions in bubbles over the hospital, for as long as nothing else speaks to the
/// player.
class GodVoiceControlerLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    void Init(Ref<HospitalMainViewController> controller);
    void onHospitalFocus();

    // The hints of a mission, while it runs
    void addGodVoices(const RowList<GodVoiceDataEntriesData>& rows);
    void removeGodVoices(const RowList<GodVoiceDataEntriesData>& rows);
    void resetGodVoices();

    /// Closes the hints that wait for this condition.
    void checkForceChange(ForceCloseCondition condition);
    /// Closes a hint that the player needs no more. The one that its row names as the next follows.
    void forceCloseGodVoice(const std::string& voiceId);
    void showGodVoices(bool show);
    /// There is a hint, and the player has nothing else to listen to or to follow.
    bool mayTalk() const;
    bool isTalking() const { return _isTalking; }

private:
    void activeGodVoice(const RowPtr<GodVoiceDataEntriesData>& row);
    void closeGodVoice(const GodVoiceDataEntriesData& row);

    /// The bubbles: as many as can show at once.
    std::vector<Ref<GodVoiceLogic>> godVoices;
    std::deque<Ref<GodVoiceLogic>> _freeGodVoices;
    /// Hints that wait for the player to come back to the hospital.
    RowList<GodVoiceDataEntriesData> _queuedGodVoices;
    Index<std::string, Ref<GodVoiceLogic>> _activeGodVoices;
    Ref<HospitalMainViewController> _sceneController;
    Interval _nextLook{0.3f};
    bool _isTalking = false;
};

}  // namespace game
