#pragma once

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;
class NetworkBehaviourProxy;
struct CrossbowPose;

// Shows what the local player does: with its hands, to who listens, and to the other players.
class PlayerAnimationController {
public:
    PlayerAnimationController(IServiceLocator* container, ClientPlayerController* player) : _player(*player) {}

    void PlayPutAnimation();
    void PlayAttackAnimation();
    void PlayDigAnimation(bool isDigging);
    // In each frame of a dig: the others see an arm swing only for a moment.
    void KeepDigging();
    void PlayBowAnimation(bool isShooting, float charge);
    void PlayTridentAnimation(bool value);
    void PlayCrossbowAnimation(const CrossbowPose& pose);

private:
    // Null when there is nobody to tell.
    NetworkBehaviourProxy* Peers() const;
    void TellOfDig();

    ClientPlayerController& _player;
    bool _isShootAnimationPlaying = false, _isDigAnimationPlaying = false;
    float _toldOfDig = 0;
};

}  // namespace Vantor::Cubora
