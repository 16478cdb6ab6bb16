#include "items/Item.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Utils.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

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
      _stackCount(stackCount) {}

void Item::SetStackCount(int value) {
    _stackCount = value;
    OnStackCountChanged.Raise(*this);
}

std::shared_ptr<Item> Item::Clone() const {
    auto copy = std::make_shared<Item>(_stackCount, ItemId, DecorId, IsBlock, ItemProperties, BurningTime,
                                       MaxStackCount, ExperienceCount, Height, Width, ItemName, ContainerType);
    copy->BackpackId = BackpackId;
    copy->MetaData = MetaData;
    for (BaseProperties* record : {static_cast<BaseProperties*>(&copy->ItemProperties.Tool),
                                   static_cast<BaseProperties*>(&copy->ItemProperties.Armor),
                                   static_cast<BaseProperties*>(&copy->ItemProperties.Weapon)})
        record->UnbreakingChance = 0;
    return copy;
}

bool Item::IsSameItem(const Item& item) const {
    return ItemId == item.ItemId && DecorId == item.DecorId && ItemProperties.Potion == item.ItemProperties.Potion &&
           item.ItemProperties.Enchantment.IsSame(ItemProperties.Enchantment);
}

void Item::Use(ItemAction itemAction, const BlockData& onWichUsed, GameType gameType) {
    const IServiceLocator* locator = IServiceLocator::Instance();
    const GameData* game = locator ? locator->GameData() : nullptr;
    bool isMinigame = game && Orbweave::Utils::IsMinigameWorld(game->WorldData.MultiplayerType);
    if (gameType != GameType::Creative && !isMinigame && ItemProperties.Use(itemAction, onWichUsed))
        OnDurabilityChanged();
}

void Item::OnRecieveHit(DamageType damageType) {
    if (ItemProperties.Hit(damageType)) OnDurabilityChanged();
}

void Item::ChangeDurability(int delta) {
    ItemProperties.SetDurability(ItemProperties.Durability() + static_cast<float>(delta));
    OnDurabilityChanged();
}

void Item::OnDurabilityChanged() {
    OnDurabilityChange.Raise(*this);
    if (ItemProperties.Durability() <= 0) OnItemBroken.Raise(*this);
}

BlockData Item::MakeBlockData() const {
    if (ItemId == Orbweave::ItemId::Glass_Pane)
        return BlockData({.ItemId = ItemId, .DecorId = DecorId, .AdditionalData = 5});
    return BlockData({.ItemId = ItemId, .DecorId = DecorId, .Height = Height, .Width = Width});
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
