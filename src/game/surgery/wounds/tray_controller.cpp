/*
 * Spreads the pieces taken out of a wound over a tray at random. The number of pieces selects a
 * layout with just as many places, whose order is then shuffled.
 */
#include "game/surgery/wounds/tray_controller.h"

#include "engine/base/random.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/game_log.h"

namespace game {
namespace {

const Registered<TrayConfiguration> registeredConfiguration;
const Registered<TrayController> registered;

}  // namespace

void TrayConfiguration::describe(Fields& fields) { fields("TrayPositions", TrayPositions); }

void TrayController::describe(Fields& fields) { describeMembers(fields, MEMBERS(TrayHighlight, _trayConfigurations)); }

Ref<TrayConfiguration> TrayController::GetProperConfiguration(int maxAmount) const {
    // The count has to match exactly: three pieces don't use a layout for four. Among equal
    // layouts the first wins.
    for (const auto& layout : _trayConfigurations)
        if (static_cast<int>(layout->TrayPositions.size()) == maxAmount) return layout;
    return nullptr;
}

void TrayController::RandomizeTransformsInTray(const std::vector<Ref<SceneObject>>& piecesTransforms) {
    const auto layout = GetProperConfiguration(static_cast<int>(piecesTransforms.size()));
    // Without a layout the pieces stay where they are.
    if (!layout)
        return GameLog::LogError("There is no tray configuration for transform amount: {}", piecesTransforms.size());
    // Shuffles the layout's own list, and each piece then takes a different entry.
    Random::ofThisThread().shuffle(layout->TrayPositions);
    for (std::size_t i = 0; i < piecesTransforms.size(); ++i)
        piecesTransforms[i]->setPosition(layout->TrayPositions[i]->position());
}

}  // namespace game
