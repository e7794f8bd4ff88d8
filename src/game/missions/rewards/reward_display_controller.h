#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

struct StoreRewardEntry;

/// Fills an object that stands for a reward, such as a skin, with what belongs to this one. Each part may be absent.
class RewardDisplayController : public Component {
public:
    void describe(Fields& fields) override;

    void Init(const StoreRewardEntry& rewardData);
    void Init(const std::string& titleKey, const std::string& descriptionKey, const std::string& imagePath,
              const std::string& imageBundle, const std::string& iconPath, const std::string& iconBundle);

private:
    Ref<Text> _title, _description;
    Ref<Image> _image, _icon;
};

}  // namespace game
