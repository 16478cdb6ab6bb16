#pragma once
#include <string>

#include "engine/maths/Maths.h"
#include "shared/types/DamageType.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

class Item;

// Tells the other players of a hosted world what one player does.
class NetworkBehaviourProxy {
public:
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
};

}  // namespace Vantor::Cubora
