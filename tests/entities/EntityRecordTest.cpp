/*
 * Writes entity and backpack records to bytes and reads them back whole, cut short and with bytes
 * overwritten. AgeSerializer adds one field to the base serializer's record; Write and Read wrap
 * it, so the entity tests go from EntityData to bytes and back. Where data is cut or damaged,
 * std::out_of_range is the one exception that the tests accept.
 */
#include <gtest/gtest.h>

#include "entities/LeadData.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "support/PlayTest.h"
#include "world/persistence/BackpackSerializerExtensions.h"
#include "world/persistence/BaseSafeEntitySerializer.h"

namespace Vantor::Cubora {
namespace {

class AgeSerializer : public BaseSafeEntitySerializer {
    uint8_t GetVersion() const override { return 3; }
    void SerializeSpecificData(ByteWriter& writer, const EntityData& data) const override {
        writer.Int16(data.AgeLove);
    }
    void DeserializeSpecificData(ByteReader& reader, uint8_t version, EntityData& data,
                                 IServiceLocator&) const override {
        // A record of another version leaves AgeLove as it was and its bytes unread.
        if (version == 3) data.AgeLove = reader.Int16();
    }
};

class EntityRecord : public PlayTest {
protected:
    // Values that a narrow or unsigned field would spoil: -70000 doesn't fit 16 bits, -24000 needs
    // a sign. The Guid is new on each call, so a test must keep one sheep for comparing.
    static EntityData Sheep() {
        return {
            .Id = EntityId::Sheep,
            .Pos = {-70000, 64, 3},
            .Rotation = 91.5f,
            .dimension = DimensionType::Nether,
            .SpawnType = TerrainSpawnType::Cave,
            .Guid = Guid::NewGuid(),
            .TemplateVariant = 2,
            .PotionData = std::vector<PotionData>{{PotionType::Hunger, 9, 5, 600}, {PotionType::Leaping, 2, 70, 1800}},
            .AgeLove = -24000};
    }
    static std::vector<uint8_t> Write(const EntityData& data) {
        ByteWriter writer;
        AgeSerializer().Serialize(writer, data);
        return writer.Take();
    }
    static EntityData Read(std::span<const uint8_t> bytes) {
        ByteReader reader(bytes);
        std::vector<EntityData> entities;
        AgeSerializer().Deserialize(reader, entities, Locator());
        // at() throws std::out_of_range when no entity was read, so callers see the same exception
        // as for bytes that run out.
        return entities.at(0);
    }
};

TEST_F(EntityRecord, ComesBackAsItWasWithTheTimeOfWriting) {
    EntityData sheep = Sheep();
    // 98 bytes from the base serializer and the 2 of the Int16 age.
    EXPECT_EQ(Write(sheep).size(), 98u + 2);
    const EntityData read = Read(Write(sheep));
    EXPECT_GT(read.Timestamp, 0);
    // Writing stamps the time, which Sheep() doesn't set; it is copied over so that the buffers
    // can be compared whole.
    sheep.Timestamp = read.Timestamp;
    EXPECT_EQ(read.ToBuf(), sheep.ToBuf());
    EXPECT_EQ(EntityData::FromBuf(read.ToBuf()).ToBuf(), sheep.ToBuf());
    EXPECT_EQ(read.dimension, DimensionType::Nether);
    EXPECT_FALSE(read.LeadKnot);

    sheep.PotionData.reset();
    sheep.LeadKnot = std::make_shared<LeadData>(LeadData{.FencePos = {1, 2, -3}});
    const EntityData tied = Read(Write(sheep));
    EXPECT_FALSE(tied.PotionData);
    EXPECT_EQ(tied.LeadKnot->player, nullptr);
    EXPECT_EQ(tied.LeadKnot->FencePos, Engine::Vector3(1, 2, -3));

    sheep.LeadKnot->player = Locator().LocalPlayer();
    EXPECT_EQ(Read(Write(sheep)).LeadKnot->player, Locator().LocalPlayer().Get()) << "also one without an id";
}

TEST_F(EntityRecord, DamagedBytesAreRefusedOrHarmless) {
    EntityData sheep = Sheep();
    sheep.LeadKnot = std::make_shared<LeadData>();
    const std::vector<uint8_t> whole = Write(sheep);
    for (size_t size = 0; size < whole.size(); size++)
        EXPECT_THROW(Read(std::span(whole).first(size)), std::out_of_range) << size;

    for (size_t at = 0; at < whole.size(); at++) {
        for (uint8_t value : {0x7F, 0xFF}) {
            std::vector<uint8_t> bytes = whole;
            // Overwrites two neighbouring bytes, or just one at the very end. A 32-bit float with
            // 0xFFFF on top is NaN, which Rotation mustn't become.
            std::fill(bytes.begin() + ptrdiff_t(at), bytes.begin() + ptrdiff_t(std::min(at + 2, bytes.size())), value);
            try {
                EXPECT_TRUE(std::isfinite(Read(bytes).Rotation));
            } catch (const std::out_of_range&) {
            }
        }
    }
}

TEST_F(EntityRecord, ABackpackKeepsItsSlots) {
    Backpack load, read;
    load.AddItem(ItemSet::GetItemClone(ItemId::Stone, 1, 40), {.backpackId = 7});
    ByteWriter writer;
    BackpackSerializerExtensions::Serialize(writer, &load);

    // One byte short. The failed read goes into the same backpack as the full one below, which
    // must still end with one item.
    ByteReader cut(std::span(writer.Written()).first(size_t(writer.Size() - 1)));
    EXPECT_THROW(BackpackSerializerExtensions::Deserialize(cut, read), std::out_of_range);
    ByteReader reader(writer.Written());
    BackpackSerializerExtensions::Deserialize(reader, read);
    ASSERT_EQ(read.GetItems().size(), 1u);
    EXPECT_EQ(Engine::Need(read.GetItemInSlot(7).get()).StackCount(), 40);
}

}  // namespace
}  // namespace Vantor::Cubora
