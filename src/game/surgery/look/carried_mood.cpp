#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <memory>
#include <utility>

namespace game {
namespace {

/// What is taken out of a patient has an opinion on that. Submesh 1 of its mesh is its face at first; another one may
/// take its place when the forceps lift it off, and when it lies in a dish.
///
///     "CarriedMood": {"lifted": 2, "laid": 3}
class CarriedMood : public Component {
public:
    void describe(Fields& fields) override {
        fields("lifted", lifted_);
        fields("laid", laid_);
    }

    void created() override {
        layer_ = object().layer;
        for (int face = first; face < object().require<MeshRenderer>().sharedMesh()->submeshCount(); ++face)
            if (face != first) hide(face);
    }

    // Whatever is carried is drawn in front of the rest.
    void frameStep() override {
        if (object().layer == layer_) return;
        layer_ = object().layer;
        const int next = face_ == lifted_ ? laid_ : lifted_;
        if (next == face_) return;
        auto& renderer = object().require<MeshRenderer>();
        renderer.setMaterial(renderer.sharedMaterial(face_), next);
        hide(std::exchange(face_, next));
    }

private:
    static constexpr int first = 1;

    void hide(int face) {
        static const auto unseen = [] {
            auto material = std::make_shared<Material>();
            material->color = {1, 1, 1, 0};
            material->isTransparent = true;
            material->throwsShadow = false;
            return material;
        }();
        object().require<MeshRenderer>().setMaterial(unseen, face);
    }

    int lifted_ = first, laid_ = first, face_ = first, layer_ = 0;
};

const Registered<CarriedMood> registered;

}  // namespace
}  // namespace game
