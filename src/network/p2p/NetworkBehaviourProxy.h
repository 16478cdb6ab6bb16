#pragma once
#include <string>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "shared/types/DamageType.h"

namespace Engine {
class Transform;
}

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

class Item;
class NetworkBehaviour;

// The way to a player's entity, whether or not there is one just now: what can't be told then is dropped. Main thread.
class NetworkBehaviourProxy {
public:
    NetworkBehaviourProxy() = default;
    explicit NetworkBehaviourProxy(Engine::Ref<NetworkBehaviour> entity) { UpdateEntity(std::move(entity)); }
    virtual ~NetworkBehaviourProxy() = default;

    void UpdateEntity(Engine::Ref<NetworkBehaviour> entity);
    NetworkBehaviour* GetEntity() const { return _entity.Get(); }
    // Also while there is none.
    bool Equals(const NetworkBehaviour& entity) const { return !GetEntity() || GetEntity() == &entity; }
    bool IsOwner() const;  // spare
    // The entity moves with the transform from here on.
    void ParentEntity(Engine::Transform& transform);

    // Of the body; once it has gone, where it was last.
    Engine::Vector3 GetPosition() const;
    Engine::Quat GetRotation() const;
    // The point that the head looks at.
    Engine::Vector3 GetHeadRotation() const;

    void InitializeDummyState();
    void SendDig();
    void SendAttack();
    void SendPutBlock();
    void SendHit(float damage, Engine::Vector3 direction, Orbweave::DamageType damageType);
    void SendBowChanged(bool isShooting, float charge);
    void SendHeadRotation(Engine::Vector3 position);
    void SendCameraInverseMode(bool value);
    void UpdateNickname(const std::string& name);
    void UpdateItemInHand(const Item* item);
    void UpdateArmors();
    void UpdateStatePlayerData(const Orbweave::PlayerData& playerData);

protected:
    mutable Engine::Vector3 _position, _headRotation;
    mutable Engine::Quat _rotation = Engine::Quat::Identity;

private:
    Engine::Ref<NetworkBehaviour> _entity;
};

}  // namespace Vantor::Cubora
