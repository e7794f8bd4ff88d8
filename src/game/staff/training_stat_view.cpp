/*
 * Shows one stat of a staff member and the single action open to the player. show() fills in the
 * level and boost, then what the next level brings and costs, and ends on each of its paths in
 * showAction(), which leaves at most one of four controls visible. playEvent() runs apart from it,
 * as a routine that needs time to pass.
 */
#include "game/staff/training_stat_view.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/ui/staff_colors.h"

#include <algorithm>

namespace game {
namespace {

const Registered<TrainingStatView> registered;

/// Dedication is told by all the energy that the person then has.
std::string gainText(TrainingItemTypes stat, float boost, float energyBase) {
    // With a base of 100 and a boost of 20, dedication reads 120, while other stats show the boost
    // alone.
    return stat == TrainingItemTypes::Dedication ? fmt::format("⚡ {:.6g}", energyBase + boost)
                                                 : boostText(stat, boost);
}

}  // namespace

void TrainingStatView::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_infoDesc, _levelLabel, _currentBoost, _nextBoost, _requiredPoints,
                                    _requiredCurrency, _getMoreCashButtonIcon, _enoughColor, _notEnoughColor, _points,
                                    _pointsBar, _trainingButton, _getMoreCardsButton, _getMoreCashButton, _maxMarker,
                                    _objsToDeactivateOnMax, _eventParticles, _eventParticlesTime));
}

void TrainingStatView::setDescription(const std::string& key) { _infoDesc->setKey(key); }

void TrainingStatView::show(const StaffTraining& training, TrainingItemTypes stat, float energyBase, bool isBusy) {
    _levelLabel->setText(
        fmt::format("{} {}", localised("General/LVL_Label"), training.getCurrentLevelForTrainingStat(stat)));
    _currentBoost->setText(gainText(stat, training.getCurrentLevelBoostForTrainingStat(stat), energyBase));
    const bool isAtTop = training.hasTrainingStatAtMaxLevel(stat);
    // Set both ways, since the same view may show a stat below the top after one that had reached
    // it.
    for (const auto& part : _objsToDeactivateOnMax) part->setActive(!isAtTop);
    // Nothing about a next level is filled in from here on, as there is none.
    if (isAtTop) return showAction(_maxMarker);

    _nextBoost->setText(gainText(stat, training.getNextLevelBoostForTrainingStat(stat), energyBase));
    const int notes = StaffTraining::notesOf(stat), wanted = training.getPointsForNextLevelForTrainingStats(stat);
    const bool hasNotes = notes >= wanted;
    _requiredPoints->setText(formatAmount(notes) + "/" + formatAmount(wanted));
    _requiredPoints->setColor(hasNotes ? _enoughColor : _notEnoughColor);
    // 3 notes of 12 fill a quarter of the bar, and 20 of 12 stop at 1. The max keeps a level that
    // wants 0 notes from dividing by zero.
    _points->setValue(std::min(1.f, static_cast<float>(notes) / static_cast<float>(std::max(wanted, 1))));
    _pointsBar->setColor(hasNotes ? StaffColors::rgb(0x3fb768) : StaffColors::rgb(0xf7b733));

    const auto level = training.nextLevelOf(stat);
    // A null action matches none of the controls, so all four are hidden.
    if (!level) return showAction(nullptr);
    const auto [price, currency] = level->BundlePrice();
    // The price gives way to the waiting text only when work is the last obstacle; missing notes
    // or cash are shown first.
    const bool mustWait = isBusy && hasNotes && level->Buyable();
    _requiredCurrency->setText(
        mustWait ? localised("StaffInfo/Training_After_Task")
                 : formatText(localised("StaffInfo/Training_Price"), {signOf(currency), formatAmount(price)}));
    _requiredCurrency->setColor(level->Buyable() ? _enoughColor : _notEnoughColor);
    _getMoreCashButtonIcon->setText(signOf(currency));
    _trainingButton->setInteractable(!isBusy);
    // Cash is checked before notes: whoever lacks both is offered cash first, and the cards once
    // the price can be met.
    showAction(!level->Buyable() ? _getMoreCashButton
               : hasNotes        ? Ref(&_trainingButton->object())
                                 : _getMoreCardsButton);
}

void TrainingStatView::showAction(const Ref<SceneObject>& action) {
    for (const Ref<SceneObject>& each :
         {Ref(&_trainingButton->object()), _getMoreCardsButton, _getMoreCashButton, _maxMarker})
        each->setActive(each == action);
}

Routine TrainingStatView::playEvent() {
    _eventParticles->setActive(false);
    // Off and on again, so that particles still showing from an earlier level start afresh.
    _eventParticles->setActive(true);
    co_await seconds(_eventParticlesTime);
    _eventParticles->setActive(false);
}

}  // namespace game
