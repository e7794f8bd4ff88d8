#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <vector>

namespace game {

/// The places on a tray for so many pieces.
class TrayConfiguration : public Component {
public:
    void describe(Fields& fields) override;

    std::vector<Ref<SceneObject>> TrayPositions;
};

/// The tray for what is taken out of a wound.
class TrayController : public Component {
public:
    void describe(Fields& fields) override;

    /// The layout with exactly this many places; null when there is none.
    Ref<TrayConfiguration> GetProperConfiguration(int maxAmount) const;
    void RandomizeTransformsInTray(const std::vector<Ref<SceneObject>>& piecesTransforms);

    /// Shows while a piece is carried that may go there.
    Ref<SceneObject> TrayHighlight;

private:
    std::vector<Ref<TrayConfiguration>> _trayConfigurations;
};

}  // namespace game
