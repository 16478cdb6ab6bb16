/*
 * Runs the world helpers on a small real world: a stone plain with one dark hollow, where light
 * and ground are known exactly. The game registers itself as the current instance and serves a
 * builder and a drop manager that merely record. Tests place cells directly, call a helper, and
 * compare its answer or the recorded digs and drops.
 */
#include <gmock/gmock.h>

#include "blueprints/BlueprintMarks.h"
#include "common/SceneCopies.h"
#include "common/spare/SpareHelpers.h"
#include "common/spare/SpareUtils.h"
#include "entities/ai/IDropManager.h"
#include "frame/tasks/Deferred.h"
#include "furniture/FurnitureLookup.h"
#include "items/CatalogueItems.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/minigames/Teams.h"
#include "player/ItemHandling.h"
#include "services/analytics/ReportedTypes.h"
#include "support/IdleServices.h"
#include "world/StorageGame.h"
#include "world/generation/Mushroom.h"
#include "world/processes/portals/PortalRecords.h"
#include "world/storage/CellAccess.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

using namespace Utils::Mushroom;

namespace {

struct Settings : FixedSettings {
    DevicePerformance Performance() const override { return Class; }
    DevicePerformance Class = DevicePerformance::High;
};

struct Digger : IdleBuilder {
    void Dig(EvolvedBlocks& updated, Vector3i position, IPlayerController*, DigFlags flags) override {
        // A dug mushroom reaches the drop manager separately, so digging must not drop it as well.
        EXPECT_FALSE(flags.drop);
        Dug.emplace_back(&updated, position);
    }
    std::vector<std::pair<EvolvedBlocks*, Vector3i>> Dug;
};

struct Drops : IdleDrops {
    void DropItem(Vector3i, std::shared_ptr<Item> item) override { Items.push_back(item->ItemId); }
    std::vector<ItemId> Items;
};

struct Game : StorageGame {
    Game() { SetInstance(this); }
    // Withdraws the instance, so that no pointer to a destroyed game stays behind.
    ~Game() override { SetInstance(nullptr); }
    ServicePtr<IGameSettings> GameSettings() const override { return &settings; }
    ServicePtr<IBuildManager> GeneralBuildManager() const override { return &digger; }
    ServicePtr<IDropManager> DropManager() const override { return &drops; }
    mutable Settings settings;
    mutable Digger digger;
    mutable Drops drops;
};

// A plain of stone up to y = 63, under the open sky, with one dark hollow cell.
struct WorldHelpers : GameTest {
    BlockDataPosition At(Vector3i position) { return game.Blocks.GetBlockDataPosition(position, true); }
    // Leaves the light as it is.
    void Put(Vector3i position, const BlockData& cell) { At(position).SetBlockData(cell); }
    static BlockData Cell(ItemId id, uint8_t decor = 0) { return ItemSet::GetItem(id, decor)->MakeBlockData(); }

    static constexpr Vector3i Hollow{8, 40, 8}, Open{3, 64, 3};
    Game game;
    // Must stay below game, because its initializer loads the chunks through it.
    Chunk& chunk = game.LoadAround();
};

}  // namespace

TEST_F(WorldHelpers, MushroomsNeedShadeOrTheirOwnGround) {
    const struct {
        Vector3i place;
        BlockData ground;
        bool suits;
    } cases[] = {
        {Hollow, Cell(ItemId::Stone), true},       {Hollow, Cell(ItemId::Glass), false},
        {Hollow, Cell(ItemId::Snow_Block), false}, {Hollow, Cell(ItemId::Stone_Slab), false},
        {Open, Cell(ItemId::Stone), false},        {Open, Cell(ItemId::Dirt), false},
        {Open, Cell(ItemId::Dirt, 2), true},       {Open, Cell(ItemId::Mycelium), true},
    };
    // The answers must not depend on how fast the device is.
    for (DevicePerformance device : {DevicePerformance::High, DevicePerformance::Low}) {
        game.settings.Class = device;
        for (const auto& each : cases) {
            // The ground is the cell below the place itself, and each case overwrites the one
            // before.
            Put(each.place + Vector3i::Down, each.ground);
            EXPECT_EQ(CanSetMushroom(At(each.place), game), each.suits) << "case " << &each - cases;
        }
    }
    Put(Open, Cell(ItemId::Red_Mushroom));
    // The last case left mycelium below, which suits, so the refusal comes from the cell being
    // taken.
    EXPECT_FALSE(CanSetMushroom(At(Open), game));
    EXPECT_TRUE(IsValidLightForMycelium(At(Open), 9, game));
    EXPECT_FALSE(IsValidLightForMycelium(At(Hollow), 4, game));
}

TEST_F(WorldHelpers, AMushroomThatCannotStayIsDugAndDrops) {
    Put(Open, Cell(ItemId::Red_Mushroom));
    Put(Hollow, Cell(ItemId::Red_Mushroom));
    EvolvedBlocks batch;
    EXPECT_FALSE(CheckMushroom(batch, At(Hollow), game, false));
    // With true the call only reports that the mushroom cannot stay; the false one below digs it,
    // so a single dig is recorded for the two calls.
    EXPECT_TRUE(CheckMushroom(batch, At(Open), game, true));
    EXPECT_TRUE(CheckMushroom(batch, At(Open), game, false));
    EXPECT_THAT(game.digger.Dug, testing::ElementsAre(std::pair(&batch, Open)));
    EXPECT_TRUE(game.drops.Items.empty());
    // The drop is put off to the next frame, hence no items before it.
    Frames(1);
    EXPECT_EQ(game.drops.Items, std::vector{ItemId::Red_Mushroom});
}

TEST_F(WorldHelpers, ItemsComeToRestOnTheGround) {
    // Stone ends at y = 63, so an item falling from 100 rests in the free cell at 64.
    EXPECT_EQ(Helper::GetDropPosition(Vector3i(3, 100, 3), game), Open);
    // The hollow is one step away on x and z and is found; from (3, 40, 3) it is five away, and
    // the item goes up to the surface instead.
    EXPECT_EQ(Helper::GetDropPosition(Vector3i(7, 40, 7), game), Hollow);
    EXPECT_EQ(Helper::GetDropPosition(Vector3i(3, 40, 3), game), Open) << "too far from the hollow";
    EXPECT_EQ(Helper::GetDropPosition(Vector3i(500, 40, 3), game), Vector3i(500, 40, 3)) << "nothing is loaded there";

    const Engine::Vector3 start(0, 70, 3), end(3.2f, 70, 3);
    EXPECT_EQ(Helper::GetDropPosition(start, end, game), Open);
    Put(Open, Cell(ItemId::Cactus));
    // The cactus takes the resting place, and Vector3i::Down is the answer for no place found.
    EXPECT_EQ(Helper::GetDropPosition(start, end, game), Vector3i::Down);
    Put({2, 70, 3}, Cell(ItemId::Stone));
    // Stone at x = 2 blocks the path from 0 to 3.2, so the item ends in the last free cell before
    // it, x = 1, at the height of the path.
    EXPECT_EQ(Helper::GetDropPosition(start, end, game), Vector3i(1, 70, 3));
}

TEST_F(WorldHelpers, ChunksAreDescribed) {
    Put({1, 40, 2}, BlockData(ItemId::Flowing_Water));
    // The arguments go x, z, y: the water placed at (1, 40, 2) is asked for as 1, 2, 40.
    EXPECT_TRUE(Helper::IsWater(chunk, 1, 2, 40));
    EXPECT_FALSE(Helper::IsLava(chunk, 1, 2, 40));
    EXPECT_EQ(Helper::LogBlocksInChunklet(At(Hollow)), "Blocks in chunklet: Stone Flowing_Water Air ");
    EXPECT_EQ(Helper::ShowHeightmap(std::array{1, 2}, chunk.WorldPos(), "New"),
              "New  Chunk pos [0,0,0,0], chunk heighmap [1,2]");
}

}  // namespace Vantor::Cubora
