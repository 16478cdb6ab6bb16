#pragma once

#include "items/ItemAction.h"
#include "player/INetworkPlayer.h"
#include "shared/types/AnimantionType.h"
#include "shared/types/BlockData.h"
#include "shared/types/DamageType.h"
#include "shared/types/ExhaustionType.h"
#include "shared/types/SleepingFail.h"

namespace Engine {
class Transform;
}

namespace Vantor::Orbweave {
struct DistributorData;
}

namespace Vantor::Cubora {

class Backpack;
class BaseHandController;
class Entity;
class Hotbar;
class IArmor;
class IPlayerStats;
class IServiceLocator;
class NetworkPlayerProxy;
class PlayerMob;
class QuestsJournal;

// What a player who acts in the world offers to it.
class IPlayerController : public virtual INetworkPlayer {
public:
    virtual void Init(IServiceLocator* container, const std::string& id, const std::string& nickName, int gender,
                      bool canWrite) = 0;

    // Names this device where there is no account; tamed creatures know their owner by it.
    virtual std::string PlayerOfflineId() const = 0;
    // May change the world.
    bool IsCanWrite = false;
    // A trader's panel is open.
    bool IsTrading = false;

    // --- What the player has
    virtual Cubora::PlayerMob& PlayerMob() const = 0;
    LivingCreature* Creature() const final;
    virtual IPlayerStats* PlayerStats() const = 0;
    virtual Cubora::Backpack& Backpack() const = 0;
    virtual Cubora::Hotbar& Hotbar() const = 0;
    virtual IArmor& Armor() const = 0;
    virtual Cubora::QuestsJournal& QuestsJournal() const = 0;

    // --- Place and view
    // How far the loaded area reaches, in chunks, and in blocks with the player's own chunk.
    virtual int SideSize() const = 0;
    int BorderSize() const { return ((WorldSize() - 1) / 2 + 1) * 16; }
    // In degrees.
    virtual float FieldOfView() const = 0;
    virtual Engine::Transform* Head() const = 0;
    virtual Engine::Vector3 TrForward() const = 0;
    virtual bool IsEnteringPortal() const = 0;
    // Cell and chunk follow a body that was moved from outside.
    virtual void UpdateCurrentPosition() = 0;

    // --- The hand
    // The one that is seen; null until the player has hands.
    virtual BaseHandController* Hand() const = 0;
    // Null for an empty hand.
    virtual std::shared_ptr<Item> ItemInHand() const = 0;
    // Wears the held item for what it did to a block; with `build` empties a bucket that was poured out.
    virtual void UseItemInHand(bool build, ItemAction itemAction, const BlockData& onWhichUsed) = 0;
    // Brings a full stack of this kind into the hand; null empties the selected slot.
    virtual void SelectItemInCreativeBackpack(const Item* item) = 0;

    // --- Life and death
    virtual void Propel(Engine::Vector3 direction, float force) = 0;
    // A hit along `dir`; the attacker and its item may be null.
    virtual void ProduceImpactInternal(float value, Engine::Vector3 dir, const std::shared_ptr<Item>& item,
                                       DamageType damageType, Entity* entityAttacker) = 0;
    virtual void IncreaseExhaustionInternal(ExhaustionType exType) = 0;
    virtual void OnDeath(DamageType causeOfDeath) = 0;
    // Back to life at the respawn position.
    virtual void Resurrect() = 0;
    // Declared dead by the server of a minigame; an ordinary death is the stats' matter.
    virtual bool Deceased() const = 0;
    virtual void SetDeceased(bool value) = 0;

    // --- Beds
    virtual bool InBed() const = 0;
    // Sleeps in the bed, or tells the player why not.
    virtual void SleepInBed(Vector3i bedPosition, SleepingFail fail) = 0;
    virtual void PutPlayerToBed(Vector3i bedPosition, SleepingFail fail) = 0;  // spare
    virtual void CancelSleep(bool success) = 0;
    virtual void GetPlayerOutOfBed() = 0;  // spare

    // --- Playing with others
    virtual void RegisterNetworkPlayerProxy(NetworkPlayerProxy* proxy) = 0;
    virtual void InitializeDistributorUpgrade(const DistributorData& data) = 0;
    virtual void PrepareForPeer2Peer() = 0;

    // The old and the new item; either may be null.
    Engine::Event<const std::shared_ptr<Item>&, const std::shared_ptr<Item>&> OnItemInHandChange;
    // The item, where the shot starts, its angle and its direction.
    Engine::Event<const std::shared_ptr<Item>&, Engine::Vector3, Engine::Vector3, Engine::Vector3> Shooted;
    // Only in minigames, whose server keeps the health: the damage and its direction.
    Engine::Event<float, Engine::Vector3> ReceiveDamage;
    Engine::Event<const Item&> ItemUsed;
    Engine::Event<const Item&> PickedUp;
    Engine::Event<const DistributorData&> UpgradeInitialized;
    Engine::Event<AnimantionType, bool> AnimationChanged;
    Engine::Event<bool> DeceasedChanged;
};

}  // namespace Vantor::Cubora
