#include "engine/base/enums.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"
#include "game/surgery/look/patient_coat.h"

namespace game {
namespace {

NAMED_ENUM(ColoredPart, Hoof, Nose)

/// A part that all patients share has the colour of their own: horn that of their hooves, or a nose.
class PatientColor : public Component {
public:
    void describe(Fields& fields) override { fields("of", of_); }
    void created() override {
        const PatientCoat& coat = PatientCoat::current();
        object().require<MeshRenderer>().material(0).color = of_ == ColoredPart::Hoof ? coat.hoof : coat.nose;
    }

private:
    ColoredPart of_ = ColoredPart::Hoof;
};

const Registered<PatientColor> registered;

}  // namespace
}  // namespace game
