#pragma once
#include <string>

#include "engine/maths/Maths.h"
#include "shared/types/DamageType.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

class Item;

// Tells the other players of a hosted world what one player does, and this device where that player is.
class NetworkBehaviourProxy {
public:
    virtual ~NetworkBehaviourProxy() = default;

    // Of the body; once it has gone, where it was last.
    Engine::Vector3 GetPosition() const { return _position; }
    Engine::Quat GetRotation() const { return _rotation; }
    // The point that the head looks at.
    Engine::Vector3 GetHeadRotation() const { return _headRotation; }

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
    Engine::Vector3 _position, _headRotation;
    Engine::Quat _rotation = Engine::Quat::Identity;
};

}  // namespace Vantor::Cubora
