#pragma once

#include "game/core/singleton.h"

namespace game {

/// Dresses the hospital for the seasons. It doesn't yet, so no season shows.
class SeasonalDecorationsManager : public Singleton<SeasonalDecorationsManager> {
public:
    bool IsAnySeasonDecorationActive() const { return false; }
};

}  // namespace game
