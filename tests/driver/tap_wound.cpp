/*
 * A press counts when the camera ray through it hits this wound's own mesh object. It then takes
 * one from the taps left and completes a progress step on the stage, and the last one calls
 * woundReady.
 */
#include "engine/render/camera.h"
#include "engine/render/raycast.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/surgery/wounds/wound_base.h"

using namespace engine;

namespace {

/// The simplest thing to operate on: a cushion that is well again after some taps.
class TapWound : public game::WoundBase {
public:
    void describe(Fields& fields) override {
        WoundBase::describe(fields);
        fields("taps", taps);
    }
    void internalStart() override {
        WoundBase::internalStart();
        // As many steps as taps, since a hit completes exactly one.
        _operationstage->setProgressSteps(taps);
    }
    void onPress(glm::vec2 fingerPos) override {
        WoundBase::onPress(fingerPos);
        const auto hit = castRay(_mainCamera->rayThrough(fingerPos));
        // At zero further taps are ignored, so woundReady isn't called twice.
        if (!hit || hit->object != &_myMeshFilter->object() || taps == 0) return;
        --taps;
        _operationstage->ShowGoodFeedback();
        _operationstage->addSurgeryAction(1);
        _operationstage->succeedProgressStep();
        if (taps == 0) woundReady();
    }

private:
    int taps = 3;
};

const Registered<TapWound> registered;

}  // namespace
