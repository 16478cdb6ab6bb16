#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <array>
#include "player/spare/ServerInputController.h"

namespace Vantor::Cubora {

// Flies the local player over the world, and turns wherever it gets stuck. It runs by itself until the world is left.
class BotInputController : public ServerInputController, public Engine::Subscriber {
public:
    enum class BotState : int32_t {
        Default = 0,
        PlayerInited = 1,
        ClimbFinished = 2,
        DirectionSelected = 3,
        FlyForward = 4,
        BuildBlock = 5,
    };

    BotInputController();

    BotState State() const { return _state; }
    // Over the last frames, in blocks a second.
    float AvgSpeed() const;

    // Not in survival worlds.
    void Fly(bool fly) override;
    // Jumps at the first call and flies from the second on.
    void FlyOn();
    void FlyOff();
    void FlyUp();
    void FlyDown();
    void FlyFw();
    void FlyBw();
    void FlyRight();
    void FlyLeft();
    void FlyStop();
    void RotateX(float angle);
    void RotateY(float angle);

private:
    struct Sample {
        Engine::Vector3 position;
        float time = 0;
    };

    void OnEjectedGame() { DropSubscriptions(); }
    void MoveByAI();
    void Climb(float height);
    void Cruise(Engine::Vector3 position);
    void TurnAtRandom();
    void ResetPositions() { _history = {}; }

    BotState _state = BotState::Default;
    std::array<Sample, 30> _history;  // the oldest first
    bool _isFly = false, _jump = false;
};

}  // namespace Vantor::Cubora
