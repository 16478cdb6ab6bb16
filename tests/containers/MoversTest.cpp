#include "ContainerTest.h"
#include "crafting/CraftManager.h"
#include "entities/EntityData.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/SpawnManagerBase.h"
#include "player/IArmor.h"

namespace Vantor::Cubora {

using Movers = ContainerTest;

TEST_F(Movers, AHopperMovesOneItemEveryEightTicksUnlessItIsLocked) {
    const auto chest = BuildChest(At(0, 3, 4));
    const auto upper = BuildHopper(At(0, 2, 4)), lower = BuildHopper(At(0, 1, 4));
    chest->AddItem(Stack(ItemId::Stone, 10));
    Until([&] { return !upper->IsEmpty(); });
    Ticks(7);
    EXPECT_TRUE(lower->IsEmpty());
    Ticks(1);
    EXPECT_EQ(lower->ItemAvailable(ItemId::Stone), 1);
    EXPECT_EQ(chest->ItemAvailable(ItemId::Stone), 8);

    upper->SetEnable(false);
    const auto below = BuildChest(At(0, 0, 4));
    Ticks(24);
    EXPECT_EQ(chest->ItemAvailable(ItemId::Stone), 8);
    EXPECT_EQ(below->ItemAvailable(ItemId::Stone), 1);
}

TEST_F(Movers, HoppersInARowDeliverSteadilyInWhateverOrderTheyCame) {
    constexpr int Length = 4, Ore = 64;
    const auto deliver = [](std::vector<int> order, int z) {
        for (int x : order) BuildHopper(Border(x - 2, 0, z), Direction::East);
        const auto chest = BuildChest(Border(Length - 2, 0, z));
        Tiles().GetHopper(Border(-2, 0, z))->AddItem(Stack(ItemId::Iron_Ore, Ore));
        Ticks(8 * (Length + 10));
        return chest->ItemAvailable(ItemId::Iron_Ore);
    };
    EXPECT_EQ(deliver({0, 1, 2, 3}, 0), 11);
    EXPECT_EQ(deliver({3, 2, 1, 0}, 4), 11);
    EXPECT_EQ(deliver({1, 3, 0, 2}, 8), 11);

    TravelTo(At(300));
    TravelTo(At());
    Ticks(8 * Ore);
    for (int z : {0, 4, 8})
        EXPECT_EQ(Tiles().GetChest(Border(Length - 2, 0, z))->ItemAvailable(ItemId::Iron_Ore), Ore) << z;
}

TEST_F(Movers, HoppersServeEachSlotOfFurnacesAndStandsFromItsSide) {
    const auto& recipe = *CraftManager::Instance().GetPotionRecipes().front();
    const auto furnace = BuildFurnace(At(0, 1, 4));
    const auto stand = Build<BrewingStand>(ItemId::Brewing_stand, At(4, 1, 4));
    for (int x : {0, 4}) {
        for (const auto& hopper : {BuildHopper(At(x, 2, 4)), BuildHopper(At(x - 1, 1, 4), Direction::East)})
            for (const auto& item : {Stack(ItemId::Feather), Stack(ItemId::Coal), Stack(ItemId::Iron_Ore),
                                     recipe.Bottle()->Clone(), recipe.Ingridient()->Clone()})
                hopper->AddItem(item);
    }
    Ticks(40);
    EXPECT_EQ(furnace->Ingredient()->ItemId, ItemId::Iron_Ore);
    EXPECT_EQ(furnace->Fuel()->ItemId, ItemId::Coal);
    EXPECT_TRUE(stand->CanBrewing());

    const auto ingots = BuildHopper(At(0, 0, 4)), bottles = BuildHopper(At(4, 0, 4));
    Ticks(200);
    EXPECT_EQ(ingots->ItemAvailable(ItemId::Iron_Ingot), 1);
    EXPECT_EQ(bottles->GetItems().size(), 1u);
    EXPECT_TRUE(stand->Ingredient());
}

TEST_F(Movers, AHopperMixesNoKindsOfWoodInAFurnace) {
    const auto furnace = BuildFurnace(At(0, 0, 4));
    const auto hopper = BuildHopper(At(0, 1, 4));
    for (uint8_t kind : {0, 2}) hopper->AddItem(Stack(ItemId::Wood, 2, kind));
    Ticks(40);
    EXPECT_EQ(Count(furnace->Ingredient()), 2);
    EXPECT_EQ(hopper->GetItemCount(ItemId::Wood, 2, true), 2);
}

TEST_F(Movers, AHopperTakesWhatFitsOfWhatLiesOnIt) {
    const auto hopper = BuildHopper(At(0, 0, 5), Direction::East);
    for (int i = 0; i < 5; i++) hopper->AddItem(Stack(ItemId::Stone, i == 0 ? 54 : 64));
    Locator().DropManager()->DropItem(At(0, 1, 5), Stack(ItemId::Stone, 30));
    Ticks(40);
    EXPECT_EQ(Lying(ItemId::Stone), 20);
    EXPECT_EQ(hopper->Level(), 15);
    hopper->RemoveItem(*hopper->GetItemInSlot(0), 64);
    Ticks(10);
    EXPECT_EQ(Lying(ItemId::Stone), 0);
    EXPECT_EQ(hopper->ItemAvailable(ItemId::Stone), 4 * 64 + 20);
}

TEST_F(Movers, ADropperFillsWhatStandsInFrontOrThrows) {
    const auto dropper = Build<Dropper>(ItemId::Dropper, At(0, 0, 5), Direction::North);
    dropper->AddItem(Stack(ItemId::Stone, 2));
    dropper->Eject();
    const auto chest = BuildChest(At(0, 0, 6));
    dropper->Eject();
    dropper->Eject();
    EXPECT_EQ(Lying(ItemId::Stone), 1);
    EXPECT_EQ(chest->ItemAvailable(ItemId::Stone), 1);
    EXPECT_TRUE(dropper->IsEmpty());
}

TEST_F(Movers, ADispenserHatchesASheepAndShearsItOnce) {
    const auto dispenser = Build<Dispenser>(ItemId::Dispenser, At(0, 0, 5), Direction::North);
    const auto isGrownUp = [] {
        for (const Entity* sheep : Locator().SpawnManager()->Entities())
            if (sheep->GetEntityData().AgeLove >= 0) return true;
        return false;
    };
    do {  // some eggs hold a lamb
        dispenser->AddItem(Stack(ItemId::Spawn_Egg, 1, SpawnEgg::GetDecorId(EntityId::Sheep)));
        dispenser->Eject();
        Ticks(3);
        ASSERT_TRUE(dispenser->IsEmpty());
    } while (!isGrownUp());
    dispenser->AddItem(Stack(ItemId::Shears));
    dispenser->Eject();
    Ticks(1);
    const int wool = Lying(ItemId::Wool);
    dispenser->Eject();
    Ticks(1);
    EXPECT_GT(wool, 0);
    EXPECT_EQ(Lying(ItemId::Wool), wool);
}

TEST_F(Movers, ADispenserUsesEachKindInItsOwnWay) {
    struct Row {
        ItemId Loaded, Front, Kept, FrontAfter;
        int Dropped = 0;
    };
    constexpr auto Air = ItemId::Air, Stone = ItemId::Stone, Water = ItemId::Flowing_Water, Lava = ItemId::Flowing_Lava;
    const Row rows[] = {
        {ItemId::Bucket, Water, ItemId::Water_Bucket, Air},
        {ItemId::Bucket, Lava, ItemId::Lava_Bucket, Air},
        {ItemId::Bucket, Stone, Air, Stone, 1},
        {ItemId::Water_Bucket, Air, ItemId::Bucket, Water},
        {ItemId::Lava_Bucket, Stone, Air, Stone, 1},
        {ItemId::Glass_Bottle, Water, ItemId::Potion, Water},
        {ItemId::Arrow, Stone, ItemId::Arrow, Stone},
        {ItemId::Snowball, Air, Air, Air},
        {ItemId::TNT, Stone, ItemId::TNT, Stone},
        {ItemId::Minecart, Air, Air, Air, 1},
        {ItemId::Boat, Air, Air, Air, 1},
        {ItemId::Dye, Air, ItemId::Dye, Air},
        {ItemId::Flint_and_Steel, Air, ItemId::Flint_and_Steel, ItemId::Fire},
        {ItemId::Iron_Helmet, Air, Air, Air, 1},
        {ItemId::Apple, Air, Air, Air, 1},
    };
    const auto dispenser = Build<Dispenser>(ItemId::Dispenser, At(0, 0, 5), Direction::North);
    for (const Row& row : rows) {
        SCOPED_TRACE(ToString(row.Loaded) + " at " + ToString(row.Front));
        dispenser->ClearInventory();
        dispenser->AddItem(Stack(row.Loaded));
        Put(dispenser->FacePoint(), BlockData(row.Front));
        const int before = Lying(row.Loaded);
        dispenser->Eject();
        EXPECT_EQ(dispenser->IsEmpty() ? Air : dispenser->GetItems()[0]->ItemId, row.Kept);
        EXPECT_EQ(CellAt(dispenser->FacePoint()).ItemId(), row.FrontAfter);
        if (row.Loaded == ItemId::Snowball) continue;  // it flies
        EXPECT_EQ(Lying(row.Loaded) - before, row.Dropped);
    }

    StandAt(dispenser->FacePoint());
    Give(ItemId::Iron_Boots);
    for (int i = 0; i < 2; i++) dispenser->AddItem(Stack(ItemId::Iron_Boots));
    dispenser->Lock(&Player());
    dispenser->Eject();
    EXPECT_FALSE(Player().Armor().Boots());
    dispenser->UnLock();
    dispenser->Eject();
    dispenser->Eject();
    EXPECT_TRUE(Player().Armor().Boots());
    EXPECT_EQ(Owned(ItemId::Iron_Boots), 2);
}

}  // namespace Vantor::Cubora
