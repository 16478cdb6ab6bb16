/*
 * Builds a door and a bed, places five other kinds of station with distinctive contents, and
 * checks that all of it survives saving and loading. SetUp fills the cells, FieldsAt turns the
 * entity at a cell into the bytes of its record, and the tests compare or damage those bytes. The
 * first test pins exact bytes, then reloads through a restart and through a walk; the second feeds
 * broken records to the serializers.
 */
#include "StationTest.h"
#include "engine/ui/Text.h"
#include "items/ItemGO.h"
#include "tileentities/BedManager.h"
#include "tileentities/Cauldron.h"
#include "tileentities/DoorManager.h"
#include "tileentities/EnchantmentTable.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "tileentities/SignGO.h"
#include "world/persistence/tiles/TileRecord.h"

namespace Vantor::Cubora {

namespace {

class StationRecordsTest : public StationTest {
protected:
    static constexpr CauldronContent Splash{
        .Level = 2, .CustomColor = 0x33, .PotionId = 14, .PotionLevel = 1, .IsSplash = true};

    StationRecordsTest() : StationTest(GameType::Creative) {}

    // The block must have a row in StationRecords(), since the search result is dereferenced
    // directly.
    static const ITileEntitySerializer& SerializerOf(ItemId block) {
        return *std::ranges::find(StationRecords(), block, &TileRecordRow::Block)->Serializer;
    }
    static std::shared_ptr<ITileEntity> EntityAt(Vector3i place) {
        return Tiles().GetTileEntity(World().GetBlockDataPosition(place, false));
    }
    static std::vector<uint8_t> FieldsAt(Vector3i place) {
        ByteWriter writer;
        SerializerOf(Cell(place).ItemId()).Serialize(writer, *EntityAt(place));
        return writer.Take();
    }

    void SetUp() override {
        StationTest::SetUp();
        StandAt(At());
        Build(ItemId::Iron_Door, At(2, 0, 2));
        Build(ItemId::Bed, At(-2, 0, 2));
        const ItemId blocks[] = {ItemId::Wall_Sign, ItemId::Item_Frame, ItemId::Monster_Spawner, ItemId::Cauldron,
                                 ItemId::Enchantment_Table};
        for (int i = 0; i < Kinds; i++) {
            Put(At(20 + i, 0, 6), BlockData(ItemId::Stone));
            Put(Nth(i), BlockData({.ItemId = blocks[i], .Face = Direction::South, .Overlay = Direction::North}));
            // The entities must be registered before the calls below, which dereference what they
            // look up.
            Tiles().RegisterTileEntity(blocks[i], Nth(i), {}, "");
        }
        Tiles().GetSign(Nth(0), ItemId::Wall_Sign)->Init("Süd");
        const auto sword = ItemSet::GetItemClone(ItemId::Iron_Sword, 0, 1);
        sword->ItemName = "Sting";
        Tiles().GetItemFrame(Nth(1))->SetItem(sword.get());
        Tiles().GetItemFrame(Nth(1))->SetItemRotation(3, true);
        Tiles().GetMobSpawner(Nth(2))->InitSpawner(EntityId::Cow, 321);
        Tiles().GetCauldron(Nth(3))->SetContent(Splash);
        Tiles().GetEnchantmentTable(Nth(4))->SetTileName("Lectern");
    }

    // Equals the length of the list in SetUp, whose order gives the index: 0 sign, 1 frame, 2
    // spawner, 3 cauldron, 4 table.
    static constexpr int Kinds = 5;
    static Vector3i Nth(int i) { return At(20 + i, 0, 5); }
};

}  // namespace

TEST_F(StationRecordsTest, ComeBackAfterARestartAndAfterAWalk) {
    // The text follows its length in bytes, not letters: ü takes two in UTF-8, so the three
    // letters of Süd count as 4.
    EXPECT_THAT(FieldsAt(Nth(0)), testing::ElementsAre(0, 0, 0, 4, 'S', 0xC3, 0xBC, 'd'));
    // The ticks come first, high byte first: 1 * 256 + 65 = 321.
    EXPECT_THAT(FieldsAt(Nth(2)), testing::ElementsAre(0, 0, 1, 65, 0, 0, 0, 4));
    EXPECT_THAT(FieldsAt(Nth(3)), testing::ElementsAre(2, 0x33, 0, 0, 0, 14, 1, 1, 0));
    std::vector<std::vector<uint8_t>> before;
    for (int i = 0; i < Kinds; i++) before.push_back(FieldsAt(Nth(i)));
    // Equal bytes after more ticks also mean that the spawner stayed at 321 with the player this
    // far away. The counts of one catch a station that was loaded twice or not at all.
    const auto expectAllBack = [&] {
        Ticks(5);
        for (int i = 0; i < Kinds; i++) EXPECT_EQ(FieldsAt(Nth(i)), before[i]) << i;
        EXPECT_EQ(Tiles().GetItemFrame(Nth(1))->Level(), 4);
        EXPECT_THAT(Engine::Scenes::FindAll<SignGO>(), testing::SizeIs(1));
        EXPECT_THAT(Engine::Scenes::FindAll<ItemGO>(), testing::SizeIs(1));
        EXPECT_THAT(Tiles().DoorManager()->All(), testing::SizeIs(1));
        EXPECT_THAT(Tiles().BedManager()->All(), testing::SizeIs(1));
    };
    PlayAgain();
    expectAllBack();

    const Vector3i place = Nth(0);
    Place(Utils::ToV3(At(-400, 3)), 0);
    // Only once the chunk is gone does the way back have to load it again.
    Until([=] { return !World().GetChunk(place); });
    Ticks(5);
    EXPECT_THAT(Engine::Scenes::FindAll<SignGO>(), testing::IsEmpty());
    Place(Utils::ToV3(At(0, 3)), 0);
    Until([=] { return MissingChunks() == 0 && IsStable(World().GetChunk(place)); });
    expectAllBack();

    Place(Utils::ToV3(At(20, 3)), 0);
    Ticks(10);
    EXPECT_LT(Tiles().GetMobSpawner(Nth(2))->TicksLeft(), 321) << "a spawner that was loaded late works";
}

TEST_F(StationRecordsTest, BearDamagedBytes) {
    ExpectErrors(2);  // each byte of the framed item's id names an unknown item
    for (int i = 0; i < Kinds; i++) {
        const ItemId block = Cell(Nth(i)).ItemId();
        const std::vector<uint8_t> sound = FieldsAt(Nth(i));
        for (size_t at = 0; at < sound.size(); at++) {
            std::vector<uint8_t> bytes = sound;
            // XOR with a nonzero mask is certain to change the byte; the cauldron's level 2, for
            // instance, becomes 167.
            bytes[at] ^= 0xA5;
            const auto read = [&](size_t size) {
                ByteReader reader({bytes.data(), size});
                const ITileEntitySerializer& serializer = SerializerOf(block);
                serializer.Deserialize({reader, serializer.Version(), *World().GetChunk(Nth(i)), Locator()},
                                       EntityAt(Nth(i)));
            };
            // The bytes before the cut are untouched, so the missing rest alone has to make the
            // read throw, even for empty input.
            EXPECT_THROW(read(at), std::exception) << ToString(block) << " cut at " << at;
            // A damaged record of full length may throw or be accepted; what counts is that the
            // game still ticks with whatever was read.
            try {
                read(bytes.size());
            } catch (const std::exception&) {
            }
            Ticks(1);
            EXPECT_LE(Tiles().GetCauldron(Nth(3))->Level(), 3);
        }
    }
}

}  // namespace Vantor::Cubora
