#pragma once
#include "engine/core/Component.h"
#include "engine/core/Routine.h"

namespace Vantor::Cubora::Tutorial {

// Makes a picture of a step pulse, turn or bob while the step is shown.
class TutorialAnimation : public Engine::Component {
public:
    enum class AnimType { Resize = 0, Rotate = 1, Floating = 2 };

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override { _startScale = GetTransform().LocalScale(); }

    void StartAnim();
    void StopAnim() { StopAllRoutines(); }

private:
    Engine::Routine Animate();
    void Grow();

    AnimType _animType = AnimType::Resize;
    float _resizeTime = 1, _maxSizeCoef = 1, _rotateSpdDeg = 1, _floatingAmp = 0.2f, _floatingSpd = 1;
    Engine::Vector3 _startScale;
};

constexpr const char* MembersText(TutorialAnimation::AnimType) {
    return "Resize, Rotate, Floating";
}

}  // namespace Vantor::Cubora::Tutorial
