#include <fmt/format.h>

#include "frame/DebugVantor.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Campfire.h"
#include "tileentities/Furnace.h"
#include "tileentities/ItemContainer.h"
#include "tileentities/TileKinds.h"
#include "world/persistence/BackpackSerializerExtensions.h"
#include "world/persistence/tiles/TileRecord.h"

namespace Vantor::Cubora {

namespace {

// Of every ItemContainer.
class SafeBackpackSerializer : public TileEntitySerializer<ItemContainer, 1> {
    void Write(ByteWriter& writer, ItemContainer& container) const override {
        writer.Text(container.TileName());
        BackpackSerializerExtensions::Serialize(writer, &container);
    }

    void Read(const TileReading& record, const std::shared_ptr<ItemContainer>& container) const override {
        container->SetTileName(record.Reader.Text());
        Backpack stored;
        BackpackSerializerExtensions::Deserialize(record.Reader, stored);
        container->RestoreItems(stored.GetItems());
    }
};

class SafeFurnaceSerializer : public TileEntitySerializer<Furnace, 2> {
    void Write(ByteWriter& writer, Furnace& furnace) const override {
        writer.Text(furnace.TileName());
        writer.Int32(furnace.BurningTick()).Int32(furnace.CookingTick()).Int64(furnace.TotalTime());
        for (const auto& item : {furnace.Ingredient(), furnace.Fuel(), furnace.Product(), furnace.AdditionalFuel()})
            WriteTileItem(writer, item.get());
    }

    void Read(const TileReading& record, const std::shared_ptr<Furnace>& furnace) const override {
        furnace->SetTileName(record.Reader.Text());
        Furnace::State saved{.BurningTick = record.Reader.Int32(),
                             .CookingTick = record.Reader.Int32(),
                             .TotalTime = record.Reader.Int64()};
        for (auto* item : {&saved.Ingredient, &saved.Fuel, &saved.Product, &saved.AdditionalFuel})
            *item = record.ReadItem();
        furnace->Init(std::move(saved));
    }
};

class SafeBrewingStandSerializer : public TileEntitySerializer<BrewingStand, 2> {
    void Write(ByteWriter& writer, BrewingStand& stand) const override {
        writer.Text(stand.TileName()).Int32(stand.BrewingTick()).Int64(stand.TotalTime());
        for (const auto& item : {stand.Ingredient(), stand.LeftBottle(), stand.MiddleBottle(), stand.RightBottle()})
            WriteTileItem(writer, item.get());
    }

    void Read(const TileReading& record, const std::shared_ptr<BrewingStand>& stand) const override {
        stand->SetTileName(record.Reader.Text());
        BrewingStand::State saved{.BrewingTick = record.Reader.Int32(), .TotalTime = record.Reader.Int64()};
        for (auto* item : {&saved.Ingredient, &saved.LeftBottle, &saved.MiddleBottle, &saved.RightBottle})
            *item = record.ReadItem();
        stand->Init(std::move(saved));
    }
};

class SafeCampfireSerializer : public TileEntitySerializer<Campfire, 1> {
    void Write(ByteWriter& writer, Campfire& campfire) const override {
        writer.Bool(campfire.Lit()).Byte(campfire.CookingItems().size());
        for (const Campfire::Slot& slot : campfire.CookingItems()) writer.Int16(slot.Item).Int64(slot.FinishTick);
    }

    void Read(const TileReading& record, const std::shared_ptr<Campfire>& campfire) const override {
        const bool lit = record.Reader.Bool();
        std::vector<Campfire::Slot> stored(record.Reader.Byte());
        for (Campfire::Slot& slot : stored) slot = {record.Reader.Int16<ItemId>(), record.Reader.Int64()};
        Campfire::Slots slots;
        if (stored.size() == slots.size())
            std::ranges::copy(stored, slots.begin());
        else
            DebugVantor::LogError(fmt::format("There has to be {0} cooking items", slots.size()));
        campfire->Init(lit, slots);
    }
};

}  // namespace

std::span<const TileRecordRow> ContainerRecords() {
    static const SafeBackpackSerializer backpack;
    static const SafeFurnaceSerializer furnace;
    static const SafeBrewingStandSerializer brewingStand;
    static const SafeCampfireSerializer campfire;
    static const auto rows = [] {
        std::vector<TileRecordRow> all{
            {ItemId::Furnace, &furnace},
            {ItemId::Burning_Furnace, &furnace},
            {ItemId::Brewing_stand, &brewingStand},
            {ItemId::Campfire, &campfire},
        };
        for (const TileKind& kind : TileKinds())
            for (ItemId block : kind.Blocks)
                if (kind.IsContainer) all.push_back({block, &backpack});
        return all;
    }();
    return rows;
}

}  // namespace Vantor::Cubora
