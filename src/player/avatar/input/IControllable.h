#pragma once
#include <cstdint>
#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// A control went down in this frame, is being held, or went up.
enum class InputEventType : int32_t { None = 0, Down = 1, Pressed = 2, Up = 3 };

// What input steers: the player, or a camera that flies in its place. Points are pixels of the screen, with z = 0.
class IControllable {
public:
    virtual ~IControllable() = default;

    // By a drag's pixels.
    virtual void Look(Engine::Vector2 delta) = 0;
    // For this frame: x to the right, y forwards, each -1 to 1.
    virtual void Move(Engine::Vector2 dir) = 0;
    // 1 up, -1 down.
    virtual void MoveVertical(int dir, InputEventType inputEventType) = 0;
    // In every frame in which the control is held.
    virtual void Jump() = 0;
    virtual void JumpRelease() = 0;
    virtual void EnableFly(bool enable) = 0;
    virtual void EnableRun(bool enable) = 0;
    virtual void EnableSneaking(bool enable) = 0;

    virtual void OnShowCursor(Engine::Vector3 dir, bool show) = 0;
    // A finger that didn't turn the view was lifted.
    virtual void OnBuildBlock(Engine::Vector3 dir, float holdDuration) = 0;
    // In every frame in which a finger digs.
    virtual void OnDigBlock(Engine::Vector3 dir, float holdDuration) = 0;
    virtual void OnPointerUp() = 0;

    virtual bool InJumpState() const = 0;
    virtual bool InSoarState() const = 0;
    virtual bool IsSneaking() const = 0;
    virtual bool IsRunning() const = 0;
};

}  // namespace Vantor::Cubora
