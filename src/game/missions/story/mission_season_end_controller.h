#pragma once

#include "game/core/pop_ups/pop_up_controller.h"

namespace engine {
class Image;
}

namespace game {

/// Celebrates the end of a season of the story, and shows the next one, if there is any.
class MissionSeasonEndController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

private:
    Ref<Animator> _animator;
    Ref<Text> _titleSeasonNew;
    /// What is written below the picture of everybody, at the end of the whole story.
    Ref<Text> _dedication;
    Ref<Image> _bannedSeasonFinished, _bannerSeasonNew;
};

}  // namespace game
