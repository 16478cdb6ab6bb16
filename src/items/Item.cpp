/*
 * Builds, copies and compares item stacks, and passes wear on to their properties. The properties
 * do the real work of wearing; the item links them to itself when it is built and tells listeners
 * of changes through its events. Copies are made through Clone and the full constructor, so that
 * each gets links of its own.
 */
#include "items/Item.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Utils.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

// Air with zero for all counts and sizes, so it stacks to 0 and not to the default of 64.
Item::Item() : Item(0, Orbweave::ItemId::Air, 0, false, {}, 0, 0, 0, 0, 0) {}

Item::Item(int stackCount, Orbweave::ItemId itemId, uint8_t decorId, bool isBlock,
           const Cubora::ItemProperties& properties, int burningTime, int maxStackCount, int experience, uint8_t height,
           uint8_t width, std::string itemName, ItemContainerType containerType)
    : IsBlock(isBlock),
      ItemId(itemId),
      DecorId(decorId),
      MaxStackCount(maxStackCount),
      ExperienceCount(experience),
      ItemName(std::move(itemName)),
      ItemProperties(properties),
      ContainerType(containerType),
      BurningTime(burningTime),
      Height(height),
      Width(width),
      _stackCount(stackCount) {
    // Done after the properties are copied in, so that tool, armour and weapon point to this item
    // and not to the one they came from. The item must not move in memory from here on.
    ItemProperties.Tool._owner.item = ItemProperties.Armor._owner.item = ItemProperties.Weapon._owner.item = this;
}

void Item::SetStackCount(int value) {
    _stackCount = value;
    OnStackCountChanged.Raise(*this);
}

std::shared_ptr<Item> Item::Clone() const {
    // Guid and event listeners are left behind on purpose of the copy being separate; the metadata
    // below is shared, so a change to it shows in both.
    auto copy = std::make_shared<Item>(_stackCount, ItemId, DecorId, IsBlock, ItemProperties.Clone(), BurningTime,
                                       MaxStackCount, ExperienceCount, Height, Width, ItemName, ContainerType);
    copy->BackpackId = BackpackId;
    copy->MetaData = MetaData;
    return copy;
}

std::shared_ptr<Item> Item::Clone(uint8_t decorId) const {
    return Clone(decorId, MetaData);
}

std::shared_ptr<Item> Item::Clone(uint8_t decorId, std::shared_ptr<ItemMetaData> metaData) const {
    auto copy = Clone();
    copy->DecorId = decorId;
    copy->MetaData = std::move(metaData);
    return copy;
}

bool Item::IsSameItem(const Item& item) const {
    // Name, durability and metadata aren't compared.
    return ItemId == item.ItemId && DecorId == item.DecorId && IsPotionsEqual(item) && IsEnchantEqual(item);
}

bool Item::IsPotionsEqual(const Item& item) const {
    return ItemProperties.Potion == item.ItemProperties.Potion;
}

bool Item::IsEnchantEqual(const Item& enchanted) const {
    return enchanted.ItemProperties.Enchantment.IsSame(ItemProperties.Enchantment.Enchantments);
}

void Item::Use(ItemAction itemAction, const BlockData& onWichUsed, GameType gameType) {
    const IServiceLocator* locator = IServiceLocator::Instance();
    const GameData* game = locator ? locator->GameData() : nullptr;
    // Without a locator or game data it counts as no minigame, and the item wears.
    bool isMinigame = game && Orbweave::Utils::IsMinigameWorld(game->WorldData.MultiplayerType);
    if (gameType != GameType::Creative && !isMinigame) ItemProperties.Use(itemAction, onWichUsed);
}

void Item::OnRecieveHit(DamageType damageType) {
    if (ItemProperties.Armor.ArmorType != ArmorType::None)
        ItemProperties.Armor.Hit(ItemProperties.Enchantment, damageType);
}

void Item::ChangeDurability(int delta) {
    // A negative delta wears the item.
    ItemProperties.SetDurability(ItemProperties.Durability() + static_cast<float>(delta));
    OnDurabilityChanged();
}

void Item::OnDurabilityChanged() {
    OnDurabilityChange.Raise(*this);
    // Comes second, so listeners have seen the new value before they hear that the item broke. The
    // item must outlive both events.
    if (ItemProperties.Durability() <= 0) OnItemBroken.Raise(*this);
}

BlockData Item::MakeBlockData() const {
    // A pane leaves out its height and width and sets the additional data instead.
    if (ItemId == Orbweave::ItemId::Glass_Pane)
        return BlockData({.ItemId = ItemId, .DecorId = DecorId, .AdditionalData = 5});
    // A hook has no shape without a wall.
    const Direction wall = ItemId == Orbweave::ItemId::Tripwire_Hook ? Direction::North : Direction::None;
    return BlockData({.ItemId = ItemId, .DecorId = DecorId, .Height = Height, .Width = Width, .Overlay = wall});
}

const Block& Item::BlockDataBlock() const {
    return BlockSet::GetBlock(ItemId, DecorId);
}

std::string Item::ToString() const {
    return "[Item: " + Orbweave::ToString(ItemId) + ", decor: " + std::to_string(DecorId) +
           ", potion: " + ItemProperties.Potion.ToString() + ", enchant: " + ItemProperties.Enchantment.ToString() +
           "]";
}

}  // namespace Vantor::Cubora
