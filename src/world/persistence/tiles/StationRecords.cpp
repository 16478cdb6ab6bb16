#include <stdexcept>

#include "items/Item.h"
#include "network/chat/ForeignText.h"
#include "shared/util/EnumNames.h"
#include "tileentities/Cauldron.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/EnchantmentTable.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "world/persistence/tiles/TileRecord.h"

namespace Vantor::Cubora {

namespace {

class SafeSignSerializer : public TileEntitySerializer<Sign, 1> {
    void Write(ByteWriter& writer, Sign& sign) const override { writer.Text(sign.Text()); }

    void Read(const TileReading& record, const std::shared_ptr<Sign>& sign) const override {
        const std::string text = record.Reader.Text();
        sign->Init(text.size() > LongestTileText ? "" : text);  // a hostile guest's takes minutes to draw
    }
};

class SafeItemFrameSerializer : public TileEntitySerializer<ItemFrame, 2> {
    void Write(ByteWriter& writer, ItemFrame& frame) const override {
        writer.Byte(frame.ItemRotation());
        WriteTileItem(writer, frame.Item().get());
    }

    void Read(const TileReading& record, const std::shared_ptr<ItemFrame>& frame) const override {
        const uint8_t rotation = record.Reader.Byte();
        frame->Init(rotation, record.ReadItem());
    }
};

class SafeMobSpawnerSerializer : public TileEntitySerializer<MobSpawner, 1> {
    void Write(ByteWriter& writer, MobSpawner& spawner) const override {
        writer.Int32(spawner.TicksLeft());
        writer.Int32(static_cast<int32_t>(spawner.EntityId()));
    }

    void Read(const TileReading& record, const std::shared_ptr<MobSpawner>& spawner) const override {
        const int32_t ticksLeft = record.Reader.Int32(), kind = record.Reader.Int32();
        if (NamesOf<EntityId>().Name(kind).empty()) throw std::out_of_range("A spawner of an unknown creature");
        spawner->InitSpawner(static_cast<EntityId>(kind), std::min(ticksLeft, MobSpawner::MaxTicksCountsForPause));
    }
};

class SafeCauldronSerializer : public TileEntitySerializer<Cauldron, 1> {
    void Write(ByteWriter& writer, Cauldron& cauldron) const override {
        const CauldronContent content = cauldron.Content();
        writer.Byte(content.Level);
        writer.Byte(content.CustomColor);
        writer.Int32(content.PotionId);
        writer.Byte(content.PotionLevel);
        writer.Bool(content.IsSplash);
        writer.Bool(content.IsLingering);
    }

    void Read(const TileReading& record, const std::shared_ptr<Cauldron>& cauldron) const override {
        ByteReader& reader = record.Reader;
        const CauldronContent content{.Level = reader.Byte(),
                                      .CustomColor = reader.Byte(),
                                      .PotionId = reader.Int32(),
                                      .PotionLevel = reader.Byte(),
                                      .IsSplash = reader.Bool(),
                                      .IsLingering = reader.Bool()};
        if (!content.IsPossible()) throw std::out_of_range("A cauldron can't hold that");
        // It may write its cell.
        ContentsLock::Afterwards([=] { cauldron->SetContent(content.IsEmpty() ? CauldronContent{} : content); });
    }
};

class SafeEnchantmentTableSerializer : public TileEntitySerializer<EnchantmentTable, 1> {
    void Write(ByteWriter& writer, EnchantmentTable& table) const override { writer.Text(table.TileName()); }

    void Read(const TileReading& record, const std::shared_ptr<EnchantmentTable>& table) const override {
        table->SetTileName(record.Reader.Text());
    }
};

}  // namespace

std::span<const TileRecordRow> StationRecords() {
    static const SafeSignSerializer sign;
    static const SafeItemFrameSerializer frame;
    static const SafeMobSpawnerSerializer spawner;
    static const SafeCauldronSerializer cauldron;
    static const SafeEnchantmentTableSerializer table;
    static const TileRecordRow rows[] = {
        {ItemId::Monster_Spawner, &spawner}, {ItemId::Standing_Sign, &sign}, {ItemId::Wall_Sign, &sign},
        {ItemId::Enchantment_Table, &table}, {ItemId::Cauldron, &cauldron},  {ItemId::Item_Frame, &frame},
    };
    return rows;
}

}  // namespace Vantor::Cubora
