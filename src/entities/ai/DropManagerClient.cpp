/*
 * Ties the handlers of the drop manager to the life of the world. Player moves are listened to
 * from construction on, while tick and frame update are attached when a world is built and
 * detached when it is destroyed.
 */
#include "entities/ai/DropManagerClient.h"

#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

DropManagerClient::DropManagerClient(IServiceLocator* container) : DropManagerBase(*container) {
    Container.World()->WorldBuilded.Subscribe(this, &DropManagerClient::OnWorldBuilded);
    Container.World()->WorldDestroyed.Subscribe(this, &DropManagerClient::DetachEvents);
    Container.EventManager()->PlayerMoved.Add(this, &DropManagerClient::OnPlayerMoved);
}

void DropManagerClient::OnWorldBuilded() {
    // Keeps a single subscription of each handler even if a world is built again without
    // WorldDestroyed in between.
    DetachEvents();
    Container.EngineEvents()->OnTick().Subscribe(this, &DropManagerClient::OnTick);
    Container.EngineEvents()->OnUpdate().Add(this, &DropManagerClient::OnUpdate);
}

void DropManagerClient::DetachEvents() {
    Container.EngineEvents()->OnTick().Unsubscribe(this, &DropManagerClient::OnTick);
    Container.EngineEvents()->OnUpdate().Remove(this, &DropManagerClient::OnUpdate);
}

}  // namespace Vantor::Cubora
