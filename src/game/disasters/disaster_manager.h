#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/profile/records/disaster_status.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace game {

struct DisasterDataEntriesData;
struct DisasterPopUpModel;
struct PopUpModel;

/// A `Disaster` is a town rescue. They come one after the other: each is announced, then played as a chain of missions
/// against time, and won or lost; then the player has a rest. All of it stands in the profile.
class DisasterManager : public Singleton<DisasterManager> {
public:
    using Disaster = RecordPtr<DisasterStatus>;
    using Mission = RecordPtr<DisasterMissionStatus>;
    using Narratives = std::optional<RowList<DisasterNarrativeDataEntriesData>>;

    /// Is called once, when the tables and the profile are there.
    void Init();
    void frameStep() override;

    /// Whether the player's level is high enough for town rescues.
    bool IsDisasterSystemActive() const;
    /// Whether the rest between two town rescues still lasts.
    bool IsInInterDisasterColdown() const;
    /// The current town rescue, if any. A finished one stays until the next is looked for.
    const Disaster& CurrentDisaster() const { return _currentDisaster; }
    /// The first town rescue in the profile that isn't over.
    Disaster LoadCurrentDisasterFromProfile() const;
    /// The first town rescue that the player has never met; none when all have come.
    Disaster GetNextDisaster() const;
    RecordList<DisasterStatus> GetAllCompletedDisasters() const;
    /// Reads the current town rescue from the profile, and announces it if the reputation that it waited for is there.
    void RefreshDisasterState();

    // Its missions, one after the other
    /// The mission that the player works on, or can close; none between town rescues.
    Mission GetCurrentDisasterMission() const;
    /// From 0 to 1.
    float GetCurrentDisasterMissionProgress() const;
    void CheckDisasterMissionCompletion();
    /// The player has reached the mission's goal, and can close it.
    void MarkCurrentDisasterMissionAsCompleted();
    /// Marks this mission as completed. False when it isn't the current one.
    bool completeMission(const std::string& missionId);
    /// The player closes the completed mission, and goes on to the next.
    void FinishCurrentDisasterMission();
    /// Takes energy from the staff chosen for the mission. Answers whether anybody was chosen.
    bool useEnergyForMission(const DisasterMissionStatus& missionStatus);

    // The end
    /// The row with what the town gives this player: gems instead of a look that they have already.
    static DisasterDataEntriesData withRewardsForPlayer(DisasterDataEntriesData disaster);
    /// Pays what the town gives for a rescue that is won. Nothing happens for any other.
    void claimReward();
    /// Records the town rescue as won or lost, and starts the player's rest.
    void FinishCurrentDisaster();
    /// The player may pay to try a lost town rescue again, unless another one is on.
    bool canReplay(const DisasterStatus& disaster) const;
    /// Between the announcement and the beginning.
    static TimeSpan preparationTime();
    /// Begins a town rescue from its start, with its announcement.
    void StartDisasterPreparation(std::string disasterId);

    // What the player must be told, as soon as the hospital is on top
    bool HasDisasterPopUpInQueue() const;
    /// Shows the next pop-up that waits; false when there is none.
    bool CheckForDisasterInQueuePopUp();
    /// Tells a story as soon as nothing else is in the way. `onComplete` may be empty; it doesn't run without a story.
    void DisplayNarrative(const Narratives& disasterNarrativeData, const std::function<void()>& onComplete = {});

    // For the debug menu
    void ResetAllDisasters();
    void WinCurrentDisaster();
    /// Lets the current town rescue fail; there must be one.
    void SetCurrentDisasterWaitingForFailureConfirmation();

private:
    void AttemptToGenerateNewDisaster();
    /// Queues the announcement, which the hospital shows as soon as it can.
    void DisplayDisasterInPreparationPopUp(const std::string& disasterId);
    void ActivateDisaster(std::string disasterId);
    void ActivateNextDisasterMission();
    void SetCurrentDisasterWaitingForReward();
    /// Also puts the town rescue into the profile.
    void makeCurrent(const Disaster& disaster);
    bool InFirstDisaster() const;
    Routine tellStory(RowList<DisasterNarrativeDataEntriesData> story, std::function<void()> onComplete);

    Disaster _currentDisaster;
    bool _isInitialized = false;
    std::shared_ptr<DisasterPopUpModel> _disasterPopUpModel;
    /// The pop-up of a lost town rescue, which lives as long as the player reads it.
    std::weak_ptr<PopUpModel> _shownFailure;
};

}  // namespace game
