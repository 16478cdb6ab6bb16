/*
 * Steers the local player with a state machine that runs on each engine update. The bot waits
 * until the player has dropped below a set height, climbs to cruising height, picks a random
 * heading and flies forward. While cruising it records positions, and an average speed close to
 * zero sends it back to picking a heading.
 */
#include "player/spare/BotInputController.h"

#include <algorithm>
#include "engine/core/Engine.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/input/IControllable.h"
#include "start/GameInitializer.h"

namespace Vantor::Cubora {

namespace {

constexpr float DropInHeight = 126, CruisingHeight = 90, CruisingTilt = -60;
// UnknownSpeed lies above StuckSpeed, so a bot with too few samples isn't taken for stuck.
constexpr float UnknownSpeed = 5, StuckSpeed = 0.01f;

}  // namespace

BotInputController::BotInputController() {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.EjectedGame().Subscribe(this, &BotInputController::OnEjectedGame);
    locator.EngineEvents()->OnUpdate().Add(this, &BotInputController::MoveByAI);
}

// Divides the straight distance between the oldest and newest samples by the time between them, so
// 3 blocks in 0.5 seconds give 6. An oldest time of 0 means the history isn't full yet.
float BotInputController::AvgSpeed() const {
    const Sample &oldest = _history.front(), &newest = _history.back();
    if (oldest.time <= 0 || newest.time <= oldest.time) return UnknownSpeed;
    return Distance(oldest.position, newest.position) / (newest.time - oldest.time);
}

void BotInputController::MoveByAI() {
    const auto player = IServiceLocator::Current().LocalPlayer();
    if (!player) return;
    const Engine::Vector3 position = player->TrPosition();
    switch (_state) {
        case BotState::Default:
            if (position.y < DropInHeight) _state = BotState::PlayerInited;
            break;
        case BotState::PlayerInited: return Climb(position.y);
        case BotState::ClimbFinished: return TurnAtRandom();
        // The heading was set in the frame before, so cruising starts at once, without losing
        // another frame.
        case BotState::DirectionSelected: _state = BotState::FlyForward; [[fallthrough]];
        case BotState::FlyForward: return Cruise(position);
        case BotState::BuildBlock: break;
    }
}

void BotInputController::Climb(float height) {
    // FlyOn needs two calls to take off, so it is repeated in each frame of the climb and does
    // nothing once flight is on.
    FlyOn();
    if (height < CruisingHeight) return FlyUp();
    FlyStop();
    RotateX(CruisingTilt);
    _state = BotState::ClimbFinished;
}

void BotInputController::Cruise(Engine::Vector3 position) {
    if (GameInitializer::IsPauseBot) {
        // Samples from before the pause would make the standstill look like being stuck. Once
        // cleared, the speed stays unknown until 30 new ones are in.
        ResetPositions();
        return FlyStop();
    }
    FlyFw();
    // Drops the oldest sample and frees the last slot, which the next line must fill to keep the
    // times in order.
    std::shift_left(_history.begin(), _history.end(), 1);
    _history.back() = {position, Engine::Clock::Now()};
    if (AvgSpeed() < StuckSpeed) TurnAtRandom();
}

void BotInputController::TurnAtRandom() {
    RotateY(static_cast<float>(Engine::Random::Range(-360, 360)));
    _state = BotState::DirectionSelected;
}

void BotInputController::Fly(bool fly) {
    if (IServiceLocator::Current().GameData()->WorldData.GameType == GameType::Survival) return;
    _isFly = fly;
    Receiver().EnableFly(fly);
}

void BotInputController::FlyOn() {
    if (_isFly) return;
    // The flag turns true at the first call, which jumps, and false at the second, which enables
    // flight.
    _jump = !_jump;
    if (_jump) return Receiver().Jump();
    _isFly = true;
    Receiver().EnableFly(true);
    CancelSneakingMode();
}

void BotInputController::FlyOff() {
    _isFly = false;
    Receiver().EnableFly(false);
}

void BotInputController::FlyUp() {
    Receiver().MoveVertical(1, InputEventType::Pressed);
}

void BotInputController::FlyDown() {
    Receiver().MoveVertical(-1, InputEventType::Pressed);
}

void BotInputController::FlyFw() {
    Receiver().Move({0, 1});
}

void BotInputController::FlyBw() {
    Receiver().Move({0, -1});
}

void BotInputController::FlyRight() {
    Receiver().Move({1, 0});
}

void BotInputController::FlyLeft() {
    Receiver().Move({-1, 0});
}

void BotInputController::FlyStop() {
    Receiver().Move({});
    Receiver().Jump();
    Receiver().MoveVertical(0, InputEventType::None);
}

void BotInputController::RotateX(float angle) {
    Receiver().Look({0, angle});
}

void BotInputController::RotateY(float angle) {
    Receiver().Look({angle, 0});
}

}  // namespace Vantor::Cubora
