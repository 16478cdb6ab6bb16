/*
 * Takes each distinct block kind with an id below 256 through its life in a running world: it is
 * built, tapped, asked for its digging time and drops, and destroyed. Building is tried against a
 * list of supports until one suits the kind; a kind that none suits is noted and put in place
 * directly, so the later steps cover it too. A listener on the world's change event counts how
 * often the tested cell turns to air. Settling before and after the destruction keeps the changes
 * of one step out of the count of the next.
 */
#include <set>

#include "common/Utils.h"
#include "shared/types/BlockDatas.h"
#include "shared/util/EnumNames.h"
#include "support/PlayTest.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/DropSet.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

class EveryBlockTest : public PlayTest {
protected:
    Vector3i Place;

    void Put(Vector3i place, ItemId id, uint8_t decor = 0) {
        World().SetBlock(place, BlockData(id, decor), {.Render = true});
    }
    // Hides the PlayTest function of the same name, which is why the test below has to write
    // PlayTest::At.
    BlockData At(Vector3i place) { return World().GetBlockData(place); }

    // A block of this kind around the place, and air everywhere else.
    void Surround(ItemId id, uint8_t decor, Direction side) {
        // Clears 5 by 6 by 5 cells, Place included, so nothing from an earlier attempt or kind can
        // hold up the next one.
        for (int x = -2; x <= 2; x++)
            for (int y = -2; y <= 3; y++)
                for (int z = -2; z <= 2; z++) Put(Place + Vector3i(x, y, z), Air);
        Put(Place + Utils::ToV3i(side), id, decor);
        // With the sand under Place, this puts the water right beside that sand and one cell below
        // Place's own level.
        if (id == Sand) Put(Place + Vector3i(1, -1, 0), Flowing_Water);  // canes ask for it
    }
    // As a player does who looks north.
    bool Build(ItemId id, uint8_t decor, Direction support) {
        const Block& kind = BlockSet::GetBlock(id, decor);
        BlockPlacing placing{.Position = World().GetBlockDataPosition(Place, false),
                             .LookDirection = Engine::Vector3::Forward,
                             .ItemId = id,
                             .DecorId = decor,
                             .NormalDirInv = support,
                             .HitPoint = Utils::ToV3(Place),
                             .Container = Locator()};
        BlockData cell;
        // Construct works out the cell's data from the placing and may refuse; only a cell it has
        // filled goes on to Build.
        if (!kind.Construct(placing, cell)) return false;
        BlockBuilding building{
            .BlockToBuild = cell, .Position = placing.Position, .Container = Locator(), .IsPlayer = true};
        bool sendsChanges = false;
        // A kind may report success without filling the cell, so the world is asked as well.
        return kind.Build(building, sendsChanges) && At(Place).ItemId() != Air;
    }
    bool BuildSomewhere(ItemId id, uint8_t decor) {
        static constexpr struct {
            ItemId Id;
            uint8_t Decor;
            Direction Side;
        } supports[] = {{Stone, 0, Direction::Down},    {Dirt, 0, Direction::Down},
                        {Mycelium, 0, Direction::Down}, {Sand, 0, Direction::Down},
                        {Farmland, 0, Direction::Down}, {Soul_Sand_Block, 0, Direction::Down},
                        {Stone, 0, Direction::North},   {Wood, 3, Direction::North},
                        {Stone, 0, Direction::Up},      {Flowing_Water, 0, Direction::Down}};
        // The first support that works ends the search. After a failure the surroundings of the
        // last entry remain, with water below Place.
        for (const auto& support : supports) {
            Surround(support.Id, support.Decor, support.Side);
            if (Build(id, decor, support.Side)) return true;
        }
        return false;
    }
};

}  // namespace

TEST_F(EveryBlockTest, IsBuiltTappedAndDugInARealWorld) {
    Place = PlayTest::At(6, 10, 6);
    std::atomic<int> dug{0};
    Engine::Subscriber listener;
    World().BlockChanged.Subscribe(&listener, [&](Chunk*, const std::vector<Vector3i>& places,
                                                  const std::vector<BlockData>&, const std::vector<BlockData>& now) {
        // Adds one only if the first place of the batch is the tested cell and its new content is
        // air; other changes add zero.
        dug += places.at(0) == Place && now.at(0) == BlockDatas::AirBlock;
    });
    DropSet drops(*Locator().GameData());
    // Void and Air count as seen from the start, so the loop passes over them.
    std::set<const Block*> kinds = {&BlockSet::GetBlock(Void, 0), &BlockSet::GetBlock(Air, 0)};
    std::vector<std::string> unbuilt;
    for (const auto& member : NamesOf<ItemId>().Members()) {
        if (member.Value >= 256) continue;
        const ItemId id = ItemId(member.Value);
        for (int decor = 0; decor <= BlockSet::GetMaxDecorId(id); decor++) {
            const Block& kind = BlockSet::GetBlock(id, uint8_t(decor));
            // Many ids and decors can share one Block object. Only the first pair that leads to it
            // is tested, and its name stands in the messages.
            if (!kinds.insert(&kind).second) continue;
            const std::string name = std::string(member.Name) + " " + std::to_string(decor);
            SCOPED_TRACE(name);
            if (!BuildSomewhere(id, uint8_t(decor))) {
                unbuilt.push_back(name);
                Put(Place, id, uint8_t(decor));
            }
            BlockOf(At(Place)).Use(&Player(), Place, Engine::Vector3::Up, Locator());

            // Read after the tap, because using a block may change it; digging and drops concern
            // what is there now.
            const BlockData left = At(Place);
            const Block& dig = BlockOf(left);
            EXPECT_GE(dig.DiggingTime(&Player(), ToolType::Pickaxe, WeaponType::None, ItemMaterial::Iron), 0);
            // Liquids are scooped, not dug.
            if (dig.IsDestroyable() && left.ItemId() != Flowing_Water && left.ItemId() != Flowing_Lava) {
                for (const auto& item :
                     drops.GetDrop(left.ItemId(), left.DecorId(), dig.SilkTouch(), &Player(), left.AdditionalData()))
                    EXPECT_TRUE(item && item->StackCount() > 0);
            }
            Engine::Settle();
            // Building and tapping may have raised changes of their own. They are settled first
            // and then forgotten, so the count below belongs to the destruction alone.
            dug = 0;
            EvolvedBlocks batch;
            World().AddDestroyedBlock(batch, Place);
            EXPECT_TRUE(World().UpdateBlockWithRender(batch));
            Engine::Settle();
            // Exactly one event has to report the cell as air: zero means a lost change, two a
            // repeated one.
            EXPECT_EQ(dug, 1);
            EXPECT_EQ(At(Place), BlockDatas::AirBlock);
        }
    }
    EXPECT_GT(kinds.size(), 200u);
    // The comparison is exact, so a kind that can newly be built here fails the test just as one
    // that no longer can.
    EXPECT_EQ(unbuilt, (std::vector<std::string>{"Bed 0", "Lily_Pad 0"}))
        << "a bed asks for two blocks, a lily pad is laid by a tap on water";
}

}  // namespace Vantor::Cubora
