#pragma once

#include "engine/scene/object.h"
#include "game/core/game.h"
#include "game/data/index.h"

namespace game {

class HospitalMainViewController;
struct GodVoiceDataEntriesData;

/// Shows hints in bubbles over the hospital. There are none yet.
class GodVoiceControlerLogic {
public:
    void Init(Ref<HospitalMainViewController> /*controller*/) {}
    void onHospitalFocus() {}
    /// Those of a mission, while it runs.
    void addGodVoices(const RowList<GodVoiceDataEntriesData>& /*rows*/) {}
    void removeGodVoices(const RowList<GodVoiceDataEntriesData>& /*rows*/) {}
    void resetGodVoices() {}
};

}  // namespace game
