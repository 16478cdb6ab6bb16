#pragma once
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

class BrewingStand;
class Chest;
class Furnace;
class Item;
class Cauldron;
class ItemFrame;
class MobSpawner;
class Sign;

enum class ChestEventType : int32_t { Add = 0, Remove = 1, Update = 2 };
enum class FurnaceEventType : int32_t {
    AddIngredient = 0,
    RemoveIngredient = 1,
    AddFuel = 2,
    RemoveFuel = 3,
    AddProduct = 4,
    RemoveProduct = 5
};
enum class BrewingStandEventType : int32_t { LeftBottle = 0, MiddleBottle = 1, RightBottle = 2, Ingredient = 3 };

// Tells the other players of a hosted world what is done to tile entities, and does the same to those here.
class TileEntityCallbacks : public Engine::Component, public IRelayMessageListener<UpdateTileEntityEvent> {
public:
    // All that comes is heard here from now on. Main thread.
    void Listen();

    void SendUpdateChest(Chest& chest, const Item& item, int count, ChestEventType eventType);
    // Without an item where a slot is emptied.
    void SendUpdateFurnace(Furnace& furnace, const Item* item, int count, FurnaceEventType eventType);
    void SendUpdateBrewingStand(BrewingStand& stand, const Item* item, int count, BrewingStandEventType eventType);
    void SendUpdateItemFrame(ItemFrame& frame);
    void SendUpdateSign(Sign& sign);
    void SendUpdateCauldron(Cauldron& cauldron);
    void SendUpdateMobSpawner(MobSpawner& spawner);

    void OnEvent(const UpdateTileEntityEvent& event) override;
};

}  // namespace Vantor::Cubora
