/*
 * Puts another player into a running world without a real connection. Friend gives its proxy a
 * Lead as entity, makes the avatar and adds it to the player manager, and Stand then moves him by
 * writing into the Lead. The current IServiceLocator must have its world objects and network by
 * the time a Friend is made.
 */
#pragma once
#include "common/Utils.h"
#include "engine/core/SceneObject.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

// Stands in for what the network tells of a player.
struct Lead : NetworkBehaviourProxy {
    void Put(Engine::Vector3 position, float yaw, Engine::Vector3 looksAt) {
        _position = position;
        _rotation = Engine::Quat::Euler(0, yaw, 0);
        _headRotation = looksAt;
    }
};

// A player on another device, and who leads it.
struct Friend {
    NetworkPlayerProxy Proxy;
    Lead* Entity;
    Engine::Ref<DummyPlayerController> Avatar;

    Friend(const std::string& id, const std::string& name, int gender, int skin) : Proxy(id) {
        auto lead = std::make_unique<Lead>();
        // Taken before the move, since the proxy owns the lead afterwards and Entity only borrows
        // it.
        Entity = lead.get();
        Proxy.SetEntity(std::move(lead));
        const IServiceLocator& locator = IServiceLocator::Current();
        Avatar = Engine::Instantiate(*locator.WorldObjects()->DummyPlayer)->GetComponent<DummyPlayerController>();
        Avatar->Proxy = &Proxy;
        Avatar->Init(id, name, gender, skin);
        locator.Network()->PlayerManager()->AddPlayer(&*Avatar);
    }
    ~Friend() {
        // The network may already be gone when the Friend ends.
        if (IServiceLocator::Current().Network())
            IServiceLocator::Current().Network()->PlayerManager()->RemovePlayer(Proxy.PlayerId);
        if (!Avatar) return;
        // The proxy ends with this Friend, so the avatar has to let go of its address first.
        Avatar->Proxy = nullptr;
        Engine::Destroy(&Avatar->GetObject());
    }
    // On the ground of that cell.
    void Stand(Vector3i cell, float yaw, float pitch = 0) {
        const Engine::Vector3 place = Utils::ToV3(cell);
        const Engine::Vector3 eyes = place + Engine::Vector3::Up;
        // The last argument is a point one step ahead of the eyes, not a direction.
        Entity->Put(place, yaw, eyes + Engine::Quat::Euler(pitch, yaw, 0) * Engine::Vector3::Forward);
    }
};

}  // namespace Vantor::Cubora
