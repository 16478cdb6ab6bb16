/*
 * Turns tile entities into records and back: a header with id, place and x_count, then a tail that
 * depends on the kind. The meaning of x_count varies: a number of stacks, a mask of filled slots,
 * the length of a text or a mere flag, and for kinds with a name its top bit announces one.
 * Deserialize_U gets the parsed header, finds the live entity and lets its type pick the ReadTail.
 * Each ReadTail must take the fields in the order in which the matching Serialize_U wrote them.
 */
#include "world/persistence/legacy/LegacyTileRecords.h"

#include "frame/services/IServiceLocator.h"
#include "network/minigames/DataMapper.h"
#include "shared/util/EnumNames.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/KindManagers.h"
#include "world/persistence/legacy/ItemSerializer.h"

namespace Vantor::Cubora {

namespace LegacyTileRecords {

namespace {

// In a header's x_count, beside a count or the bits of the slots that follow.
constexpr uint32_t HasNameBlock = 1u << 31;
constexpr int NameBlockVersion = 1, CauldronExtensionVersion = 1;

using FourSlots = std::array<std::shared_ptr<Item>, 4>;

void WriteHeader(ByteWriter& writer, ItemId id, const ITileEntity& entity, uint32_t count = 0) {
    writer.Int16(id).Position(entity.WorldPos()).Int32(count);
}

// The name block comes right behind the header, before ticks and stacks. A chest with three stacks
// gets an x_count of 0x80000003.
void WriteNamedHeader(ByteWriter& writer, ItemId id, const ITileEntity& entity, uint32_t count = 0) {
    WriteHeader(writer, id, entity, count | HasNameBlock);
    ItemSerializer::SerializeString(writer.Int16(NameBlockVersion), entity.TileName());
}

// Returns the rest of x_count.
uint32_t ReadName(const TileCfg& header, ByteReader& tail, ITileEntity& entity) {
    // Unsigned, so that the top bit is a flag and no sign: 0x80000003 has the flag and leaves 3.
    const auto count = static_cast<uint32_t>(header.x_count);
    // Without the flag there is no name block, so nothing is read and the entity keeps its name.
    if (count & HasNameBlock) {
        tail.Int16();  // the version
        entity.SetTileName(ItemSerializer::DeserializeString(tail));
    }
    return count & ~HasNameBlock;
}

// Bit i stands for slot i: stacks in slots 0 and 2 give 1 | 4 = 5.
uint32_t MaskOf(const FourSlots& slots) {
    uint32_t mask = 0;
    for (size_t i = 0; i < slots.size(); i++) mask |= slots[i] ? 1u << i : 0;
    return mask;
}

// An empty slot leaves no bytes, so only the mask tells ReadSlots where a stack belongs.
void WriteItems(ByteWriter& writer, std::span<const std::shared_ptr<Item>> items) {
    for (const auto& item : items)
        if (item) ItemSerializer::Serialize_U(writer, *item);
}

// What the kind of a stack can do is the catalogue's word, not the record's. Null for an empty slot.
std::shared_ptr<Item> ReadStack(ByteReader& tail) {
    // The pointer from get() stays valid because the temporary shared_ptr lives until the whole
    // expression ends.
    auto stack = DataMapper::Convert(DataMapper::Convert(ItemSerializer::Deserialize(tail).get()));
    // Where the maximum is 64, a recorded 100 becomes 64.
    if (stack) stack->SetStackCount(std::min(stack->StackCount(), stack->MaxStackCount));
    return stack;
}

// An entry that yields no stack isn't kept, so the result can be shorter than count. No memory is
// reserved by count, which comes straight from the record.
std::vector<std::shared_ptr<Item>> ReadStacks(ByteReader& tail, uint32_t count) {
    std::vector<std::shared_ptr<Item>> stacks;
    for (uint32_t i = 0; i < count; i++)
        if (auto stack = ReadStack(tail)) stacks.push_back(std::move(stack));
    return stacks;
}

// Goes from the lowest bit up, as WriteItems goes through the slots. Mask 5 reads two stacks, for
// slots 0 and 2; bits above the fourth are ignored.
FourSlots ReadSlots(ByteReader& tail, uint32_t mask) {
    FourSlots slots;
    for (size_t i = 0; i < slots.size(); i++)
        if (mask >> i & 1) slots[i] = ReadStack(tail);
    return slots;
}

// Goes by the object's real type. Void is left for other containers, and Deserialize_U reads no
// tail for that id.
ItemId BlockOfContainer(const ItemContainer& container) {
    if (dynamic_cast<const Chest*>(&container)) return ItemId::Chest;
    if (dynamic_cast<const Dispenser*>(&container)) return ItemId::Dispenser;
    if (dynamic_cast<const Hopper*>(&container)) return ItemId::Hopper;
    return dynamic_cast<const Dropper*>(&container) ? ItemId::Dropper : ItemId::Void;
}

void ReadTail(const TileCfg& header, ByteReader& tail, Furnace& furnace) {
    const uint32_t mask = ReadName(header, tail, furnace);
    const int burningTick = tail.Int32(), cookingTick = tail.Int32();
    const int64_t totalTime = tail.Int64();
    const auto [ingredient, fuel, product, additionalFuel] = ReadSlots(tail, mask);
    // Init takes the additional fuel before the product, while the record holds them the other way
    // round.
    furnace.Init({ingredient, fuel, additionalFuel, product, burningTick, cookingTick, totalTime});
}

void ReadTail(const TileCfg& header, ByteReader& tail, BrewingStand& stand) {
    const uint32_t mask = ReadName(header, tail, stand);
    const int brewingTick = tail.Int32();
    // Passes the zero that Serialize_U writes between the tick and the total time.
    tail.Skip(4);
    const int64_t totalTime = tail.Int64();
    const auto [ingredient, left, middle, right] = ReadSlots(tail, mask);
    stand.Init({ingredient, left, middle, right, brewingTick, totalTime});
}

// The first 12 bytes are fixed: level, colour, 2 skipped, 4 of potion id, splash, 3 skipped. The
// header isn't needed, as a cauldron has neither a name block nor a count.
void ReadTail(const TileCfg&, ByteReader& tail, Cauldron& cauldron) {
    CauldronContent content{.Level = tail.Byte(), .CustomColor = tail.Byte()};
    tail.Skip(2);
    content.PotionId = tail.Int32LowFirst();
    content.IsSplash = tail.Byte() != 0;
    tail.Skip(3);
    // A record without the extension ends here, and PotionLevel and IsLingering keep their
    // defaults. The length test must come first, since Int32 would throw on too few bytes.
    if (tail.Remaining() >= 4 && tail.Int32() == CauldronExtensionVersion) {
        content.PotionLevel = tail.Byte();
        content.IsLingering = tail.Byte() == 1;
    }
    // Checked before SetContent, so a refused record leaves the cauldron as it was.
    if (!content.IsPossible()) throw std::out_of_range("A cauldron can't hold that");
    // An empty cauldron gets the default content, so no leftover colour or potion id stays with
    // it.
    cauldron.SetContent(content.IsEmpty() ? CauldronContent{} : content);
}

void ReadTail(const TileCfg&, ByteReader& tail, MobSpawner& spawner) {
    const int32_t ticksLeft = tail.Int32(), kind = tail.Int32();
    // The cast below would accept a number that no creature has, so the number must have a name
    // first.
    if (NamesOf<EntityId>().Name(kind).empty()) throw std::out_of_range("A spawner of an unknown creature");
    spawner.InitSpawner(static_cast<EntityId>(kind), std::min(ticksLeft, MobSpawner::MaxTicksCountsForPause));
}

void ReadTail(const TileCfg& header, ByteReader& tail, EnchantmentTable& table) {
    ReadName(header, tail, table);
}

// ReadName is an argument of ReadStacks and so finishes first; the tail then stands at the first
// stack.
void ReadTail(const TileCfg& header, ByteReader& tail, ItemContainer& container) {
    container.RestoreItems(ReadStacks(tail, ReadName(header, tail, container)));
}

// Here x_count is the length of the text in bytes, without a name flag.
void ReadTail(const TileCfg& header, ByteReader& tail, Sign& sign) {
    tail.Skip(4);
    sign.Init(tail.TextBytes(header.x_count));
}

void ReadTail(const TileCfg& header, ByteReader& tail, ItemFrame& frame) {
    tail.Skip(4);
    const uint8_t rotation = tail.Byte();
    frame.Init(rotation, header.x_count != 0 ? ReadStack(tail) : nullptr);
}

}  // namespace

void Serialize_U(ByteWriter& writer, const ItemContainer& container) {
    WriteNamedHeader(writer, BlockOfContainer(container), container, uint32_t(container.GetItems().size()));
    WriteItems(writer, container.GetItems());
}

void Serialize_U(ByteWriter& writer, const Furnace& furnace) {
    // This order sets both the mask bits and the sequence of stacks, and must match the names that
    // ReadTail unpacks.
    const FourSlots slots{furnace.Ingredient(), furnace.Fuel(), furnace.Product(), furnace.AdditionalFuel()};
    WriteNamedHeader(writer, ItemId::Furnace, furnace, MaskOf(slots));
    writer.Int32(furnace.BurningTick()).Int32(furnace.CookingTick()).Int64(furnace.TotalTime());
    WriteItems(writer, slots);
}

void Serialize_U(ByteWriter& writer, const BrewingStand& stand) {
    const FourSlots slots{stand.Ingredient(), stand.LeftBottle(), stand.MiddleBottle(), stand.RightBottle()};
    WriteNamedHeader(writer, ItemId::Brewing_stand, stand, MaskOf(slots));
    writer.Int32(stand.BrewingTick()).Int32(0).Int64(stand.TotalTime());
    WriteItems(writer, slots);
}

void Serialize_U(ByteWriter& writer, const EnchantmentTable& table) {
    WriteNamedHeader(writer, ItemId::Enchantment_Table, table);
}

void Serialize_U(ByteWriter& writer, const Cauldron& cauldron) {
    const CauldronContent content = cauldron.Content();
    WriteHeader(writer, ItemId::Cauldron, cauldron);
    writer.Byte(content.Level).Byte(content.CustomColor).Int16(0).Int32LowFirst(content.PotionId);
    writer.Bool(content.IsSplash).Byte(0).Int16(0);
    writer.Int32(CauldronExtensionVersion).Byte(content.PotionLevel).Bool(content.IsLingering);
}

void Serialize_U(ByteWriter& writer, const MobSpawner& spawner) {
    WriteHeader(writer, ItemId::Monster_Spawner, spawner);
    writer.Int32(spawner.TicksLeft()).Int32(spawner.EntityId());
}

// Doors, torches and beds are a header alone, with an x_count of 0.
void Serialize_U(ByteWriter& writer, const Door& door) {
    WriteHeader(writer, door.ItemId(), door);
}

void Serialize_U(ByteWriter& writer, const Torch& torch) {
    WriteHeader(writer, torch.Block.ItemId(), torch);
}

void Serialize_U(ByteWriter& writer, const Bed& bed) {
    WriteHeader(writer, ItemId::Bed, bed);
}

void Serialize_U(ByteWriter& writer, const Sign& sign) {
    const std::string text = sign.Text();
    WriteHeader(writer, sign.Id(), sign, uint32_t(text.size()));
    writer.Int32(0).TextBytes(text);
}

void Serialize_U(ByteWriter& writer, const ItemFrame& frame) {
    const std::shared_ptr<Item> item = frame.Item();
    // Here x_count goes out low byte first, unlike in WriteHeader. ReadTail just asks whether it
    // is 0, so the byte order makes no difference to it.
    writer.Int16(ItemId::Item_Frame).Position(frame.WorldPos()).Int32LowFirst(item ? 1 : 0);
    writer.Int32(0).Byte(frame.ItemRotation());
    if (item) ItemSerializer::Serialize_U(writer, *item);
}

// A load has no tile entity of its own, so a default one supplies the place and name for the
// header.
void Serialize_U(ByteWriter& writer, ItemId container, const Backpack* load) {
    WriteNamedHeader(writer, container, BaseTileEntity(), load ? uint32_t(load->GetItems().size()) : 0);
    if (load) WriteItems(writer, load->GetItems());
}

// The entity is looked up by pos, not by the position in the header.
void Deserialize_U(const TileCfg& header, ByteReader& tail, Vector3iD pos, IServiceLocator& container) {
    ITileEntityManager& tiles = *container.TileEntityManager();
    // Generic, so that each call keeps the entity's own type and the fitting ReadTail is chosen at
    // compile time.
    const auto readInto = [&](const auto& entity) {
        if (entity) ReadTail(header, tail, *entity);
    };
    switch (header.id) {
        case ItemId::Chest: return readInto(tiles.GetChest(pos));
        case ItemId::Dispenser: return readInto(tiles.GetDispenser(pos));
        case ItemId::Dropper: return readInto(tiles.GetDropper(pos));
        case ItemId::Hopper: return readInto(tiles.GetHopper(pos));
        case ItemId::Furnace:
        case ItemId::Burning_Furnace: return readInto(tiles.GetFurnace(pos));
        case ItemId::Brewing_stand: return readInto(tiles.GetBrewingStand(pos));
        case ItemId::Enchantment_Table: return readInto(tiles.GetEnchantmentTable(pos));
        case ItemId::Cauldron: return readInto(tiles.GetCauldron(pos));
        case ItemId::Monster_Spawner: return readInto(tiles.GetMobSpawner(pos));
        case ItemId::Standing_Sign:
        case ItemId::Wall_Sign: return readInto(tiles.GetSign(pos, ItemId::Wall_Sign));
        case ItemId::Item_Frame: return readInto(tiles.GetItemFrame(pos));
        default: return;
    }
}

void Deserialize_U(const TileCfg& header, ByteReader& tail, Backpack& load) {
    // Takes the name that the record may carry. It must be read to reach the stacks, and goes away
    // with this object.
    BaseTileEntity unnamed;
    load.Restore(ReadStacks(tail, ReadName(header, tail, unnamed)));
}

}  // namespace LegacyTileRecords

}  // namespace Vantor::Cubora
