/*
 * Counts surgeries by type, keeps the latest ones, and remembers which tools were tapped or
 * dragged. The counts also answer the question about hints: one finished surgery of a type makes
 * every tool count as used for that type.
 */
#include "game/profile/areas/profile_statistics.h"

#include <algorithm>

namespace game {
namespace {

bool contains(const std::vector<int>& tools, int tool) { return std::ranges::find(tools, tool) != tools.end(); }

void addOnce(std::vector<int>& tools, int tool) {
    if (!contains(tools, tool)) tools.push_back(tool);
}

}  // namespace

void ProfileStatistics::addSurgeryData(const RecordPtr<ProfileSurgeryData>& surgeryData) {
    LastSurgeries.push_back(surgeryData);
    UnscoredWin.reset();
    // Drops the oldest from the front. A longer list is cut to size in one go: of 13, the first 3
    // leave.
    if (LastSurgeries.size() > _surgeriesToSave)
        LastSurgeries.erase(LastSurgeries.begin(), LastSurgeries.end() - _surgeriesToSave);

    auto& counts = SurgeriesStatistics.findOrAdd(surgeryData->type);
    if (!counts) counts = std::make_shared<ProfileSurgeryStatistics>();
    // Failed surgeries are counted here too, so `failed` is a part of `completed`.
    ++counts->completed;
    counts->failed += surgeryData->failed;
    counts->completedGrinding += surgeryData->fromGrinding;
}

void ProfileStatistics::SetToolUsage(int toolIdx) { addOnce(_toolGesturesRegistered, toolIdx); }
void ProfileStatistics::SetDragToolUsage(int toolIdx) { addOnce(_toolDragGesturesRegistered, toolIdx); }

// A type gets its entry from addSurgeryData, so this holds after the first surgery of the type,
// won or lost.
bool ProfileStatistics::IsToolAlreadyUsed(int toolIdx, OperationTypes type) const {
    return SurgeriesStatistics.contains(type) || contains(_toolGesturesRegistered, toolIdx);
}

bool ProfileStatistics::IsDragToolAlreadyUsed(int toolIdx, OperationTypes type) const {
    return SurgeriesStatistics.contains(type) || contains(_toolDragGesturesRegistered, toolIdx);
}

}  // namespace game
