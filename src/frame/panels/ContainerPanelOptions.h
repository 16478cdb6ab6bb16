#pragma once

#include "frame/panels/PanelOptions.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Anvil;
class BrewingStand;
class CartChest;
class CartHopper;
class Chest;
class CraftingTable;
class Dropper;
class EnchantmentTable;
class Furnace;
class IBeaconManager;
class IClientPlayerController;
class Item;

// What a panel shows to a player; each kind of container adds the container.
struct ContainerPanelOptions : PanelOptions {
    IClientPlayerController* Player = nullptr;
};

struct ChestPanelOptions : ContainerPanelOptions {
    std::shared_ptr<Cubora::Chest> Chest;
    // Null unless a cart carries it.
    Cubora::CartChest* CartChest = nullptr;
};

// Of dispensers and hoppers too.
struct DropperPanelOptions : ContainerPanelOptions {
    std::shared_ptr<Cubora::Dropper> Dropper;
    // Null unless a cart carries it.
    Cubora::CartHopper* CartHopper = nullptr;
};

struct FurnacePanelOptions : ContainerPanelOptions {
    std::shared_ptr<Cubora::Furnace> Furnace;
};

struct EnchantmentTableOptions : ContainerPanelOptions {
    std::shared_ptr<Cubora::EnchantmentTable> EnchantmentTable;
};

struct AnvilOptions : ContainerPanelOptions {
    std::shared_ptr<Cubora::Anvil> Anvil;
};

struct BrewingStandOptions : ContainerPanelOptions {
    std::shared_ptr<Cubora::BrewingStand> BrewingStand;
};

struct InventoryPanelOptions : ContainerPanelOptions {
    // Opens on the page of the crafting table.
    bool OpenForCraftTableForce = false;
    std::shared_ptr<Cubora::CraftingTable> CraftingTable;
    // Opens on the page of furniture with this piece, once.
    std::shared_ptr<const Item> NewlyCreatedFurniture;
};

struct BeaconPanelOptions : ContainerPanelOptions {
    IBeaconManager* BeaconManager = nullptr;
    Vector3i BeaconWorldPos;
};

}  // namespace Vantor::Cubora
