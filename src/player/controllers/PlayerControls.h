/*
 * Declares the adapter between the input interface and the local player. It owns nothing: the
 * container, the player and the touch controller are held by reference and must outlive it.
 */
#pragma once

#include "player/avatar/input/IControllable.h"

namespace Vantor::Cubora {

// Names are enough here, as the members are references; the source file needs the full types.
class ClientPlayerController;
class IServiceLocator;
class PlayerTouchController;

// Through this, fingers and keys steer the local player.
class PlayerControls : public IControllable {
public:
    // Only binds the references and calls nothing through them, so the owner may itself still be
    // in the making.
    PlayerControls(IServiceLocator& container, ClientPlayerController& owner, PlayerTouchController& touch)
        : _container(container), _owner(owner), _touch(touch) {}

    void Look(Engine::Vector2 delta) override;
    void Move(Engine::Vector2 dir) override;
    void MoveVertical(int dir, InputEventType inputEventType) override;
    void Jump() override;
    void JumpRelease() override;
    void EnableFly(bool enable) override;
    void EnableRun(bool enable) override;
    void EnableSneaking(bool enable) override;
    void OnShowCursor(Engine::Vector3 dir, bool show) override;
    void OnBuildBlock(Engine::Vector3 dir, float holdDuration) override;
    void OnDigBlock(Engine::Vector3 dir, float holdDuration) override;
    void OnPointerUp() override;
    bool InJumpState() const override;
    bool InSoarState() const override;
    bool IsSneaking() const override;
    bool IsRunning() const override;

private:
    IServiceLocator& _container;
    ClientPlayerController& _owner;
    PlayerTouchController& _touch;
};

}  // namespace Vantor::Cubora
