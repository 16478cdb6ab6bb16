/*
 * Works in both directions: it reports the player's place once it has changed enough, and moves a
 * transform towards the last position received. SetPosition only stores the target;
 * UpdateTransform does the moving, frame by frame.
 */
#include "player/spare/SyncTransform.h"

#include "engine/core/Engine.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {

constexpr float PositionThreshold = 0.1f, RotationThreshold = 3;
constexpr float PositionEpsilon = 0.01f, MaxPositionDeviation = 5;
constexpr float PositionInterpolationSpeed = 5;  // blocks a second

constexpr Engine::Vector3 InBed{0, -0.75f, -0.6f}, OnTheBack{270, 0, 0};

}  // namespace

// Compares with the last place given, not with the last frame, so slow movement adds up: four
// steps of 0.03 blocks make 0.12 and are reported.
std::optional<SyncTransform::Place> SyncTransform::GetTransform() {
    const Place now{_player.TrPosition(), _player.TrRotation().EulerAngles().y};
    const bool moved = (now.Position - _last.Position).Length() > PositionThreshold;
    if (!moved && std::abs(now.Rotation - _last.Rotation) <= RotationThreshold) return {};
    return _last = now;
}

void SyncTransform::SetPosition(Engine::Vector3 position) {
    _netPosition = position;
    _isPositionInterpolating = true;
}

void SyncTransform::UpdateTransform() {
    if (!_isPositionInterpolating) return;
    const Engine::Vector3 here = _transform->Position();
    const float distance = (_netPosition - here).Length();
    // A gap under 0.01 or over 5 blocks ends the interpolation and puts the transform right on the
    // target. At 3 blocks, a frame of 0.02 seconds moves it by 0.1.
    _isPositionInterpolating = distance >= PositionEpsilon && distance <= MaxPositionDeviation;
    const float step = PositionInterpolationSpeed * Engine::Clock::Delta();
    _transform->SetPosition(_isPositionInterpolating ? MoveTowards(here, _netPosition, step) : _netPosition);
    _player.UpdateCurrentPosition();
}

void SyncTransform::ResetSync() {
    // Moving the target to the player keeps an old one from pulling it back.
    _netPosition = _player.TrPosition();
    _isPositionInterpolating = false;
    _player.UpdateCurrentPosition();
}

void SyncTransform::PutDummyToBed() {
    _transform->SetLocalPosition(Engine::Vector3::Zero);
    Engine::Transform& body = _player.PlayerMob().PlayerGo()->GetTransform();
    body.SetLocalPosition(InBed);
    body.SetLocalEulerAngles(OnTheBack);
}

}  // namespace Vantor::Cubora
