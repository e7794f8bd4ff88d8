#pragma once

#include "engine/scene/component.h"
#include "game/data/types/research_resource_type.h"
#include "game/profile/records/research_status.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

class ResearchResourceItemController;

/// Shows the supplies (`ResearchResource`) that a question uses up.
class ResearchResourceController : public Component {
public:
    void describe(Fields& fields) override;
    /// Answers whether the question needs any supplies.
    bool Init(const std::shared_ptr<ResearchNodeStatus>& status);
    /// The supplies of which the player has too few hop.
    void pointOutWhatIsMissing() const;

private:
    Ref<SceneObject> _resourceGrid;
    /// The template of one supply's item.
    std::string _resourceItemPrefab;
};

/// One kind of supply that a question uses up. When the player has too few, a tap offers more.
class ResearchResourceItemController : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const std::shared_ptr<ResearchNodeStatus>& status, ResearchResourceType type, int quantityNeeded);
    void OnButtonClick();
    bool hasEnoughQuantity() const;

private:
    Routine RefreshQuantity();

    Ref<Text> _itemQuantity;
    Ref<Image> _itemIcon;
    /// By `ResearchResourceType`.
    std::vector<std::string> _resourceIcons;
    Ref<Animator> _resourceStateAnimator;

    std::shared_ptr<ResearchNodeStatus> _status;
    ResearchResourceType _resourceType{};
    int _quantityNeeded = 0;
};

}  // namespace game
