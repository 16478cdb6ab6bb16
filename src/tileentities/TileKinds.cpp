/*
 * Holds the table of tile entity kinds: their blocks, how their manager is made and whether they
 * are containers. KeptBy derives a row from the manager class, and TileKindOf turns the rows into
 * an array by block id on its first call. Both tables are static and don't change, so pointers
 * into them stay valid while the program runs.
 */
#include "tileentities/TileKinds.h"

#include <array>

#include "tileentities/KindManagers.h"

namespace Vantor::Cubora {

template <class Manager>
static TileKind KeptBy(std::vector<Orbweave::ItemId> blocks) {
    // It captures nothing, so it converts to the plain function pointer in TileKind.
    auto make = [](IServiceLocator* container) -> std::shared_ptr<BaseTileEntityManager> {
        return std::make_shared<Manager>(container);
    };
    return {make, std::move(blocks), std::is_base_of_v<ItemContainer, typename Manager::TileEntity>};
}

std::span<const TileKind> TileKinds() {
    using enum Orbweave::ItemId;
    static const TileKind kinds[] = {
        KeptBy<FurnaceManager>({Furnace, Burning_Furnace}),
        KeptBy<ChestManager>({Chest}),
        KeptBy<DoorManager>({Wooden_door, Iron_Door}),
        KeptBy<BedManager>({Bed}),
        KeptBy<MobSpawnerManager>({Monster_Spawner}),
        KeptBy<SignManager>({Wall_Sign, Standing_Sign}),
        KeptBy<ItemFrameManager>({Item_Frame}),
        KeptBy<EnchantmentTableManager>({Enchantment_Table}),
        KeptBy<AnvilManager>({Anvil}),
        KeptBy<CraftingTableManager>({Crafting_Table}),
        KeptBy<DropperManager>({Dropper}),
        KeptBy<DispenserManager>({Dispenser}),
        KeptBy<CauldronManager>({Cauldron}),
        KeptBy<BrewingStandManager>({Brewing_stand}),
        KeptBy<HopperManager>({Hopper}),
        KeptBy<PistonManager>({Piston, Sticky_Piston, Piston_Extension}),
        KeptBy<TorchManager>({Torch, Redstone_Torch_active, Redstone_Torch_inactive}),
        KeptBy<CampfireManager>({Campfire}),
    };
    return kinds;
}

const TileKind* TileKindOf(Orbweave::ItemId block) {
    static const auto byBlock = [] {
        std::array<const TileKind*, 256> kinds{};
        // A block listed in two rows would get the later one, just as in the constructor of
        // TileEntityManager.
        for (const TileKind& kind : TileKinds())
            for (Orbweave::ItemId own : kind.Blocks) kinds.at(size_t(own)) = &kind;
        return kinds;
    }();
    return size_t(block) < byBlock.size() ? byBlock[size_t(block)] : nullptr;
}

}  // namespace Vantor::Cubora
