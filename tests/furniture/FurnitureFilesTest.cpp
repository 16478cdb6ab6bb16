/*
 * Checks the furniture store on disk: the bytes of a record, the index beside the records, and
 * what a manager makes of damaged, failed or outdated files. Each test works on a folder of its
 * own pieces, changes it through a manager or directly, and often loads a second manager to see
 * what the files alone give back. The last two tests need no files of their own; they cover the
 * size limits of a piece and the range of its offset.
 */
#include <fstream>
#include <random>

#include "engine/graphics/Texture.h"
#include "furniture/EditorsFurnitureSerializer.h"
#include "furniture/FurnitureManager.h"
#include "furniture/FurnitureSerializer.h"
#include "support/PlayTest.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

class FurnitureFiles : public PlayTest {
protected:
    static std::string PathOf(const std::string& name = "") {
        return Engine::Folders::Persistent() + "/pieces/" + name;
    }
    static FurnitureManager Load() { return FurnitureManager(std::make_shared<FurnitureSerializer>(PathOf())); }
    static FurnitureInfo Piece(const std::string& name = "abc") {
        return {.Name = name, .BoxSize = 2, .Dimensions = {1, 1, 1}, .BlockDatas = {BlockData(ItemId::Wool, 3)}};
    }
    // Returns the id, which is also the name of the piece's files, as in 1.fi and 2.png.
    static int Create(FurnitureManager& manager, const std::string& name = "abc") {
        return manager.CreateFurniture(*Engine::Make<Engine::Texture>(), Piece(name))->DecorId;
    }
    static std::string NamesIn(const FurnitureManager& manager) {
        std::string names;
        for (const auto& item : manager.FurnitureItems()) names += item->ItemName;
        return names;
    }
};

TEST_F(FurnitureFiles, ARecordHasItsLayout) {
    FurnitureInfo piece = Piece();
    // Integers are written high byte first: id 7 becomes 0, 0, 0, 7, the name follows its length
    // 3, and the offset -1 becomes four bytes of 255.
    piece.Id = 7;
    piece.Offset = {-1, 1};
    // clang-format off
    const std::vector<uint8_t> bytes = {
        0,  0, 0, 0, 7,  0, 0, 0, 3, 'a', 'b', 'c',  0, 0, 0, 2,  0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1,
        255, 255, 255, 255, 0, 0, 0, 1,  0, 0, 0, 3,  0, 1,  0, 0, 0, 0,  0, 0, 0, 1,  35, 3, 0, 255, 56, 0, 0, 0};
    // clang-format on
    EXPECT_EQ(piece.Serialize(), bytes);
    EXPECT_EQ(FurnitureInfo::Deserialize(bytes).Serialize(), bytes);
}

TEST_F(FurnitureFiles, ASpoiltRecordIsRefusedOrCanBeDrawn) {
    FurnitureInfo piece = Piece();
    // Two by two by two cells need exactly eight blocks, hence the resize.
    piece.Dimensions = {2, 2, 2};
    piece.BlockDatas.resize(8, piece.BlockDatas[0]);
    const std::vector<uint8_t> sound = piece.Serialize();
    for (size_t size = 0; size < sound.size(); size++)
        EXPECT_ANY_THROW(FurnitureInfo::Deserialize(std::span(sound).first(size))) << size;

    // The fixed seed makes a failing round repeatable by its number.
    std::mt19937 random(1);
    for (int round = 0; round < 5000; round++) {
        std::vector<uint8_t> bytes = sound;
        // Odd rounds spoil two bytes anywhere in the record. Even rounds spoil 64 within the tail
        // that holds the eight blocks, where damage more often leaves a record that can still be
        // read.
        const size_t first = round % 2 ? 0 : sound.size() - 8 * sizeof(BlockData);
        for (int i = 0; i < (first ? 64 : 2); i++) bytes[first + random() % (bytes.size() - first)] = uint8_t(random());
        try {
            piece = FurnitureInfo::Deserialize(bytes);
        } catch (const std::exception&) {
            // A refusal is a good outcome; a record that is accepted must yield a mesh.
            continue;
        }
        Engine::Ref<Engine::Mesh> mesh;
        FurnitureManager::Materials materials;
        FurnitureManager::GetFurnitureMesh(piece, mesh, materials);
        ASSERT_TRUE(mesh) << round;
    }
}

TEST_F(FurnitureFiles, DamageCostsOnlyItsPiece) {
    FurnitureManager manager = Load();
    for (const char* name : {"a", "b", "c"}) Create(manager, name);
    // The pieces a, b and c have the ids 0, 1 and 2. Losing its record costs b altogether, while c
    // loses its picture and stays.
    fs::resize_file(PathOf("1.fi"), 20);
    fs::resize_file(PathOf("2.png"), 20);
    manager = Load();
    EXPECT_EQ(NamesIn(manager), "ac");
    EXPECT_TRUE(manager.GetFurnitureSprite(*manager.FurnitureItems()[0]));
    EXPECT_FALSE(manager.GetFurnitureSprite(*manager.FurnitureItems()[1]));
    EXPECT_TRUE(fs::exists(PathOf("1.fi.bak.error")));

    fs::resize_file(PathOf("list.bin"), 2);
    EXPECT_EQ(NamesIn(Load()), "ac");
    // The index was made again from the records, and ends with the surviving ids 0 and 2.
    EXPECT_EQ(SafeFile::Read(PathOf("list.bin")), (std::vector<uint8_t>{2, 0, 2}));
}

TEST_F(FurnitureFiles, AFailedSaveChangesNothing) {
    FurnitureManager manager = Load();
    Create(manager, "a");
    SafeFile::BeforeStep = [](const char*) { throw std::runtime_error("full"); };
    EXPECT_ANY_THROW(Create(manager, "b"));
    SafeFile::BeforeStep = nullptr;
    EXPECT_EQ(NamesIn(manager), "a");
    // The failed piece b took no id with it, so c gets 1.
    EXPECT_EQ(Create(manager, "c"), 1);
}

TEST_F(FurnitureFiles, IdsAreTheLowestFreeOnesAndNeverOutgrowTheIndex) {
    FurnitureManager manager = Load();
    for (int id = 0; id < 255; id++) ASSERT_EQ(Create(manager), id);
    manager.RemoveFurniture(2);
    EXPECT_TRUE(fs::exists(PathOf("2.fi")));
    EXPECT_EQ(Create(manager), 2);
    EXPECT_FALSE(manager.HasFreeId());

    FurnitureInfo removed = Piece();
    // With all 255 ids taken, a piece hidden from the backpack gives up its id first, here 7. With
    // none hidden, the last id, 254, is used again.
    removed.ShowInBackpack = false;
    manager.UpdateFurnitureInfo(Item(1, ItemId::Furniture, 7, true), removed);
    EXPECT_EQ(Create(manager), 7);
    EXPECT_EQ(Create(manager), 254);
    EXPECT_EQ(Load().FurnitureItems().size(), 255u);
}

TEST_F(FurnitureFiles, ALegacyIndexIsConvertedAndItsRecordsStay) {
    fs::create_directories(PathOf());
    // The index names the file 4 although the record in it says 9. The second load below no longer
    // finds list.json, so it shows that the converted index works.
    std::ofstream(PathOf("list.json")) << "[4]";
    std::ofstream(PathOf("4.json")) << R"({"Id": 9, "Name": "Old"})";
    EXPECT_EQ(NamesIn(Load()), "Old");
    EXPECT_FALSE(fs::exists(PathOf("list.json")));
    EXPECT_EQ(NamesIn(Load()), "Old");
}

TEST_F(FurnitureFiles, TheLimitsOfAPiece) {
    // Fills a box with cells, x running fastest, then y, then z, and drops the last ones. For the
    // size 3, 2, 5 the cell 7 lies at x = 7 % 3 - 5 = -4, y = 2 % 2 = 0 and z = 2 / 2 = 1. The
    // shift by 5 brings in negative positions.
    const auto box = [](Vector3i size, size_t less = 0) {
        std::vector<BlockDataPosition> cells;
        for (int i = 0; i < size.x * size.y * size.z; i++)
            cells.push_back({.WorldPos = {i % size.x - 5, i / size.x % size.y, i / size.x / size.y}});
        cells.resize(cells.size() - less);
        return FurnitureManager::IsFurnitureCanBeBuilt(cells);
    };
    EXPECT_EQ(box({3, 2, 5})->BoxSize, 5);
    EXPECT_TRUE(box({16, 1, 1}));
    EXPECT_FALSE(box({17, 1, 1}));
    // Of 400 cells 100 are dropped: 300 blocks are accepted, 301 are not.
    EXPECT_TRUE(box({10, 10, 4}, 100));
    EXPECT_FALSE(box({10, 10, 4}, 99));
}

TEST(FurnitureInfo, TheOffsetKeepsThePieceInItsCube) {
    struct Case {
        int Angle;
        bool Flip;
        Vector2i Low, High;
    };
    // A box of 5 leaves the piece 5 - 3 = 2 cells of play along its length and 5 - 1 = 4 across
    // it. Odd angles swap the two axes, and flipping changes the side on which the play lies.
    // Offsets of -9 and 9 are beyond every range, so they must end at Low and High.
    const Case cases[] = {{0, false, {0, 0}, {2, 4}},  {0, true, {-2, 0}, {0, 4}},   {1, false, {0, -2}, {4, 0}},
                          {1, true, {0, 0}, {4, 2}},   {2, false, {-2, -4}, {0, 0}}, {2, true, {0, -4}, {2, 0}},
                          {3, false, {-4, 0}, {0, 2}}, {3, true, {-4, -2}, {0, 0}}};
    for (const Case& c : cases)
        for (int far : {-9, 9}) {
            FurnitureInfo piece{
                .BoxSize = 5, .Dimensions = {3, 1, 1}, .Offset = {far, far}, .Angle = c.Angle, .Flip = c.Flip};
            piece.FitIntoBox();
            EXPECT_EQ(piece.Offset, far < 0 ? c.Low : c.High) << c.Angle << c.Flip;
        }
}

}  // namespace Vantor::Cubora
