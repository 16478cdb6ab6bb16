/*
 * Declares the controller of the season's events in the world. It is built with the service
 * locator, gets the player through Init, takes blocks and drops from the save with their
 * positions, and announces a SeasonEventType through Initialized.
 */
#pragma once
#include "engine/core/Event.h"
#include "shared/types/Guid.h"
#include "shared/types/ItemId.h"
#include "shared/types/SeasonEventType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class ClientPlayerController;
class IServiceLocator;

// Events of the season in the world.
class SeasonEventsController {
public:
    Engine::Event<SeasonEventType> Initialized;

    explicit SeasonEventsController(IServiceLocator* container);
    void Init(ClientPlayerController* player);
    void Start();

    void RegisterBlockFromSave(ItemId itemId, uint8_t decorId, Vector3i worldPos);
    void RegisterDropFromSave(ItemId itemId, uint8_t decorId, const Guid& guid, Vector3i worldPos);
};

}  // namespace Vantor::Cubora
