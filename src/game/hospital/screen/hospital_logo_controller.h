#pragma once

#include "game/core/singleton.h"

#include <string>
#include <vector>

namespace game {

/// The logo is the sign on the hospital, with what the player has chosen for it.
class HospitalLogoController : public Singleton<HospitalLogoController> {
public:
    struct Logo {
        /// The logo's id as the profile keeps it; empty for a hospital that nobody has named yet.
        std::string ID;
        Ref<SceneObject> HospitalLogoTemplate;

        void describe(Fields& fields);
    };

    void describe(Fields& fields) override;
    void started() override { RefreshLogo(); }
    void RefreshLogo();

private:
    std::vector<Logo> HospitalLogos;
    Ref<SceneObject> _currentLogo;
};

}  // namespace game
