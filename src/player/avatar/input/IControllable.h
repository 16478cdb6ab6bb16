#pragma once
#include <cstdint>
#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// A control went down in this frame, is being held, or went up.
enum class InputEventType : int32_t { None = 0, Down = 1, Pressed = 2, Up = 3 };

// What input steers: the player, or a camera that flies in its place. It overrides what it heeds. Points are pixels of
// the screen, with z = 0.
class IControllable {
public:
    virtual ~IControllable() = default;

    // By a drag's pixels.
    virtual void Look(Engine::Vector2 delta) {}
    // For this frame: x to the right, y forwards, each -1 to 1.
    virtual void Move(Engine::Vector2 dir) {}
    // 1 up, -1 down.
    virtual void MoveVertical(int dir, InputEventType inputEventType) {}
    // In every frame in which the control is held.
    virtual void Jump() {}
    virtual void JumpRelease() {}
    virtual void EnableFly(bool enable) {}
    virtual void EnableRun(bool enable) {}
    virtual void EnableSneaking(bool enable) {}

    virtual void OnShowCursor(Engine::Vector3 dir, bool show) {}
    // A finger that didn't turn the view was lifted.
    virtual void OnBuildBlock(Engine::Vector3 dir, float holdDuration) {}
    // In every frame in which a finger digs.
    virtual void OnDigBlock(Engine::Vector3 dir, float holdDuration) {}
    virtual void OnPointerUp() {}

    virtual bool InJumpState() const { return false; }
    virtual bool InSoarState() const { return false; }
    virtual bool IsSneaking() const { return false; }
    virtual bool IsRunning() const { return false; }
};

}  // namespace Vantor::Cubora
