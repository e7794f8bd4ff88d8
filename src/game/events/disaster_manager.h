#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/profile/disaster_status.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace game {

struct DisasterDataEntriesData;
struct DisasterPopUpModel;
struct PopUpModel;

/// Lets one disaster after the other come over the town. Each is announced, then fought as a chain of missions against
/// time, and won or lost; then the player has a rest. All of it stands in the player's profile.
class DisasterManager : public Singleton<DisasterManager> {
public:
    using Disaster = RecordPtr<DisasterStatus>;
    using Mission = RecordPtr<DisasterMissionStatus>;
    using Narratives = std::optional<RowList<DisasterNarrativeDataEntriesData>>;

    /// Once, when the tables and the profile are there.
    void Init();
    void frameStep() override;

    /// The player is far enough for disasters.
    bool IsDisasterSystemActive() const;
    /// The player has a rest.
    bool IsInInterDisasterColdown() const;
    /// The one that is driven now. A finished one stays until the next is looked for.
    const Disaster& CurrentDisaster() const { return _currentDisaster; }
    /// The first in the profile that isn't over.
    Disaster LoadCurrentDisasterFromProfile() const;
    /// One that the player has never met; none when all have come.
    Disaster GetNextDisaster() const;
    RecordList<DisasterStatus> GetAllCompletedDisasters() const;
    /// Takes up what the profile says.
    void RefreshDisasterState();

    // Its missions, one after the other
    /// The one that the player works on, or can close; none between disasters.
    Mission GetCurrentDisasterMission() const;
    /// From 0 to 1.
    float GetCurrentDisasterMissionProgress() const;
    void CheckDisasterMissionCompletion();
    /// The player has reached its goal, and can close it.
    void MarkCurrentDisasterMissionAsCompleted();
    /// False when the player works on another one.
    bool completeMission(const std::string& missionId);
    /// The player closes it, and goes on to the next.
    void FinishCurrentDisasterMission();
    /// Answers whether anybody was chosen.
    bool useEnergyForMission(const DisasterMissionStatus& missionStatus);

    // The end
    /// Pays what the town gives for a disaster that is won. Nothing happens for any other.
    void claimReward();
    /// It goes into the book, and the player has a rest.
    void FinishCurrentDisaster();
    /// The player may pay to try one again that was lost, unless another one is on.
    bool canReplay(const DisasterStatus& disaster) const;
    /// It begins anew, with its announcement.
    void StartDisasterPreparation(std::string disasterId);

    // What the player must be told, as soon as the hospital is on top
    bool HasDisasterPopUpInQueue() const;
    /// Shows the next of it; false when there is nothing.
    bool CheckForDisasterInQueuePopUp();
    /// As soon as nothing else is in the way. `onComplete` may be empty; it doesn't run without a story.
    void DisplayNarrative(const Narratives& disasterNarrativeData, const std::function<void()>& onComplete = {});

    // For the debug menu
    void ResetAllDisasters();
    void WinCurrentDisaster();
    /// Needs a current disaster.
    void SetCurrentDisasterWaitingForFailureConfirmation();

private:
    void AttemptToGenerateNewDisaster();
    /// The hospital tells the player as soon as it can.
    void DisplayDisasterInPreparationPopUp(const std::string& disasterId);
    void ActivateDisaster(std::string disasterId);
    void ActivateNextDisasterMission();
    void SetCurrentDisasterWaitingForReward();
    /// The profile has it from now on.
    void makeCurrent(const Disaster& disaster);
    bool InFirstDisaster() const;
    Routine tellStory(RowList<DisasterNarrativeDataEntriesData> story, std::function<void()> onComplete);

    Disaster _currentDisaster;
    bool _isInitialized = false;
    std::shared_ptr<DisasterPopUpModel> _disasterPopUpModel;
    /// Lives as long as the player reads it.
    std::weak_ptr<PopUpModel> _shownFailure;
};

}  // namespace game
