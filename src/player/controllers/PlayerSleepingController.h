#pragma once

#include "shared/types/SleepingFail.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;

// Lays the local player into a bed, and gets it up.
class PlayerSleepingController {
public:
    PlayerSleepingController(IServiceLocator& container, ClientPlayerController& player);

    bool InBed = false;

    void SleepInBed(Orbweave::Vector3i bedPos, Orbweave::SleepingFail fail);
    void PutPlayerToBed(Orbweave::Vector3i bedPos, Orbweave::SleepingFail fail);
    void CancelSleep(bool success);
    void GetPlayerOutOfBed();
};

}  // namespace Vantor::Cubora
