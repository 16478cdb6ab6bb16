#include "ToolTest.h"
#include "common/GZipHelper.h"
#include "network/sharing/packs/PackController.h"
#include "network/sharing/packs/PackVolumes.h"
#include "sharing/Files.h"
#include "tileentities/Door.h"
#include "tools/commands/ToolCommands.h"
#include "world/LegacyFiles.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

class WorldRepackerTest : public ToolTest {
protected:
    static constexpr Vector3i Spawn{10, 65, 0};  // of "pack-48"

    void SetUp() override {
        ToolTest::SetUp();
        Packs = fs::path(PathHelper::ApplicationTemporaryCachePath()) / "old";
        Results = Packs.parent_path() / "new";
    }
    // A hut on three layers of stone, in files as the first versions wrote them.
    void AddPack(const std::string& name) const {
        Old::Column home;
        for (int x = 3; x <= 9; x++)
            for (int y = 3; y <= 6; y++)
                for (int z = 4; z <= 9; z++)
                    if (x == 3 || x == 9 || z == 4 || z == 9 || y == 6) home.At({x, y, z}) = BlockData(ItemId::Bricks);
        home.At({6, 3, 4}) = Door::MakeCell(ItemId::Wooden_door, Direction::North, 0);
        home.At({6, 4, 4}) = Door::MakeCell(ItemId::Wooden_door, Direction::North, Door::UpperHalf);
        const NbtCompound root = Old::Tags({{"Seed", int64_t{1}},
                                            {"WorldName", "Old home$25"},
                                            {"WorldId", 25},
                                            {"GameType", int(GameType::Creative)},
                                            {"WorldType", int(WorldType::Flat)},
                                            {"Player", Old::PlayerTags({8, 3, 8})}});
        const fs::path world = Packs.parent_path() / "world";
        Files::Put(world / "c.0.0.lcf", TextOf(home.File()));
        Files::Put(world / "level", TextOf(GZipHelper::Compress(NbtFile{"WorldData", root}.Save())));
        Files::Put(Packs / name / "preview.png", Files::Picture(8));
        PackVolumes::PackFiles(world, [&](int n) { return Packs / name / ("data" + std::to_string(n)); });
    }
    static std::string TextOf(const FileBytes& bytes) { return {bytes.begin(), bytes.end()}; }
    int Repack() const { return ToolCommands::Run({"repack-worlds", Packs, Results}); }
    static size_t WorldCount() { return WorldHelper::GetSavedWorldsFromFS(Locator()).size(); }

    fs::path Packs, Results;
};

TEST_F(WorldRepackerTest, AnOlderWorldIsAsItWasInANewPack) {
    AddPack("pack-48");
    ASSERT_EQ(Repack(), 0);
    EXPECT_EQ(WorldCount(), 0u);
    EXPECT_EQ(Files::Get(Results / "pack-48/preview.png"), Files::Picture(8));
    EXPECT_TRUE(fs::exists(Results / "pack-48/info.json"));

    const int id = WorldHelper::DrawFreeWorldId();
    const fs::path folder = PathHelper::WorldPath("", id);
    PackControllerWorld packs;
    packs.PackControllerBase::Unpack(Results / "pack-48", true, [&](auto&, auto& file) { return folder / file; });
    OpenWorld(id);
    const GameData& game = *Locator().GameData();
    EXPECT_EQ(game.WorldData.WorldSpawnPosition, Spawn);
    EXPECT_EQ(PathHelper::GetPureName(game.WorldData.WorldName), "Old home");
    EXPECT_TRUE(game.GetPlayers().empty());
    Locator().GameData()->WorldData.WorldId = id;
    EnterWorld();
    Until([] { return World().IsWorldBuilded(); });
    EXPECT_EQ(World().GetBlockData({3, 4, 5}).ItemId(), ItemId::Bricks);
    Look({1, 9, -4}, {6, 4, 5}, "repacked");
}

TEST_F(WorldRepackerTest, NothingIsReplacedAndNothingHalfDoneStays) {
    EXPECT_EQ(Repack(), 1);  // no such folder
    fs::create_directories(Packs);
    EXPECT_EQ(Repack(), 1);  // nothing to do
    AddPack("pack-48");
    Files::Put(Results / "pack-48/mine", "x");
    EXPECT_EQ(Repack(), 0);
    EXPECT_EQ(Files::In(Results / "pack-48"), (Files::Folder{{"mine", "x"}}));

    fs::remove_all(Results);
    fs::remove(Packs / "pack-48/data1.pak");
    EXPECT_EQ(Repack(), 1);
    fs::rename(Packs / "pack-48", Packs / "holiday");
    EXPECT_EQ(Repack(), 1);
    EXPECT_TRUE(Engine::Folders::List(Results).empty());
    EXPECT_EQ(WorldCount(), 0u);
}

TEST_F(WorldRepackerTest, ADamagedPackIsLeftOut) {
    for (const char* name : {"pack-47", "pack-48", "pack-49"}) AddPack(name);
    const fs::path volume = Packs / "pack-48/data1.pak";
    const std::string sound = Files::Get(volume);
    std::string damaged = sound;
    damaged[10] ^= 1;  // in a column
    Files::Put(volume, damaged);
    EXPECT_EQ(Repack(), 1);
    EXPECT_EQ(Engine::Folders::List(Results), (std::vector<std::string>{"pack-47", "pack-49"}));

    Files::Put(volume, sound);
    EXPECT_EQ(Repack(), 0);
    EXPECT_TRUE(fs::exists(Results / "pack-48/info.json"));
}

}  // namespace Vantor::Cubora
