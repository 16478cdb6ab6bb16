/*
 * Moves a picture from a routine that advances once a frame until it is stopped, growing, turning
 * or bobbing it by the type set in its fields. Growing works from the scale noted when the
 * component was created.
 */
#include "ui/tutorial/TutorialAnimation.h"

#include "engine/core/Engine.h"

namespace Vantor::Cubora::Tutorial {

REGISTER_COMPONENT(TutorialAnimation);

void TutorialAnimation::Fields(Engine::FieldList& fields) {
    fields("animType", _animType)("resizeTime", _resizeTime)("maxSizeCoef", _maxSizeCoef);
    fields("rotateSpdDeg", _rotateSpdDeg)("floatingAmp", _floatingAmp)("floatingSpd", _floatingSpd);
}

void TutorialAnimation::StartAnim() {
    // Without this a second start would leave two routines moving the picture at once.
    StopAnim();
    StartRoutine(Animate());
}

Engine::Routine TutorialAnimation::Animate() {
    Engine::Transform& picture = GetTransform();
    while (true) {
        if (_animType == AnimType::Resize) {
            Grow();
        } else if (_animType == AnimType::Rotate) {
            picture.Rotate({0, 0, _rotateSpdDeg * Engine::Clock::Delta()});
        } else {
            const float rise = _floatingAmp * std::sin(Engine::Clock::Now() * _floatingSpd);
            picture.SetLocalPosition(picture.LocalPosition() + Engine::Vector3::Up * rise);
        }
        co_yield Engine::NextFrame;
    }
}

void TutorialAnimation::Grow() {
    // A picture of scale 1 with coefficient 1.5 and time 2 grows by 0.25 a second, then jumps back
    // to 1.
    const float speed = _startScale.x * (_maxSizeCoef - 1) / _resizeTime;
    const Engine::Vector3 scale = GetTransform().LocalScale() + Engine::Vector3::One * (speed * Engine::Clock::Delta());
    GetTransform().SetLocalScale(scale.x / _startScale.x > _maxSizeCoef ? _startScale : scale);
}

}  // namespace Vantor::Cubora::Tutorial
