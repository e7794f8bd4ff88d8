#include "engine/base/enums.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"
#include "game/surgery/look/patient_coat.h"

namespace game {
namespace {

NAMED_ENUM(ColoredPart, Hoof, Nose, Eyelid)

/// A part that all patients share has the colour of their own: horn that of their hooves, a nose, or lids that of the
/// fur around the eyes.
class PatientColor : public Component {
public:
    void describe(Fields& fields) override { fields("of", of_); }
    void created() override { object().require<MeshRenderer>().material(0).color = colorIn(PatientCoat::current()); }

private:
    engine::Color colorIn(const PatientCoat& coat) const {
        switch (of_) {
            case ColoredPart::Nose: return coat.nose;
            // Lighter than the fur, so that one sees the lashes of a dark cat.
            case ColoredPart::Eyelid: return mix(coat.onHead({0.36f, 0}), engine::Color::white(), 0.15f);
            case ColoredPart::Hoof: break;
        }
        return coat.hoof;
    }

    ColoredPart of_ = ColoredPart::Hoof;
};

const Registered<PatientColor> registered;

}  // namespace
}  // namespace game
