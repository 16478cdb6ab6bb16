/*
 * Taps, builds and places station blocks in a small test world, then checks which panel is shown,
 * what its options carry and which tile entity is registered. The derived tile entities either
 * record a call or answer with a value the test sets, so a result can be traced to the entity at
 * the tapped cell. The panel stations share one routine, while chest, beacon, cauldron and spawner
 * follow rules of their own. Held item, sneaking and spectator mode live in the fixture and carry
 * over from one tap to the next, so the order of steps matters.
 */
#include "KindsTest.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "support/BeaconsEverywhere.h"

using namespace Vantor::Cubora;
using testing::ElementsAre;

namespace {

// IsClosed is the answer the test wants from the lid, and IsGathered records that opening the
// chest made it look at its neighbours.
struct TestChest : TestTileEntity<Chest> {
    bool IsClosed = false, IsGathered = false;

    void CheckNeighbour() override { IsGathered = true; }
    bool GetClosed() override { return IsClosed; }
};

struct TestCauldron : TestTileEntity<Cauldron> {
    // Accepting nothing but a bucket makes the result of a tap show whether the held item really
    // came through.
    bool Use(IPlayerController&, Item& item) override { return item.ItemId == ItemId::Bucket; }
};

struct TestSpawner : TestTileEntity<MobSpawner> {
    bool WasReplacedForAll = false;

    // Takes over the flag instead of just noting the call, so a replacement kept to this device
    // would leave it false.
    void ReplaceMob(Vantor::Orbweave::EntityId, bool sendToNetwork) override { WasReplacedForAll = sendToNetwork; }
};

// Tells apart the result of the tap and the panel: IsRefused gives false and no panel, SeesNothing
// gives true and no panel, MayOpen gives true and a panel.
enum class Spectator { IsRefused, SeesNothing, MayOpen };

struct StationKindsTest : KindsTest {
    IBeaconManager* Beacons = nullptr;
    // Null until a test sets Beacons, which is how the case without a beacon service is made.
    ServicePtr<IBeaconManager> BeaconManager() const override { return Beacons; }

    void Watch(bool watches) {
        Game.WorldData.MultiplayerType = watches ? MultiplayerType::Spectator : MultiplayerType::None;
    }

    // Takes one block through every case in turn: no tile entity, sneaking with a block in hand,
    // free, taken, and watched by a spectator. The manager is the id its tile entity is kept
    // under, which may differ from the block's own, and field names the member of the options that
    // must point to that entity.
    template <class Options, class Station>
    void ExpectOpens(Id block, Id manager, PanelType panel, std::shared_ptr<Station> Options::*field,
                     Spectator spectator = Spectator::IsRefused) {
        SCOPED_TRACE(ToString(block));
        // The height follows from the id, so 154 gives 10 + 54 = 64. Blocks checked in one test
        // thus get cells of their own, unless their ids differ by a multiple of 100.
        const Vector3i place(4, 10 + static_cast<int>(block) % 100, 4);
        Blocks.Put(place, block);
        // An earlier call in the same test has left spectator mode on.
        Watch(false);
        EXPECT_FALSE(Tap(place)) << "without its tile entity";

        auto station = TileEntities.Put<TestTileEntity<Station>>(manager, place);
        // Sneaking stays on for the rest of the routine. It blocks the tap only together with the
        // stone, so the taps with an empty hand must open the panel all the same.
        Player.Sneaks = true;
        Player.Hold(Id::Stone);
        EXPECT_FALSE(Tap(place));
        Player.Held = nullptr;
        // Nothing resets User between the two rounds, so the second tap meets a station already
        // taken by this player.
        for (const char* state : {"free", "taken"}) {
            EXPECT_TRUE(Tap(place)) << state;
            auto options = Panels.Take<Options>(panel);
            // A failed ASSERT leaves only this routine, and the caller goes on with the next
            // block.
            ASSERT_TRUE(options) << state;
            EXPECT_EQ(options.get()->*field, station);
            EXPECT_EQ(options->Player, &Player);
            EXPECT_EQ(station->User, &Player);
            // Decided at compile time, as the other option types need not have this member.
            if constexpr (std::is_same_v<Station, CraftingTable>) {
                EXPECT_TRUE(options->OpenForCraftTableForce);
            }
        }
        Watch(true);
        EXPECT_EQ(Tap(place), spectator != Spectator::IsRefused);
        EXPECT_EQ(Panels.Take<Options>(panel) != nullptr, spectator == Spectator::MayOpen);
    }
};

}  // namespace

TEST_F(StationKindsTest, EachOpensItsPanel) {
    using enum PanelType;
    ExpectOpens(Id::Crafting_Table, Id::Crafting_Table, InventoryPanel, &InventoryPanelOptions::CraftingTable);
    ExpectOpens(Id::Furnace, Id::Furnace, FurnacePanel, &FurnacePanelOptions::Furnace);
    // A burning furnace finds its entity under the id of the plain one, yet it lets spectators in
    // where the plain one refuses them.
    ExpectOpens(Id::Burning_Furnace, Id::Furnace, FurnacePanel, &FurnacePanelOptions::Furnace, Spectator::MayOpen);
    ExpectOpens(Id::Enchantment_Table, Id::Enchantment_Table, EnchantmentTablePanel,
                &EnchantmentTableOptions::EnchantmentTable, Spectator::SeesNothing);
    ExpectOpens(Id::Anvil, Id::Anvil, AnvilPanel, &AnvilOptions::Anvil);
    ExpectOpens(Id::Brewing_stand, Id::Brewing_stand, BrewingStandPanel, &BrewingStandOptions::BrewingStand);
    // Hopper, dispenser and dropper share one type of options and differ only in the panel they
    // ask for.
    ExpectOpens(Id::Hopper, Id::Hopper, HopperPanel, &DropperPanelOptions::Dropper);
    ExpectOpens(Id::Dispenser, Id::Dispenser, DispenserPanel, &DropperPanelOptions::Dropper);
    ExpectOpens(Id::Dropper, Id::Dropper, DropperPanel, &DropperPanelOptions::Dropper);
}

TEST_F(StationKindsTest, MachinesOpenForThePlayerOfThisDeviceWhoeverTaps) {
    TestPlayer guest;
    auto hopper = TileEntities.Put<TestTileEntity<Dropper>>(Id::Hopper, Ground);
    // Calls the block directly, because the guest has to be the one who uses it.
    EXPECT_TRUE(BlockSet::GetBlock(Id::Hopper, 0).Use(&guest, Ground, {}, *this));
    EXPECT_EQ(hopper->User, &Player);
}

TEST_F(StationKindsTest, ChestOpensUnlessItsLidIsKeptShut) {
    Blocks.Put(Ground, Id::Chest);
    EXPECT_FALSE(Tap(Ground));
    auto chest = TileEntities.Put<TestChest>(Id::Chest, Ground);
    EXPECT_TRUE(Tap(Ground));
    auto options = Panels.Take<ChestPanelOptions>(PanelType::ChestPanel);
    ASSERT_TRUE(options);
    EXPECT_EQ(options->Chest, chest);
    EXPECT_EQ(options->Player, &Player);
    EXPECT_TRUE(chest->IsGathered);
    // The chest does not claim its user, unlike the stations in ExpectOpens.
    EXPECT_EQ(chest->User, nullptr);

    chest->IsClosed = true;
    // A lid kept shut still uses up the tap, so only the empty list of panels below shows that
    // nothing opened.
    EXPECT_TRUE(Tap(Ground));
    Watch(true);
    EXPECT_FALSE(Tap(Ground));
    EXPECT_TRUE(Panels.Shown.empty());
}

TEST_F(StationKindsTest, BeaconOpensWhereBeaconsWork) {
    Blocks.Put(Ground, Id::Beacon);
    // No tile entity is put here in the whole test: the options carry the manager and the position
    // instead.
    EXPECT_FALSE(Tap(Ground));
    BeaconsEverywhere beacons;
    Beacons = &beacons;
    EXPECT_TRUE(Tap(Ground));
    auto options = Panels.Take<BeaconPanelOptions>(PanelType::BeaconPanel);
    ASSERT_TRUE(options);
    EXPECT_EQ(options->Player, &Player);
    EXPECT_EQ(options->BeaconManager, &beacons);
    EXPECT_EQ(options->BeaconWorldPos, Ground);
    Watch(true);
    EXPECT_FALSE(Tap(Ground));
}

TEST_F(StationKindsTest, CauldronIsGivenWhatTheHandHolds) {
    Blocks.Put(Ground, Id::Cauldron);
    TileEntities.Put<TestCauldron>(Id::Cauldron, Ground);
    EXPECT_FALSE(Tap(Ground));
    Player.Hold(Id::Stone);
    EXPECT_FALSE(Tap(Ground));
    Player.Hold(Id::Bucket);
    // Sneaking with an item in hand does not keep the tap from the cauldron.
    Player.Sneaks = true;
    EXPECT_TRUE(Tap(Ground));
    Watch(true);
    EXPECT_FALSE(Tap(Ground));
}

TEST_F(StationKindsTest, BuildingRegistersANewTileEntityOrTheOneBroughtAlong) {
    Blocks.Put(Ground, Id::Stone);
    Blocks.Put(North, Id::Stone);
    // One furnace entity serves for all ids, since only its identity is compared.
    auto brought = std::make_shared<TestTileEntity<Furnace>>();
    for (Id id : {Id::Chest, Id::Crafting_Table, Id::Furnace, Id::Burning_Furnace, Id::Enchantment_Table, Id::Anvil,
                  Id::Brewing_stand, Id::Cauldron, Id::Hopper, Id::Dispenser, Id::Dropper, Id::Piston,
                  Id::Sticky_Piston, Id::Campfire, Id::Item_Frame, Id::Wooden_door, Id::Iron_Door}) {
        SCOPED_TRACE(ToString(id));
        BlockData cell({.ItemId = id, .Overlay = Direction::North}), planned = cell;
        planned.SetIsBlueprint(true);
        auto clear = [&] {
            // The upper cell is emptied too, because a door fills more than the cell it is built
            // in.
            for (Vector3i place : {Above, Above + Vector3i::Up}) Blocks.Put(place, Id::Air);
        };
        // ElementsAre wants exactly two entries, so those of the previous id have to go.
        TileEntities.Registered.clear();
        clear();
        // With true as its last argument the build only answers whether it could be done: the cell
        // stays air and nothing is registered.
        EXPECT_TRUE(Build(Above, cell, true));
        EXPECT_EQ(At(Above), BlockDatas::AirBlock);
        EXPECT_TRUE(BuildForNobody(Above, cell));
        EXPECT_EQ(At(Above), cell);
        clear();
        EXPECT_TRUE(BuildForNobody(Above, planned, brought));
        // The first entry comes from the plain build, the second from the blueprint cell that
        // brought its entity along.
        EXPECT_THAT(TileEntities.Registered, ElementsAre(Registration{id, Above, "given name", nullptr},
                                                         Registration{id, Above, "own name", brought}));
    }
}

TEST_F(StationKindsTest, OnlySomeKeepTheDecorOfTheirItem) {
    // Each is placed with decor 2, and the second number is what must be left of it.
    for (auto [id, decor] : {std::pair{Id::Chest, 0}, {Id::Furnace, 0}, {Id::Burning_Furnace, 2}, {Id::Anvil, 2}}) {
        EXPECT_TRUE(Place(Above, id, 2, Direction::Down, 0, Engine::Vector3::Left));
        EXPECT_EQ(At(Above), BlockData({.ItemId = id, .DecorId = uint8_t(decor), .Face = Direction::East}));
    }
}

TEST_F(StationKindsTest, AnvilFallsAndBrewingStandSounds) {
    LetsFall = true;
    EXPECT_TRUE(Place(Above, Id::Anvil, 0, Direction::Down, 0, Engine::Vector3::Left));
    EXPECT_FALSE(SendsChanges);
    EXPECT_EQ(KindAt(Above).GetBoundBox(At(Above)).Size(), Engine::Vector3(0.7f, 1.01f, 1.01f));
    EXPECT_TRUE(Place(Above, Id::Brewing_stand));
    EXPECT_TRUE(SendsChanges);
    // A single entry also proves that placing the anvil made no sound.
    EXPECT_THAT(Sounds, ElementsAre("Built Bed"));
}

TEST_F(StationKindsTest, SpawnerBeginsWithACreatureThatEggsChange) {
    std::set<int> creatures;
    // If eleven creatures are drawn evenly, 500 draws miss a given one about twice in 10^21 runs,
    // so the exact list below is stable.
    for (int i = 0; i < 500; ++i) {
        EXPECT_TRUE(Place(Above, Id::Monster_Spawner));
        creatures.insert(At(Above).AdditionalData());
    }
    EXPECT_THAT(creatures, ElementsAre(1, 2, 3, 4, 6, 7, 8, 11, 12, 13, 14));
    EXPECT_TRUE(std::dynamic_pointer_cast<MobSpawner>(TileEntities.Registered.back().Entity));

    auto spawner = TileEntities.Put<TestSpawner>(Id::Monster_Spawner, Above);
    EXPECT_TRUE(BuildForNobody(Above, At(Above), spawner));
    // This cell is no blueprint, and the given name is registered although an entity was brought.
    EXPECT_EQ(TileEntities.Registered.back(), (Registration{Id::Monster_Spawner, Above, "given name", spawner}));
    EXPECT_FALSE(Tap(Above));
    Player.Hold(Id::Spawn_Egg);
    EXPECT_TRUE(Tap(Above));
    EXPECT_TRUE(spawner->WasReplacedForAll);
    EXPECT_EQ(Player.Spent, 0);
}
