/*
 * Lays out the touch controls and keeps them in step with the player. Open subscribes to the
 * player's flying, sneaking and vehicle events and applies the size and joystick settings; the two
 * Check methods then read the player's state anew on each event. ShiftControls places the groups
 * separately, by screen shape and preferred hand.
 */
#include "ui/hud/ControlsPanel.h"

#include "engine/platform/Device.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/input/MoveControlButtonsPlayer.h"
#include "ui/RendererExtensions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ControlsPanel);

void ControlsPanel::Fields(Engine::FieldList& fields) {
    fields("controlButtons", _controlButtons)("movementControl", _movementControl)("jumpControl", _jumpControl);
    fields("padContainer", _padContainer)("joystickContainer", _joystickContainer)("sneakContainer", _sneakContainer);
    fields("jumpContainer", _jumpContainer)("flyContainer", _flyContainer)("sneakImage", _sneakImage);
    fields("sneakSpriteDefault", _sneakSpriteDefault)("sneakSpriteActive", _sneakSpriteActive);
}

MoveControlButtonsPlayer& ControlsPanel::ControlButtons() const {
    return *_controlButtons;
}

void ControlsPanel::Open(IClientPlayerController& player) {
    // Opening again for the same player only rereads the settings; subscribing again would run
    // each check twice. For another player the old subscriptions go first.
    if (_player != &player) {
        DropSubscriptions();
        _player = &player;
        player.FlyActivated.Add(this, [this](bool) { CheckFly(); });
        player.SneakActivated.Add(this, [this](bool) { CheckSneak(); });
        player.PlayerMob().VehicleChanged.Add(this, [this](IVehicle*, IVehicle*) { CheckSneak(); });
    }
    const IGameSettings& settings = *IServiceLocator::Current().GameSettings();
    // The setting is a percentage: 80 scales both groups to 0.8.
    const float scale = settings.ControlsSize() / 100;
    _movementControl->SetLocalScale({scale, scale, 1});
    _jumpControl->SetLocalScale({scale, scale, 1});
    _joystickContainer->SetActive(settings.UseJoystick());
    _padContainer->SetActive(!settings.UseJoystick());
    CheckFly();
}

void ControlsPanel::ShiftControls() {
    constexpr float FromTheSide = 100;
    // Up to 5:3 the hotbar leaves no room beside it.
    const bool narrow = Engine::Device::ScreenWidth() * 3 <= Engine::Device::ScreenHeight() * 5;
    // A screen of 1024 by 768 is narrow, since 3072 <= 3840, and puts the groups at height 250; at
    // 1600 by 900, 4800 exceeds 4500 and they sit at 100.
    auto place = [height = narrow ? 250.0f : 100.0f](Engine::RectTransform& group, bool right) {
        // Pivot and anchors share the bottom corner of the chosen side, so the offset is measured
        // from there and turns negative on the right.
        RendererExtensions::SetPivotAndAnchors(group, {right ? 1.0f : 0.0f, 0});
        group.SetAnchoredPosition({right ? -FromTheSide : FromTheSide, height});
    };
    const bool leftHand = IServiceLocator::Current().GameSettings()->LeftHand();
    // A left-handed player gets movement on the right and the jump group on the left.
    place(*_movementControl, leftHand);
    place(*_jumpControl, !leftHand);
}

void ControlsPanel::CheckFly() {
    const bool soars = _player->PlayerMob().InSoarState();
    _jumpContainer->SetActive(!soars);
    _flyContainer->SetActive(soars);
    // Soaring hides the sneak button as well, so it has to be checked after each change of flight.
    CheckSneak();
}

void ControlsPanel::CheckSneak() {
    // This one can be called from outside before Open has set a player.
    if (!_player) return;
    const PlayerMob& body = _player->PlayerMob();
    _sneakContainer->SetActive(!body.Vehicle() && !body.InSoarState());
    _sneakImage->SetSprite(body.IsSneaking() ? _sneakSpriteActive : _sneakSpriteDefault);
}

}  // namespace Vantor::Cubora
