/*
 * Hands input on to the parts of the local player: steps, jumps and questions about his state go
 * to the body, looking, flying, running and sneaking to the owner, and pointer actions to the
 * touch controller. It remembers nothing between calls. A few calls are filtered on the way, by
 * event type, vehicle or held item.
 */
#include "player/controllers/PlayerControls.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/avatar/PlayerMob.h"
#include "player/controllers/PlayerTouchController.h"

namespace Vantor::Cubora {

void PlayerControls::Look(Engine::Vector2 delta) {
    _owner.Look(delta);
}
void PlayerControls::Move(Engine::Vector2 dir) {
    _owner.PlayerMob().Move(dir);
}
void PlayerControls::MoveVertical(int dir, InputEventType inputEventType) {
    // Other event types are dropped, so one press makes one call to the body.
    if (inputEventType == InputEventType::Pressed) _owner.PlayerMob().MoveVertical(static_cast<float>(dir));
}
void PlayerControls::Jump() {
    _owner.PlayerMob().Jump();
}
void PlayerControls::JumpRelease() {
    _owner.PlayerMob().JumpRelease();
}
void PlayerControls::EnableFly(bool enable) {
    _owner.EnableFly(enable);
}
void PlayerControls::EnableRun(bool enable) {
    _owner.EnableRun(enable);
}
void PlayerControls::EnableSneaking(bool enable) {
    // In a vehicle neither the start nor the end of sneaking gets through.
    if (!_owner.PlayerMob().Vehicle()) _owner.EnableSneaking(enable);
}

void PlayerControls::OnShowCursor(Engine::Vector3 dir, bool show) {
    _touch.ShowCursor(dir, show);
}
void PlayerControls::OnBuildBlock(Engine::Vector3 dir, float holdDuration) {
    const auto held = _owner.ItemInHand();
    // In Creative a Picker in hand turns building into picking; holdDuration then plays no part.
    if (held && held->ItemId == ItemId::Picker && _container.GameData()->WorldData.GameType == GameType::Creative)
        return _touch.PickSameBlock(dir);
    _touch.BuildBlock(dir, holdDuration);
}
void PlayerControls::OnDigBlock(Engine::Vector3 dir, float holdDuration) {
    _touch.DigBlock(dir, holdDuration);
}
void PlayerControls::OnPointerUp() {
    _touch.PointerUp();
}

bool PlayerControls::InJumpState() const {
    return _owner.PlayerMob().InJumpState();
}
bool PlayerControls::InSoarState() const {
    return _owner.PlayerMob().InSoarState();
}
bool PlayerControls::IsSneaking() const {
    return _owner.PlayerMob().IsSneaking();
}
bool PlayerControls::IsRunning() const {
    return _owner.PlayerMob().IsRunning();
}

}  // namespace Vantor::Cubora
