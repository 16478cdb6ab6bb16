#pragma once

#include <memory>

#include "engine/maths/Maths.h"
#include "items/ItemAction.h"
#include "player/INetworkPlayer.h"
#include "shared/types/BlockData.h"
#include "shared/types/SleepingFail.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Backpack;
class IPlayerStats;
class Item;
class PlayerMob;
class QuestsJournal;

// What a player who acts in the world offers to it.
class IPlayerController : public virtual INetworkPlayer {
public:
    // The player's body.
    virtual Cubora::PlayerMob& PlayerMob() const = 0;
    virtual Cubora::Backpack& Backpack() const = 0;
    virtual IPlayerStats* PlayerStats() const = 0;
    // Null for an empty hand.
    virtual std::shared_ptr<Item> ItemInHand() const = 0;
    virtual Cubora::QuestsJournal& QuestsJournal() const;
    // Wears the held item for what it did to a block; with `build` empties a bucket that was poured out.
    virtual void UseItemInHand(bool build, ItemAction itemAction, const BlockData& onWhichUsed) = 0;

    // Sleeps in the bed, or tells the player why not.
    virtual void SleepInBed(Vector3i bedPosition, SleepingFail fail) = 0;
    // Where the body looks.
    virtual Engine::Quat TrRotation() const;
    // In degrees; 0 without a view.
    virtual float FieldOfView() const;
    // How far the loaded area reaches, in chunks.
    virtual int SideSize() const;
    virtual bool IsEnteringPortal() const;
};

}  // namespace Vantor::Cubora
