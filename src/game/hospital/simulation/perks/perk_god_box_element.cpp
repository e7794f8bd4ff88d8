/*
 * Fills a dialog about a perk by copying what a perk page already displays, instead of working out
 * bonus, price and time again. The page arrives in the custom data of the dialog's model and must
 * have been initialised by then. The copy is made once, so later changes on the page don't reach
 * the dialog.
 */
#include "game/hospital/simulation/perks/perk_god_box_element.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/hospital/simulation/perks/perk_common_item_handler.h"
#include "game/ui/god_box_scene_controller.h"

namespace game {
namespace {

const Registered<PerkGodBoxElement> registeredGodBoxElement;

// A page and a dialog may each do without a part.
void repeat(const Ref<Text>& from, const Ref<Text>& to) {
    if (from && to) to->setText(from->text());
}
void repeat(const Ref<Image>& from, const Ref<Image>& to) {
    if (!from || !to) return;
    // An image may show a texture without having a picture, so the texture is copied when the
    // picture is empty.
    from->picture().empty() ? to->setTexture(from->texture()) : to->setPicture(from->picture());
}

}  // namespace

void PerkGodBoxElement::describe(Fields& fields) {
    GodBoxElement::describe(fields);
    describeMembers(fields, MEMBERS(_previousPercentage, _previousPercentageIcon, _nextPercentage, _nextPercentageIcon,
                                    _costText, _costIcon, _upgradeDuration, _departmentLevelRequirementText,
                                    _departmentLevelRequirementSlider, _departmentLevelMetIcon, _departmentIcon));
}

void PerkGodBoxElement::Initialize(Ref<GodBoxSceneController> sceneController) {
    GodBoxElement::Initialize(sceneController);
    // Given a pointer, any_cast returns null for data of another type instead of throwing. The
    // type must match exactly: a vector of references to perk pages.
    const auto* pages = std::any_cast<std::vector<Ref<PerkCommonItemHandler>>>(&sceneController->Model()->CustomData);
    // Wrong data, an empty list and an empty first reference all end the same way: the element
    // hides itself and leaves a log entry.
    if (!pages || pages->empty() || !pages->front()) {
        object().setActive(false);
        return GameLog::Log("Couldn't get perk list to display!");
    }
    // Only the first page of the list is used.
    const PerkCommonItemHandler& page = *pages->front();
    repeat(page._perkPreviousPercentageText, _previousPercentage);
    repeat(page._perkPreviousPercentageIcon, _previousPercentageIcon);
    repeat(page._perkNextPercentageText, _nextPercentage);
    repeat(page._perkNextPercentageIcon, _nextPercentageIcon);
    // The price view needs at least one label and one currency image, since front() on an empty
    // container is undefined.
    repeat(page._perkUpgradeCost.labels.front(), _costText);
    repeat(page._perkUpgradeCost.currencyImages.front(), _costIcon);
    repeat(page._perkUpgradeTime, _upgradeDuration);
    repeat(page._departmentLevelRequirementText, _departmentLevelRequirementText);
    repeat(page._departmentIcon, _departmentIcon);
    // Unlike the texts and images above, the slider has to exist on both sides.
    _departmentLevelRequirementSlider->setValue(page._departmentLevelRequirementSlider->value());
    setShown(_departmentLevelMetIcon, page._departmentLevelMetIcon->isSelfActive());
}

}  // namespace game
