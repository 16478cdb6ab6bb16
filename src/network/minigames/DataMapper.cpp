/*
 * Copies field by field between live cells, stacks and hit results and the flat records that stand
 * for them. A stack is rebuilt by cloning its kind from ItemSet and then writing the recorded
 * values over the clone; a kind that can't be cloned ends as null. The functions hold no state of
 * their own, so calls don't depend on each other.
 */
#include "network/minigames/DataMapper.h"

#include "frame/tasks/TaskErrors.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/messages/MinigameRecords.h"
#include "world/persistence/LostRecords.h"
#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

NetBlockData DataMapper::Convert(const BlockData& cell, int64_t tick) {
    // InnerItemId is what lets a planned block keep its id here; ConvertToMinigameBlock reads
    // ItemId instead.
    return {.ItemId = cell.InnerItemId(),
            .DecorId = cell.DecorId(),
            .Height = cell.DecodeHeight(),
            .Width = cell.DecodeWidth(),
            .FaceDirection = cell.FaceDirection(),
            .OverlayDirection = cell.OverlayDirection(),
            .AdditionalData = cell.AdditionalData(),
            .Timestamp = tick,
            .StateData = cell.StateData()};
}

// The Timestamp isn't read, so a cell that goes out and comes back no longer knows its tick.
BlockData DataMapper::Convert(const NetBlockData& data) {
    BlockData cell({.ItemId = data.ItemId,
                    .DecorId = data.DecorId,
                    .Height = data.Height,
                    .Width = data.Width,
                    .Face = data.FaceDirection,
                    .Overlay = data.OverlayDirection,
                    .AdditionalData = data.AdditionalData});
    // StateData isn't among the values given to the constructor, so it has to follow separately or
    // the recorded state would be lost.
    cell.SetStateData(data.StateData);
    return cell;
}

NetAABBRaycastResult DataMapper::Convert(const AABBRaycastResult& hit) {
    return {.Normal = Convert(hit.Normal), .Point = Convert(hit.Point), .Distance = hit.Distance};
}

AABBRaycastResult DataMapper::Convert(const NetAABBRaycastResult& hit) {
    return {
        .SurroundingBlock = {}, .Normal = Convert(hit.Normal), .Point = Convert(hit.Point), .Distance = hit.Distance};
}

ItemData DataMapper::Convert(const Item* item) {
    if (!item) return ItemData::Undefined;
    const ItemProperties& properties = item->ItemProperties;
    return {.ItemId = item->ItemId,
            .DecorId = item->DecorId,
            .BackpackId = item->BackpackId,
            .StackCount = item->StackCount(),
            .Durability = properties.Durability(),
            .IsBlock = item->IsBlock,
            .Experience = item->ExperienceCount,
            .WorkPenalty = properties.Enchantment.WorkPenalty,
            .Enchantments = properties.Enchantment.Enchantments,
            .ItemName = item->ItemName,
            .PotionLvl = properties.Potion.Lvl,
            .MetaData = item->MetaData};
}

std::shared_ptr<Item> DataMapper::Convert(const ItemData& data) {
    // Void is empty in any case, air only without IsBlock: air with IsBlock set goes on to the
    // catalogue.
    if (data.ItemId == ItemId::Void || (data.ItemId == ItemId::Air && !data.IsBlock)) return nullptr;
    std::shared_ptr<Item> item;
    // A variant that the kind hasn't costs this stack alone.
    LogErrorsOf([&] { item = ItemSet::GetItemClone(data.ItemId, data.DecorId, -1, data.PotionLvl); });
    if (!item) {
        // Counts only stacks whose kind couldn't be cloned; empty slots have already left above.
        LostRecords::Note();
        return nullptr;
    }
    item->BackpackId = data.BackpackId;
    // The clone was requested with a count of -1, so the recorded count must be set here.
    item->SetStackCount(data.StackCount);
    item->ItemProperties.SetDurability(data.Durability);
    item->ExperienceCount = data.Experience;
    // Replaces the enchantments of the clone as a whole, whereas CreateItem adds to them.
    item->ItemProperties.Enchantment = {.WorkPenalty = data.WorkPenalty, .Enchantments = data.Enchantments};
    item->ItemName = data.ItemName;
    item->MetaData = data.MetaData;
    return item;
}

// Durability, name, experience and MetaData aren't copied, so a stack made from this record has
// those of its catalogue clone.
MinigameItem DataMapper::ConvertToMinigameItem(const Item& item) {
    MinigameItem record;
    record.ItemId = item.ItemId;
    record.DecorId = item.DecorId;
    // One byte is kept, here and for the enchantment levels below: 255 still fits, 256 would
    // become 0.
    record.PotionLvl = static_cast<uint8_t>(item.ItemProperties.Potion.Lvl);
    record.StackCount = item.StackCount();
    record.MaxStackCount = item.MaxStackCount;
    // Enchants is keyed by type, so of two entries of the same type with levels 1 and 3 the later
    // one, 3, remains.
    for (const EnchantElement& enchantment : item.ItemProperties.Enchantment.Enchantments)
        record.Enchants[enchantment.EnchantmentType] = static_cast<uint8_t>(enchantment.Level);
    return record;
}

std::shared_ptr<Item> DataMapper::CreateItem(const MinigameItem& record, int count) {
    if (record.ItemId == ItemId::Air) return nullptr;
    std::shared_ptr<Item> item;
    // The count goes straight into the clone, unlike in Convert, and a failure isn't noted in
    // LostRecords.
    LogErrorsOf([&] { item = ItemSet::GetItemClone(record.ItemId, record.DecorId, count, record.PotionLvl); });
    if (!item) return nullptr;
    for (const auto& [type, level] : record.Enchants)
        item->ItemProperties.Enchantment.Enchantments.push_back({.Level = level, .EnchantmentType = type});
    return item;
}

MinigameBlockData DataMapper::ConvertToMinigameBlock(const BlockData& cell) {
    return {.ItemId = static_cast<uint8_t>(cell.ItemId()),
            .StateData = cell.StateData(),
            .DecorId = cell.DecorId(),
            .HeightWidth = cell.HeightWidth(),
            .DirectionsFalling = cell.DirectionsFalling(),
            .AdditionalData = cell.AdditionalData(),
            .ExtraData = cell.ExtraData(),
            .ContentData = cell.ContentData()};
}

}  // namespace Vantor::Cubora
