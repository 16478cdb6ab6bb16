#pragma once
#include "network/transport/EntityEventListener.h"
#include "shared/types/DamageType.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

class DummyPlayerController;
class INetworkPlayer;
class Item;
class NetworkPlayerProxy;

// A player of a hosted world in the network. His own device tells what he has and does; the others dress and move his
// avatar by it, and the host keeps his record up to date. Its template is WorldObjects::NetworkPlayer.
class NetworkBehaviour : public EntityEventListener {
public:
    // --- On the player's own device
    void UpdateStatePlayerData(const Orbweave::PlayerData& record);
    void UpdateItemInHand(const Item* item);
    void UpdateArmors();
    void UpdateNickname(const std::string& name) { State().Nickname.SetValue(name); }
    void SendDig() { State().OnDig.Send(); }
    void SendAttack() { State().OnAttack.Send(); }
    void SendPutBlock() { State().OnPutBlock.Send(); }
    void SendBowChanged(bool isShooting, float charge);
    void SendCameraInverseMode(bool value) { State().CameraInverseMode.SetValue(value); }
    void SendHeadRotation(Engine::Vector3 position) { State().HeadRotation.SetValue(position); }

    // --- On the others
    // This device's game hit the player: tells him alone.
    void SendHit(float damage, Engine::Vector3 direction, Orbweave::DamageType damageType);
    // Dresses an avatar that has just been made.
    void InitializeDummyState();
    bool TellsRestOfRecord() const { return !State().Rest.Value().empty(); }

protected:
    void Attached() override;
    void Detached() override;
    void OnState() override;

private:
    bool HasStayed() const;
    void ShareOwnPlayer();
    void FollowState();
    void KeepRecord();
    void KeepRest(Orbweave::PlayerData& record);
    size_t StacksCount() const;
    const ItemData& Stack(size_t index) const;
    void KeepInventory(Orbweave::PlayerData& record);
    void KeepHotbar(Orbweave::PlayerData& record);
    void TakeItemInHand();
    void TakeArmors(const std::vector<int>& indexes);
    void TakeShield();
    void ShowBow();

    // Null before the player has appeared here.
    INetworkPlayer* Player() const;
    DummyPlayerController* Avatar() const;

    std::weak_ptr<NetworkPlayerProxy> _proxy;
    std::vector<ItemData> _rest;  // stacks of which the state's own values don't tell all
    bool _hasToldStacks = false;  // in this state
};

}  // namespace Vantor::Cubora
