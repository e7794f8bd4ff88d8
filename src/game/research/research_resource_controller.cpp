/*
 * Shows which supplies a question needs and whether the player has them. The controller makes one
 * item for each supply with an amount above zero; each item then follows the player's balance by
 * itself and offers more supplies when tapped while short. Both sides read the need from
 * LeveledResearchNode, as the order does.
 */
#include "game/research/research_resource_controller.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/naming.h"
#include "game/research/leveled_research_node.h"
#include "game/ui/audio_manager.h"
#include "game/ui/hop.h"
#include "game/ui/models/resources_offer_pop_up_model.h"

namespace game {
namespace {

const Registered<ResearchResourceController> registeredController;
const Registered<ResearchResourceItemController> registeredItem;

}  // namespace

void ResearchResourceController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_resourceGrid, _resourceItemPrefab));
}

// Tells whether the grid holds any item afterwards; a question that needs no supplies adds none.
bool ResearchResourceController::Init(const std::shared_ptr<ResearchNodeStatus>& status) {
    int type = 0;
    for (const int amount : LeveledResearchNode(status->id).ResourceAmountRequired()) {
        // Counts on before the skip below, since the place in the list is the type: with {0, 2}
        // the only item made is of type 1.
        const auto resource = static_cast<ResearchResourceType>(type++);
        if (amount <= 0) continue;
        SceneObject& item = World::get().instantiate(_resourceItemPrefab, _resourceGrid.get());
        item.name = enumName(resource);
        item.require<ResearchResourceItemController>().Init(status, resource, amount);
    }
    return !_resourceGrid->children().empty();
}

// Every child of the grid must be a supply item, as its component is required here.
void ResearchResourceController::pointOutWhatIsMissing() const {
    for (const auto& item : _resourceGrid->children())
        if (!item->require<ResearchResourceItemController>().hasEnoughQuantity()) hop(*item);
}

void ResearchResourceItemController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_itemQuantity, _itemIcon, _resourceIcons, _resourceStateAnimator));
    fields.method("OnButtonClick", this, &ResearchResourceItemController::OnButtonClick);
}

void ResearchResourceItemController::Init(const std::shared_ptr<ResearchNodeStatus>& status, ResearchResourceType type,
                                          int quantityNeeded) {
    _status = status;
    _resourceType = type;
    _quantityNeeded = quantityNeeded;
    showPictureOf(type, _resourceIcons, *_itemIcon);
    _itemQuantity->setText(formatAmount(quantityNeeded));
    // Set directly the first time; only later changes go through RefreshQuantity.
    _resourceStateAnimator->setBool("Unavailable", !hasEnoughQuantity());
    // Registered under this item, and each change starts a routine because the new amount can't be
    // read yet.
    GameData::Items()->get(Naming::Conventions::ResearchItemId(type))->OnBalanceChanged.add(this, [this](const auto&) {
        start(RefreshQuantity());
    });
}

bool ResearchResourceItemController::hasEnoughQuantity() const {
    // Once research has begun its supplies are used up, so the stock no longer matters: needing 5
    // of 6 leaves 1, which would look like too few.
    return _status->hasBegun() ||
           GameData::Items()->get(Naming::Conventions::ResearchItemId(_resourceType))->CurrentAmount() >=
               _quantityNeeded;
}

Routine ResearchResourceItemController::RefreshQuantity() {
    // Whoever hears of a change still finds the former amount.
    co_await nextFrame();
    _resourceStateAnimator->setBool("Unavailable", !hasEnoughQuantity());
}

void ResearchResourceItemController::OnButtonClick() {
    // A supply that suffices, or one already used for this question, has nothing to offer.
    if (hasEnoughQuantity()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // The offer covers all supplies, not just the one tapped.
    PopUpManager::Instance()->ShowPopUp(ResourcesOfferPopUpModel::ofAll());
}

}  // namespace game
