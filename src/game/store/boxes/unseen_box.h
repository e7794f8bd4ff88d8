#pragma once

#include <functional>

namespace game {

struct StoreRecruitmentSceneModel;

/// A box or letter whose prizes the player has, but hasn't seen yet. After a kill the hospital shows it again.
namespace UnseenBox {

/// Answers what has to run once the player has seen the prizes.
std::function<void()> keep(const StoreRecruitmentSceneModel& prizes);

}  // namespace UnseenBox
}  // namespace game
