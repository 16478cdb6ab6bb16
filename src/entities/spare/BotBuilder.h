#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

class IPlayerController;

// Paces a bot that builds for a player: it waits, is ready, flies to its block, pauses, and waits again. Main thread.
class BotBuilder {
public:
    enum class BuildState { Undefined = 0, Wait = 1, ReadyForBuild = 2, FlyToTarget = 3, WaitBuildResult = 4 };
    // In milliseconds.
    static constexpr int BuildInterval = 5000, PauseInterval = 1000;

    void Init(IPlayerController* playerController) {
        _playerController = playerController;
        Enter(BuildState::Wait);
    }
    void BuildStarted() { Enter(BuildState::FlyToTarget); }
    void BuildStopped(bool /*success*/) { Enter(BuildState::WaitBuildResult); }

    bool IsWait() const { return State() == BuildState::Wait; }
    bool IsReady() const { return State() == BuildState::ReadyForBuild; }
    bool IsWaitBuildBlock() const { return State() == BuildState::FlyToTarget; }
    BuildState State() const {
        if (_entered != BuildState::Wait && _entered != BuildState::WaitBuildResult) return _entered;
        const float pause = _entered == BuildState::WaitBuildResult ? PauseInterval : 0;
        const float waited = (Engine::Clock::RealNow() - _enteredAt) * 1000 - pause;
        return waited < 0 ? _entered : waited < BuildInterval ? BuildState::Wait : BuildState::ReadyForBuild;
    }

private:
    void Enter(BuildState state) {
        _entered = state;
        _enteredAt = Engine::Clock::RealNow();
    }

    IPlayerController* _playerController = nullptr;
    BuildState _entered = BuildState::Undefined;
    float _enteredAt = 0;
};

}  // namespace Vantor::Cubora
