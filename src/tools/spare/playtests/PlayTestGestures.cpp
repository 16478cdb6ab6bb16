/*
 * Plays touches into the engine as if one finger, number 0, were on the screen. A drag raises
 * down, drag begin, a move each frame, up and drag end, in that order, while an Allowance measures
 * its time. The simple gestures follow a path known beforehand; LookAtWithGesture measures each
 * frame how far the aim is off and picks its next move by that.
 */
#include "engine/core/Engine.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Fingers.h"
#include "engine/platform/Device.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "tools/spare/playtests/PlayTestUtils.h"

namespace Vantor::Cubora::PlayTests {

namespace Fingers = Engine::Fingers;

static Engine::Vector2 ScreenCenter() {
    return {float(Engine::Device::ScreenWidth() / 2), float(Engine::Device::ScreenHeight() / 2)};
}

Engine::Routine PlayTestUtils::EmulateTouch(Context context, Vector2 pos, float time) {
    Allowance held(time);
    Attempt(UpdateContext(context), std::bind(Fingers::RaiseDown, 0, pos));
    while (!held.Over()) {
        Attempt(context, std::bind(Fingers::RaiseStationary, 0, pos, held.Elapsed()));
        co_yield Engine::NextFrame;
        held.AfterFrame();
    }
    Attempt(context, std::bind(Fingers::RaiseUp, 0, pos, held.Limit()));
}

Engine::Routine PlayTestUtils::EmulateTouchCenter(Context context, float time) {
    return EmulateTouch(context, ScreenCenter(), time);
}

Engine::Routine PlayTestUtils::EmulateTouchGesture(Context context, Vector2 start, Vector2 end, float gestureTime) {
    Allowance time(gestureTime);
    // gestureTime must be above 0. From x 0 to 1000 in 2 seconds the finger moves 500 a second,
    // which is 10 in a frame of 0.02.
    const Vector2 velocity = (end - start) / gestureTime;
    Attempt(context, std::bind(Fingers::RaiseDown, 0, start));
    Attempt(context, std::bind(Fingers::RaiseDragBegin, 0, start + velocity * Engine::Clock::Delta(), start));
    for (Vector2 position = start; !time.Over(); time.AfterFrame()) {
        const Vector2 movement = velocity * Engine::Clock::Delta();
        Attempt(context, std::bind(Fingers::RaiseDragMove, 0, position, movement));
        position += movement;
        co_yield Engine::NextFrame;
    }
    // Frame lengths seldom add up to gestureTime exactly, so the finger is lifted at the end
    // itself and not at the last position.
    Attempt(context, std::bind(Fingers::RaiseUp, 0, end, time.Elapsed()));
    Attempt(context, std::bind(Fingers::RaiseDragEnd, 0, end));
}

Engine::Routine PlayTestUtils::EmulateTouchGesture(Context context, Vector2 delta, float gestureTime) {
    return EmulateTouchGesture(context, ScreenCenter(), ScreenCenter() + delta, gestureTime);
}

Engine::Routine PlayTestUtils::TurnAround(Context context, float time) {
    // Across the whole width at mid-height and back: a time of 2 gives two drags of 1 each.
    const Vector2 left{0, ScreenCenter().y}, right{float(Engine::Device::ScreenWidth()), left.y};
    return Chain({EmulateTouchGesture(UpdateContext(context), left, right, time / 2),
                  EmulateTouchGesture(context, right, left, time / 2)});
}

Engine::Routine PlayTestUtils::DestroyBlockAtCenter(Context context) {
    return Chain({EmulateTouchCenter(UpdateContext(context), 0.6f), Sleep(context, 1)});
}

// From the target to the point of the central ray that is as far from the camera.
static float DistanceOfAim(const Engine::Camera& camera, Engine::Vector3 target) {
    // With the target 10 away from the camera, the point compared lies 10 along the ray; the
    // result is 0 when the ray meets the target.
    const Engine::Ray ray = camera.ScreenRay(ScreenCenter());
    const float reach = (target - camera.GetTransform().Position()).Length();
    return (target - (ray.origin + ray.direction * reach)).Length();
}

Engine::Routine PlayTestUtils::LookAtWithGesture(Context context, Engine::Vector3 targetWorldPos,
                                                 ClientPlayerController* playerController, float speed, float stopDist,
                                                 float timeout) {
    if (!playerController) throw PlayTestFailure("Client player controller is null!\n" + TextOf(context));
    static const std::array<Vector2, 4> Directions{Vector2{-1, 0}, Vector2{1, 0}, Vector2{0, 1}, Vector2{0, -1}};
    const Engine::Ref<Engine::Camera> camera = playerController->Camera()->MainCamera();
    const float startDistance = DistanceOfAim(*camera, targetWorldPos);
    Allowance time(timeout);
    Vector2 touch = ScreenCenter();
    Attempt(UpdateContext(context), std::bind(Fingers::RaiseDown, 0, touch));
    Attempt(context,
            std::bind(Fingers::RaiseDragBegin, 0, touch + Directions[0] * (startDistance > 0 ? speed : 0), touch));

    size_t tried = 0;
    bool done = false;
    // The directions are tried in turn, both ways along x and then along y, each kept as long as
    // the aim gets no worse. The loop also ends, without a failure, when the time is up or all
    // four are used up, so a caller that depends on the aim has to check it.
    for (float distance = startDistance; distance > stopDist && !done; time.AfterFrame()) {
        const float before = std::exchange(distance, DistanceOfAim(*camera, targetWorldPos));
        // A step that made it worse is taken back, and the next direction has its turn.
        const Vector2 direction = distance > before ? Directions[tried++] * -1.0f : Directions[tried];
        // After the last direction fails, tried is 4 and no longer a valid index. This move still
        // takes back the bad step, and done ends the loop before another read.
        done = time.Over() || tried == Directions.size();
        // Steps shrink as the aim closes in: with a speed of 20 and a start distance of 8, a
        // distance of 2 gives a step of 5. The clamp keeps a step within speed when the aim is
        // farther off than at the start.
        const Vector2 step = direction * (speed * Engine::Clamp01(distance / startDistance));
        touch += step;
        Attempt(context, std::bind(Fingers::RaiseDragMove, 0, touch, step));
        co_yield Engine::NextFrame;
    }
    Attempt(context, std::bind(Fingers::RaiseUp, 0, touch, time.Elapsed()));
    Attempt(context, std::bind(Fingers::RaiseDragEnd, 0, touch));
    Routine rest = Sleep(context, 0.5f);
    co_yield rest;
}

}  // namespace Vantor::Cubora::PlayTests
