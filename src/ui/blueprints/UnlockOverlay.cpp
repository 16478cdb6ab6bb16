/*
 * Plays the unlocking of a picture: a wait, then a padlock that rattles, grows and fades out. Open
 * resets the parts and starts the wait; its end or a tap on the button leads to Burst. One tween
 * field holds whichever phase is running, so killing it stops the overlay in either. The end is
 * only announced through AnimationCompleted; the object stays active until Close is called.
 */
#include "ui/blueprints/UnlockOverlay.h"

#include "engine/core/Transform.h"
#include "frame/records/Constants.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(UnlockOverlay);

constexpr float UnlockRattleSeconds = 0.6f, UnlockBurstSeconds = 0.7f;

void UnlockOverlay::Fields(Engine::FieldList& fields) {
    fields("startButton", _startButton)("veil", _veil)("padlock", _padlock)("rays", _rays);
}

void UnlockOverlay::OnCreate() {
    _startButton->clicked.Add(this, &UnlockOverlay::Burst);
}

void UnlockOverlay::Open() {
    // Opening again while open neither restarts the wait nor interrupts a burst.
    if (IsOpen()) return;
    GetObject().SetActive(true);
    _startButton->GetObject().SetActive(true);
    for (const auto& part : {_veil, _padlock, _rays}) part->SetAlpha(1);
    _padlock->GetTransform().SetLocalScale(Engine::Vector3::One);
    _rays->GetTransform().SetLocalScale(Engine::Vector3::Zero);
    // The tween changes nothing and serves as a timer.
    _animation =
        Engine::Tween::Value(this, Constants::BlueprintAutoUnlockTimeout, [](float) {}).OnComplete([this] { Burst(); });
}

void UnlockOverlay::Burst() {
    using Engine::Tween, Engine::Vector3;
    // With the button hidden and the wait killed, neither another tap nor the timeout can start a
    // second burst.
    _startButton->GetObject().SetActive(false);
    _animation.Kill();
    // The rattle takes 0.6 seconds; the joined tweens then run together for 0.7, so completion
    // comes after 1.3 seconds.
    _animation = Tween::Sequence()
                     .Append(Tween::PunchScale(&_padlock->GetTransform(), Vector3::One * 0.25f, UnlockRattleSeconds))
                     .Append(Tween::Scale(&_padlock->GetTransform(), Vector3::One * 1.8f, UnlockBurstSeconds))
                     .Join(Tween::Scale(&_rays->GetTransform(), Vector3::One, UnlockBurstSeconds))
                     .Join(Tween::Alpha(_rays.Get(), 0, UnlockBurstSeconds).SetEase(Engine::Ease::InCubic))
                     .Join(Tween::Alpha(_padlock.Get(), 0, UnlockBurstSeconds))
                     .Join(Tween::Alpha(_veil.Get(), 0, UnlockBurstSeconds))
                     .OnComplete(AnimationCompleted.Weak());
}

void UnlockOverlay::Close() {
    _animation.Kill();
    GetObject().SetActive(false);
}

}  // namespace Vantor::Cubora
