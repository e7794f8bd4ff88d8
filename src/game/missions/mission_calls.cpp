#include "game/missions/mission_calls.h"

namespace game {

// The calls to action aren't there yet: every button only leads back to the hospital.

CallToActionType MissionCalls::getCallToActionType(ObjectiveFamily /*family*/, const std::string& /*objectiveId*/,
                                                   ObjectiveAmountDirection /*direction*/) {
    return CallToActionType::Manage;
}

void MissionCalls::TriggerCallToActionMethod(CallToActionType /*type*/, bool /*fromNarrative*/,
                                             const std::string& /*objectiveId*/,
                                             const RowPtr<MissionDataEntriesData>& /*row*/, bool /*disasterMission*/) {}

bool MissionCalls::donationCallToAction(const std::string& /*objectiveId*/, int /*objectiveAmount*/,
                                        const std::string& /*location*/) {
    return false;
}

}  // namespace game
