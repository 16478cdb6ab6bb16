#pragma once

#include <memory>

#include "engine/maths/Maths.h"
#include "shared/types/SleepingFail.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class Bed;
class BedManager;
class ClientPlayerController;
class IServiceLocator;

// Lays the local player into a bed, and gets it up.
class PlayerSleepingController {
public:
    PlayerSleepingController(IServiceLocator& container, ClientPlayerController& player)
        : _container(container), _player(player) {}

    bool InBed = false;

    // A refusal is shown, and still makes the bed the place to come back to life. Beds of other dimensions explode.
    void SleepInBed(Orbweave::Vector3i bedPos, Orbweave::SleepingFail fail);
    void PutPlayerToBed(Orbweave::Vector3i bedPos, Orbweave::SleepingFail fail);
    void CancelSleep(bool success);
    void GetPlayerOutOfBed();

private:
    void BlowUp(Orbweave::Vector3i bedPos);
    // The one that the player lies on; may be null.
    std::shared_ptr<Bed> GetBed() const;
    BedManager& Beds() const;
    void ShowHand(bool shown) const;

    IServiceLocator& _container;
    ClientPlayerController& _player;
    Engine::Quat _cameraBeforeBedRotation = Engine::Quat::Identity, _playerBeforeBedRotation = Engine::Quat::Identity;
};

}  // namespace Vantor::Cubora
