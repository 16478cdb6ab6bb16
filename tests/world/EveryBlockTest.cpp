#include <set>

#include "StorageGame.h"
#include "support/IdleServices.h"
#include "tileentities/TileEntityManager.h"
#include "world/blocks/DropSet.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

// The real world, with what else blocks call.
class BlocksGame : public StorageGame {
    TestGame _services;
    mutable IdleBuilder _builder{this};
    mutable Cubora::TileEntityManager _tileEntities{this};

public:
    ServicePtr<ISoundManager> SoundsManager() const override { return _services.SoundsManager(); }
    ServicePtr<IBuildManager> GeneralBuildManager() const override { return &_builder; }
    ServicePtr<SpawnManagerBase> SpawnManager() const override { return _services.SpawnManager(); }
    ServicePtr<Cubora::WeatherController> WeatherController() const override { return _services.WeatherController(); }
    ServicePtr<Cubora::PortalManager> PortalManager() const override { return _services.PortalManager(); }
    ServicePtr<Cubora::FurnitureManager> FurnitureManager() const override { return _services.FurnitureManager(); }
    ServicePtr<IRedstoneManager> RedstoneManager() const override { return _services.RedstoneManager(); }
    ServicePtr<ITileEntityManager> TileEntityManager() const override { return &_tileEntities; }
    ServicePtr<ILocalizationController> LocalizationController() const override {
        return _services.LocalizationController();
    }
};

class EveryBlockTest : public GameTest {
protected:
    EveryBlockTest() { IServiceLocator::SetInstance(&Game); }
    ~EveryBlockTest() override {
        Engine::Settle();
        IServiceLocator::SetInstance(nullptr);
    }

    static constexpr Vector3i Place{8, 70, 8};

    void Put(Vector3i place, ItemId id, uint8_t decor = 0) {
        Game.Blocks.SetBlock(place, BlockData(id, decor), {.Render = true});
    }
    BlockData At(Vector3i place) { return Game.Blocks.GetBlockData(place); }

    // A block of this kind around the place, and air everywhere else.
    void Surround(ItemId id, uint8_t decor, Direction side) {
        for (int x = -2; x <= 2; x++)
            for (int y = -2; y <= 3; y++)
                for (int z = -2; z <= 2; z++) Put(Place + Vector3i(x, y, z), Air);
        Put(Place + Utils::ToV3i(side), id, decor);
        if (id == Sand) Put(Place + Vector3i(1, -1, 0), Flowing_Water);  // canes ask for it
    }
    // As a player does who looks north.
    bool Build(ItemId id, uint8_t decor, Direction support) {
        const Block& kind = BlockSet::GetBlock(id, decor);
        BlockPlacing placing{.Position = Game.Blocks.GetBlockDataPosition(Place, false),
                             .LookDirection = Engine::Vector3::Forward,
                             .ItemId = id,
                             .DecorId = decor,
                             .NormalDirInv = support,
                             .HitPoint = Utils::ToV3(Place),
                             .Container = Game};
        BlockData cell;
        if (!kind.Construct(placing, cell)) return false;
        BlockBuilding building{.BlockToBuild = cell, .Position = placing.Position, .Container = Game, .IsPlayer = true};
        bool sendsChanges = false;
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
        for (const auto& support : supports) {
            Surround(support.Id, support.Decor, support.Side);
            if (Build(id, decor, support.Side)) return true;
        }
        return false;
    }

    BlocksGame Game;
};

}  // namespace

TEST_F(EveryBlockTest, IsBuiltTappedAndDugInARealWorld) {
    Game.LoadAround();
    std::atomic<int> dug{0};
    Game.Blocks.BlockChanged.Subscribe(
        [&](Chunk*, const std::vector<Vector3i>&, const std::vector<BlockData>&, const std::vector<BlockData>& now) {
            dug += now.at(0) == BlockDatas::AirBlock;
        });
    DropSet drops(*Game.GameData());
    std::set<const Block*> kinds = {&BlockSet::GetBlock(Void, 0), &BlockSet::GetBlock(Air, 0)};
    std::vector<std::string> unbuilt;
    for (const auto& member : NamesOf<ItemId>().Members()) {
        if (member.Value >= 256) continue;
        const ItemId id = ItemId(member.Value);
        for (int decor = 0; decor <= BlockSet::GetMaxDecorId(id); decor++) {
            const Block& kind = BlockSet::GetBlock(id, uint8_t(decor));
            if (!kinds.insert(&kind).second) continue;
            const std::string name = std::string(member.Name) + " " + std::to_string(decor);
            SCOPED_TRACE(name);
            if (!BuildSomewhere(id, uint8_t(decor))) {
                unbuilt.push_back(name);
                Put(Place, id, uint8_t(decor));
            }
            BlockOf(At(Place)).Use(&Game.Player, Place, Engine::Vector3::Up, Game);

            const BlockData left = At(Place);
            const Block& dig = BlockOf(left);
            EXPECT_GE(dig.DiggingTime(&Game.Player, ToolType::Pickaxe, WeaponType::None, ItemMaterial::Iron), 0);
            // Liquids are scooped, not dug.
            if (dig.IsDestroyable() && left.ItemId() != Flowing_Water && left.ItemId() != Flowing_Lava) {
                for (const auto& item : drops.GetDrop(left.ItemId(), left.DecorId(), true, dig.SilkTouch(),
                                                      &Game.Player, left.AdditionalData()))
                    EXPECT_TRUE(item && item->StackCount() > 0);
            }
            Engine::Settle();
            dug = 0;
            EvolvedBlocks batch;
            Game.Blocks.AddDestroyedBlock(batch, Place);
            EXPECT_TRUE(Game.Blocks.UpdateBlockWithRender(batch));
            Engine::Settle();
            EXPECT_EQ(dug, 1);
            EXPECT_EQ(At(Place), BlockDatas::AirBlock);
        }
    }
    EXPECT_GT(kinds.size(), 200u);
    EXPECT_EQ(unbuilt, (std::vector<std::string>{"Bed 0", "Lily_Pad 0"}))
        << "a bed asks for two blocks, a lily pad is laid by a tap on water";
}

}  // namespace Vantor::Cubora
