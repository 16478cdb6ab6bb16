/*
 * Sorts worlds, items and deaths into the coarser kinds used in reports, and finds the world a
 * report is about. The classifiers of worlds and items test in a fixed order and take the first
 * match, so the order decides where something that fits several kinds ends up; what fits none gets
 * a fallback. PlayedGame builds on CurrentGame and narrows it to the time when the game is
 * injected.
 */
#include "services/analytics/Classifiers.h"

#include <algorithm>

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "shared/types/EntityId.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/Block.h"

namespace Vantor::Cubora::Reported {

namespace {
using enum Orbweave::ItemId;

// Kept out of mining even when their shape is one of MinedShapes.
constexpr ItemId CraftedBlocks[] = {Dispenser, Sticky_Piston,  Piston,  TNT,    Bookshelf,
                                    Chest,     Crafting_Table, Furnace, Ladder, Dropper};
constexpr BlockType MinedShapes[] = {BlockType::Regular, BlockType::Cross, BlockType::Cocoa, BlockType::LilyPad};
// clang-format off
constexpr ItemId MinedItems[] = {
    Sapling, Lapis_Lazuli_Ore, Brown_Mushroom, Red_Mushroom, Redstone_Ore, Nether_Wart, Cocoa, Nether_Quartz_Ore, Apple,
    Coal, Diamond, Stick, Mushroom_Stew, Seeds, Wheat, Flint, Snowball, Clay, Book, Glowstone_Dust, Melon, Pumpkin_Seeds,
    Melon_Seeds, Emerald, Carrot_Item, Potato_Item, Poisonous_Potato, Beetroot_item, Beetroot_Seeds};
constexpr ItemId HuntedItems[] = {
    Wool, Arrow, String, Feather, Gunpowder, Raw_Porkchop, Leather, Slimeball, Raw_Fish, Bone, Raw_Beef, Raw_Chicken,
    Spider_Eye, Raw_Rabbit, Raw_Salmon, Pufferfish, Raw_Bear, Raw_Lion, Ender_Pearl};
// clang-format on

bool Lists(const auto& list, auto value) {
    return std::ranges::find(list, value) != std::end(list);
}
}  // namespace

// The multiplayer mode wins over sharing: a shared world played as EggWars is Egg_Wars, and
// Shared_World is left for modes the switch doesn't name. After that, anything but Creative counts
// as Survival.
GameType GetGameType(const WorldData& world) {
    switch (world.MultiplayerType) {
        case MultiplayerType::Spectator: return GameType::Spectator;
        case MultiplayerType::SnowballFight: return GameType::Snowball_Fight;
        case MultiplayerType::EggWars: return GameType::Egg_Wars;
        case MultiplayerType::Peer2Peer: return GameType::Peer_To_Peer;
        case MultiplayerType::BedWars: return GameType::Bed_Wars;
        default: break;
    }
    if (world.SharedInfo.IsShared()) return GameType::Shared_World;
    return world.GameType == Orbweave::GameType::Creative ? GameType::Creative : GameType::Survival;
}

// An item may have several of these properties and the first test that holds names it: a block
// with food points is a Block, a weapon that is also a tool is a Weapon.
ItemType GetItemType(const Item& item) {
    const ItemProperties& properties = item.ItemProperties;
    if (item.IsBlock) return ItemType::Block;
    if (properties.Weapon.WeaponType != WeaponType::None) return ItemType::Weapon;
    if (properties.Tool.ToolType != ToolType::None) return ItemType::Tool;
    if (properties.Armor.ArmorType != ArmorType::None) return ItemType::Armor;
    if (properties.Potion.PotionType != PotionType::None) return ItemType::Potion;
    return properties.Food.FoodPoints > 0 ? ItemType::Food : ItemType::Other;
}

ItemSource GetItemSource(const Item& item) {
    // Must come first, as a crafted block of a mined shape would pass the next test and count as
    // Mining.
    if (item.IsBlock && Lists(CraftedBlocks, item.ItemId)) return ItemSource::Other;
    // The test of IsBlock stands in front so that block data is asked of blocks alone. A block of
    // another shape goes on to the item lists.
    if (item.IsBlock && Lists(MinedShapes, item.BlockDataBlock().BlockType())) return ItemSource::Mining;
    if (Lists(MinedItems, item.ItemId)) return ItemSource::Mining;
    return Lists(HuntedItems, item.ItemId) ? ItemSource::Hunting : ItemSource::Other;
}

DeathType DamageTypeToDeathType(DamageType damageType, const std::string& actualReason) {
    switch (damageType) {
        case DamageType::Hunger: return DeathType::Hunger;
        case DamageType::Drowning: return DeathType::Drowning;
        case DamageType::Falling: return DeathType::Falling;
        case DamageType::Suffocation: return DeathType::Suffocation;
        case DamageType::Fire:
        case DamageType::Lava:
        case DamageType::AfterBurning: return DeathType::Fire;
        case DamageType::Blast:
        case DamageType::RocketBlast:
            // The reason matters for blasts alone: one by a Creeper is put down to the mob, the
            // others to Blast.
            return actualReason == NameOf(EntityId::Creeper) ? DeathType::Mob : DeathType::Blast;
        default: return DeathType::Mob;
    }
}

const GameData* CurrentGame() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    // The plain pointer owns nothing, so it is for use at once and not for keeping across a change
    // of world.
    return locator && locator->GameData() ? &*locator->GameData() : nullptr;
}

const GameData* PlayedGame() {
    const GameData* game = CurrentGame();
    // A game was found, so the locator exists and needs no second check.
    return game && IServiceLocator::Instance()->GameInjected() ? game : nullptr;
}

}  // namespace Vantor::Cubora::Reported
