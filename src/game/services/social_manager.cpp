#include "game/services/social_manager.h"

#include "game/core/pop_ups/pop_up_manager.h"

namespace game {

void SocialManager::showAchievements() {
    PopUpManager::Instance()->ShowMessage("ComingSoon/Headline", "ComingSoon/Achievements_Description");
}

}  // namespace game
