// An afternoon of four friends: whatever one does, all see.
#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "network/p2p/EntityCallbacks.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Cauldron.h"
#include "tileentities/Chest.h"
#include "tileentities/Furnace.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "together/OpenWorldsTest.h"

namespace Vantor::Cubora {

// Plays one world in four games at once, this one and three guests, and checks that what one of
// them changes arrives in the others. The static helpers act in whichever game calls them, so the
// same code serves here and inside a guest's Do. Everywhere is the gate between steps: it waits
// for a condition here, then in one guest after another, and throws if the test has failed by
// then. The test is one long chain whose later steps use the blocks left by earlier ones, so their
// order matters.
struct FourGames : OpenWorldsTest {
    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    static void Use(Vector3i cell, Vector3i face = Vector3i::Up) {
        StandAt(cell + Vector3i(0, 0, -2));
        LookAt(cell, face);
        Tap();
        Ticks(4);
    }
    // A block comes to lie against the face that is tapped, so the tap goes to the top of the
    // block below. For a cell at height 10 that is the block at height 9, which must exist.
    static void Build(ItemId item, Vector3i cell) {
        Give(item);
        Use(cell + Vector3i::Down);
    }
    static void ComeIn() {
        Steps::AwaitMenu();
        ClickNearbyWorld();
        Steps::AwaitWorld();
    }

    // In this game and in all others.
    template <class Condition, class... Values>
    void Everywhere(const char* what, Condition condition, Values... values) {
        // The games are asked one after another, so the condition must stay true until the last
        // guest has looked. A state that passes quickly could be missed.
        Until([&] { return condition(values...); });
        // The guest builds the condition anew with Condition(), which works only for a lambda
        // without captures. Whatever it needs has to come through values.
        for (Companion* guest : _guests)
            guest->Do([](Values... own) { Until([&] { return Condition()(own...); }); }, values...);
        // HasFailure covers the whole test so far, so an EXPECT that failed earlier also ends the
        // test here, under the name of this wait.
        if (HasFailure()) throw std::runtime_error(std::string("Waited in vain for ") + what);
    }
    void ExpectBlock(ItemId id, Vector3i cell) {
        Everywhere(
            "a block", [](ItemId wanted, Vector3i place) { return World().GetBlockData(place).ItemId() == wanted; }, id,
            cell);
    }

    std::vector<Companion*> _guests;
};

TEST_F(FourGames, ShareBlocksContainersAndCreatures) {
    for (const char* name : {"Ann", "Ben", "Eve"}) _guests.push_back(&Invite(name));
    OpenWorld();
    UIManager::Instance().ReturnToMainPanel();
    // All three are started before the first is waited for, so they join side by side and not one
    // after another.
    for (Companion* guest : _guests) guest->Begin([] { ComeIn(); });
    for (Companion* guest : _guests) guest->Finish();
    Everywhere("four players", [] { return Locator().Network()->PlayerManager()->Count() == 4; });
    Companion &ann = *_guests[0], &ben = *_guests[1], &eve = *_guests[2];

    // --- Blocks, each built by a tap
    const std::pair<ItemId, ItemId> blocks[] = {
        {ItemId::Wooden_door, ItemId::Wooden_door},
        {ItemId::Rail, ItemId::Rail},
        {ItemId::Water_Bucket, ItemId::Flowing_Water},
        {ItemId::Chest, ItemId::Chest},
        {ItemId::Furnace, ItemId::Furnace},
        {ItemId::Brewing_stand, ItemId::Brewing_stand},
        {ItemId::Cauldron, ItemId::Cauldron},
        {ItemId::Monster_Spawner, ItemId::Monster_Spawner},
    };
    // Row 0 lies at x = -8 and row 7 at x = 6, which leaves one free cell between neighbours.
    const auto placeOf = [](int row) { return At(-8 + 2 * row, 0, 4); };
    for (int row = 0; row < int(std::size(blocks)); row++) {
        // The guests take turns: rows 0, 3 and 6 are Ann's, 1, 4 and 7 Ben's, 2 and 5 Eve's.
        _guests[size_t(row) % 3]->Do([](ItemId item, Vector3i cell) { Build(item, cell); }, blocks[row].first,
                                     placeOf(row));
        ExpectBlock(blocks[row].second, placeOf(row));
    }
    // These numbers are rows of the table above and must follow its order.
    const Vector3i door = placeOf(0), chest = placeOf(3), furnace = placeOf(4), stand = placeOf(5),
                   cauldron = placeOf(6), spawner = placeOf(7), post = At(0, 0, 8);
    // Taken before Ben taps. Any difference from this value counts as open, in every game.
    const BlockData shut = World().GetBlockData(door);
    ben.Do([](Vector3i cell) { Use(cell, Vector3i::Back); }, door);
    Everywhere(
        "the open door", [](Vector3i cell, BlockData before) { return !(World().GetBlockData(cell) == before); }, door,
        shut);
    eve.Do(
        [](Vector3i cell) {
            Build(ItemId::Sign_item, cell);
            EXPECT_TRUE(Screen::Type("Input", "Home"));
            EXPECT_TRUE(Screen::Tap("OkButton"));
        },
        post);
    Everywhere(
        "the sign",
        [](Vector3i cell) {
            const auto sign = Tiles().GetSign(cell, ItemId::Standing_Sign);
            return sign && sign->Text() == "Home";
        },
        post);

    // --- Containers: a guest puts something in, the host takes it, and the other way round
    ann.Do([](Vector3i cell) { Tiles().GetChest(cell)->PutToChest(Player(), *Give(ItemId::Diamond, 5), 5); }, chest);
    // The host must have the diamonds himself before he takes some, since the next line reads the
    // first stack without asking whether there is one.
    Until([&] { return Tiles().GetChest(chest)->ItemAvailable(ItemId::Diamond) == 5; });
    // This call takes two out of the chest: 5 - 2 leaves the 3 awaited next.
    Tiles().GetChest(chest)->CheckItem(Player(), *Tiles().GetChest(chest)->GetItems()[0], 2);
    Everywhere(
        "three diamonds", [](Vector3i cell) { return Tiles().GetChest(cell)->ItemAvailable(ItemId::Diamond) == 3; },
        chest);
    ben.Do([](Vector3i cell) { Tiles().GetFurnace(cell)->AddIngredient(Player(), *Give(ItemId::Iron_Ore, 4), 4); },
           furnace);
    Everywhere(
        "the ore", [](Vector3i cell) { return Tiles().GetFurnace(cell)->Ingredient() != nullptr; }, furnace);
    Tiles().GetFurnace(furnace)->TakeIngredient(Player());
    Everywhere(
        "no ore", [](Vector3i cell) { return !Tiles().GetFurnace(cell)->Ingredient(); }, furnace);
    Tiles().GetBrewingStand(stand)->Add(BrewingSlot::LeftBottle, &Player(), *Give(ItemId::Potion), 1);
    Everywhere(
        "the bottle", [](Vector3i cell) { return Tiles().GetBrewingStand(cell)->LeftBottle() != nullptr; }, stand);
    eve.Do([](Vector3i cell) { Tiles().GetBrewingStand(cell)->Take(BrewingSlot::LeftBottle, &Player()); }, stand);
    Everywhere(
        "no bottle", [](Vector3i cell) { return !Tiles().GetBrewingStand(cell)->LeftBottle(); }, stand);
    ann.Do(
        [](Vector3i cell) {
            Give(ItemId::Water_Bucket);
            Use(cell);
        },
        cauldron);
    Everywhere(
        "a full cauldron", [](Vector3i cell) { return Tiles().GetCauldron(cell)->Content().Level == 3; }, cauldron);
    Tiles().GetMobSpawner(spawner)->ReplaceMob(EntityId::Pig, true);
    Everywhere(
        "a pig in the spawner", [](Vector3i cell) { return Tiles().GetMobSpawner(cell)->EntityId() == EntityId::Pig; },
        spawner);

    // --- A creature
    EntityData cow{.Id = EntityId::Cow, .Pos = At(0, 0, -4)};
    // The number is given here so that each game can look for this very cow.
    cow.Guid = Guid::NewGuid();
    Locator().SpawnManager()->SpawnEntity(World().GetChunk(cow.Pos), cow);
    Everywhere(
        "the cow", [](Guid id) { return Locator().SpawnManager()->GetEntity(id) != nullptr; }, cow.Guid);
    ann.Do(
        [](Guid id) {
            Give(ItemId::Diamond_Sword);
            // Ends as soon as the cow is gone, or after 30 blows. She is looked up anew for each
            // blow, because she may have walked on or died since the last.
            for (int blow = 0; blow < 30 && Locator().SpawnManager()->GetEntity(id); blow++) {
                const Entity& target = *Locator().SpawnManager()->GetEntity(id);
                StandAt(target.VoxelPosition() + Vector3i(0, 0, -2));
                LookAt(target.Position() + Engine::Vector3::Up * 0.3f);
                Tap();
                Ticks(10);
            }
        },
        cow.Guid);
    Everywhere(
        "no cow", [](Guid id) { return !Locator().SpawnManager()->GetEntity(id); }, cow.Guid);

    // --- Left and rejoined
    const auto had = ann.Do([] {
        StandAt(Player().CurrentPosWorld() + Vector3i(3, 0, 0));
        const std::pair<Vector3i, int> now{Player().CurrentPosWorld(), int(Player().Backpack().GetItems().size())};
        LeaveWorld();
        return now;
    });
    // Ann may come back only when the host has counted her out, so that her return is a real one.
    Until([] { return Locator().Network()->PlayerManager()->Count() == 3; });
    ann.Do([] { ComeIn(); });
    EXPECT_EQ(ann.Do([] {
        return std::pair<Vector3i, int>(Player().CurrentPosWorld(), int(Player().Backpack().GetItems().size()));
    }),
              had);
}

}  // namespace Vantor::Cubora
