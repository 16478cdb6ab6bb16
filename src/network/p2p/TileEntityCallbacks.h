#pragma once
#include "network/p2p/SharedContents.h"
#include "network/p2p/SharedMachines.h"
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

class BrewingStand;
class Chest;
class Furnace;
class ITileEntity;
class Item;
class Cauldron;
class ItemFrame;
class MobSpawner;
class Sign;

NAMED_ENUM(TileEntityType, int32_t, Chest = 0, Furnace = 1, Sign = 2, ItemFrame = 3, BrewingStand = 4, Cauldron = 5,
           MobSpawner = 6)
NAMED_ENUM(BackpackEventType, int32_t, Add = 0, Remove = 1, Update = 2)
NAMED_ENUM(FurnaceEventType, int32_t, AddIngredient = 0, RemoveIngredient = 1, AddFuel = 2, RemoveFuel = 3,
           AddProduct = 4, RemoveProduct = 5)
NAMED_ENUM(BrewingStandEventType, int32_t, LeftBottle = 0, MiddleBottle = 1, RightBottle = 2, Ingredient = 3)

// Tells the other players of a hosted world what is done to tile entities, and does the same to those here.
class TileEntityCallbacks : public Engine::Component, public IRelayMessageListener<UpdateTileEntityEvent> {
public:
    // All that comes is heard here from now on. Main thread.
    void Listen();

    // --- Of what is about to change in a container; without an item where a slot is emptied
    void SendUpdateChest(Chest& chest, const Item& item, int count, BackpackEventType eventType);
    void SendUpdateFurnace(Furnace& furnace, const Item* item, int count, FurnaceEventType eventType);
    void SendUpdateBrewingStand(BrewingStand& stand, const Item* item, int count, BrewingStandEventType eventType);
    // --- Of what has changed
    // A container has ended, and all that it held fell out here. Who took of it before everybody heard so keeps that,
    // and as much is taken from what fell. Any thread.
    void SendSpilled(const std::shared_ptr<ITileEntity>& container);
    void SendUpdateItemFrame(ItemFrame& frame);
    void SendUpdateSign(Sign& sign);
    void SendUpdateCauldron(Cauldron& cauldron);
    void SendUpdateMobSpawner(MobSpawner& spawner);

    void OnEvent(const UpdateTileEntityEvent& event) override;
    // A brewing stand has finished by itself.
    void OnBrewed(const BrewingStand& stand);
    // The host tells everybody what a furnace or brewing stand of his holds.
    void OnMachine(const ResponseTileEvent& event);
    void OnUpdate() override { _machines.Step(); }

private:
    void Send(UpdateTileEntityEvent event, SharedContents::Stacks hands = {});
    template <class Use>
    bool WithTarget(const UpdateTileEntityEvent& event, Use use);
    SharedContents::Stacks Repeat(const UpdateTileEntityEvent& event);

    SharedContents _contents;
    SharedMachines _machines;
    std::unordered_map<Vector3iD, std::shared_ptr<ITileEntity>> _spilled;  // until everybody has heard so
};

}  // namespace Vantor::Cubora
