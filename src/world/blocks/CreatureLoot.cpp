/*
 * Builds the table of what each creature, boat and cart leaves behind. MakeCreatureLoot first
 * prepares the entries that several rows share or that need more than a line, then returns a map
 * from EntityId to one or two lists of loot. Where an animal has a second list, it holds cooked
 * meat in place of raw. The items come with a range of counts and, in places, a chance and a
 * rarity.
 */
#include "frame/RandomManager.h"
#include "items/Item.h"
#include "world/blocks/DropSet.h"

namespace Vantor::Cubora {

namespace {

// One bow for all skeletons of a game, worn as chance has it.
std::shared_ptr<const Item> MakeSkeletonsBow() {
    // Serves both as the bow's full durability and as the bound for its random wear, so the two
    // stay in step.
    constexpr int MaxDurability = 385;
    // Drawn once for each bow made, so the value stays the same from one skeleton to the next.
    WeaponProperties weapon(static_cast<float>(RandomManager::Next(0, MaxDurability)), MaxDurability, 1, 1,
                            WeaponType::Bow, ItemMaterial::Bow);
    // Shared and const: the loot entry refers to this one bow, and nobody can change it through
    // the pointer.
    return std::make_shared<Item>(1, ItemId::Bow, 0, false, weapon, 0, 1);
}

}  // namespace

// Each call builds a new map and draws a new bow. An entity without a row has no key in the map,
// and an id listed twice would keep only one of its rows.
std::map<EntityId, DropSet::CreatureLoot> DropSet::MakeCreatureLoot() {
    using enum ItemId;
    // Short names for the makers of LootItem, so that a creature fits on one line of the table.
    const auto One = LootItem::One;
    const auto Some = LootItem::Some;
    const auto Points = LootItem::Points;
    // Starts at zero, so the item may be absent even without a Chance: Upto(Feather, 2) asks for 0
    // to 2 feathers, while Some(Raw_Beef, 1, 3) asks for at least one.
    const auto Upto = [](ItemId itemId, int count) { return LootItem::Some(itemId, 0, count); };

    // Made ahead of the table because it wraps a finished item with its wear, where the other
    // entries name an id. The chance is one in ten.
    const LootItem bow = LootItem::Of(MakeSkeletonsBow()).Chance(0.1f, LootType::Equiped);

    // Copied into four rows, so a change here reaches the zombies, the traders and the young of
    // both.
    const CreatureLoot ZombieLoot{
        {{Upto(Rotten_Flesh, 2), One(Iron_Ingot).Chance(0.05f), One(Carrot_Item).Chance(0.05f, LootType::Rare),
          One(Potato_Item).Chance(0.05f, LootType::Rare), One(Beetroot_Seeds).Chance(0.05f, LootType::Rare)}}};
    // The second list of both bears. Only their first lists differ: the polar bear's adds raw fish
    // and salmon.
    const LootData BurningBear{{Upto(Leather, 4), Upto(Cooked_Bear, 3)}};

    // clang-format off
    return {
        {EntityId::Zombie,           ZombieLoot},
        {EntityId::ZombieTrader,     ZombieLoot},
        {EntityId::ZombieBaby,       ZombieLoot},
        {EntityId::ZombieTraderBaby, ZombieLoot},
        {EntityId::Pig,              {{{Some(Raw_Porkchop, 1, 3)}}, {{Some(Cooked_Porkchop, 1, 3)}}}},
        {EntityId::Chicken,          {{{Upto(Feather, 2), One(Raw_Chicken)}}, {{Upto(Feather, 2), One(Cooked_Chicken)}}}},
        {EntityId::Cow,              {{{Upto(Leather, 2), Some(Raw_Beef, 1, 3)}}, {{Upto(Leather, 2), Some(Steak, 1, 3)}}}},
        {EntityId::Rabbit,           {{{Upto(Raw_Rabbit, 1), Upto(Rabbit_Hide, 1), Upto(Rabbit_s_Foot, 1).Chance(0.4f)}}, {{Upto(Cooked_Rabbit, 1), Upto(Rabbit_Hide, 1)}}}},
        {EntityId::Spider,           {{{Upto(String, 2), One(Spider_Eye).Chance(0.33f, LootType::Uncommon)}}}},
        {EntityId::Skeleton,         {{{Upto(Bone, 2), Upto(Arrow, 2), bow}}}},
        {EntityId::Creeper,          {{{Upto(Gunpowder, 2)}}}},
        {EntityId::Lion,             {{{Upto(Leather, 2), Upto(Raw_Lion, 2)}}, {{Upto(Leather, 2), Upto(Cooked_Lion, 2)}}}},
        {EntityId::Scorpion,         {{{Upto(Dye, 2)}}}},
        {EntityId::PolarBear,        {{{Upto(Leather, 4), Upto(Raw_Bear, 2), Upto(Raw_Fish, 2), Upto(Raw_Salmon, 2)}}, BurningBear}},
        {EntityId::GrizzlyBear,      {{{Upto(Leather, 4), Upto(Raw_Bear, 2)}}, BurningBear}},
        {EntityId::PeacefulFish,     {{{Upto(Raw_Fish, 2)}}}},
        {EntityId::AggressiveFish,   {{{Upto(Raw_Fish, 2)}}}},
        {EntityId::Mummy,            {{{Upto(Rotten_Flesh, 1), Upto(Gold_Nugget, 2), Upto(Gold_Ingot, 1).Chance(0.025f), One(Golden_Hoe).Chance(0.085f)}}}},
        {EntityId::BlackSkeleton,    {{{Upto(Coal, 2), Upto(Dye, 2).Decor(15), One(NetherStar).Chance(0.1f)}}}},
        {EntityId::Mantis,           {{{Upto(Gold_Nugget, 1), One(Golden_Sword).Chance(0.085f)}}}},
        {EntityId::Horse,            {{{Upto(Leather, 2)}}}},
        {EntityId::Bird,             {{{Upto(Feather, 2)}}}},
        {EntityId::Eagle,            {{{Upto(Feather, 2)}}}},
        {EntityId::Witch,            {{{Upto(Glass_Bottle, 2).Chance(0.125f), Upto(Glowstone_Dust, 2).Chance(0.125f), Upto(Redstone, 2).Chance(0.125f), Upto(Spider_Eye, 2).Chance(0.125f), Upto(Sugar, 2).Chance(0.125f), Upto(Stick, 2).Chance(0.25f), Upto(Gunpowder, 2).Chance(0.125f)}}}},
        {EntityId::IronGolem,        {{{Some(Iron_Ingot, 3, 5), Upto(Flower, 2)}}}},
        {EntityId::Enderman,         {{{Upto(Ender_Pearl, 1)}}}},
        {EntityId::Ghast,            {{{Upto(Gunpowder, 2), Upto(Ghast_Tear, 1)}}}},
        {EntityId::Boat,             {{{One(Boat)}}}},
        {EntityId::Cart,             {{{One(Minecart)}}}},
        {EntityId::CartChest,        {{{One(Minecart), One(Chest)}}}},
        {EntityId::CartHopper,       {{{One(Minecart), One(Hopper)}}}},
        {EntityId::CartTNT,          {{{One(Minecart), One(TNT)}}}},
        {EntityId::CursedFrank,      {{{Some(Iron_Ingot, 5, 5), One(Rotten_Flesh), Points(5, 5)}}}},
        {EntityId::Ghost,            {{{Some(Glowstone_Dust, 3, 4), Some(Gunpowder, 2, 2), Points(3, 4)}}}},
        {EntityId::PumpkinJack,      {{{One(Pumpkin), Some(Iron_Ingot, 3, 3), One(Diamond).Chance(0.05f), Points(5, 5)}}}},
        {EntityId::CookieGood,       {{{Some(Cookie, 10, 10), Points(1, 3)}}}},
        {EntityId::CookieAngry,      {{{One(Rotten_Flesh), One(Slimeball), Points(3, 4)}}}},
        {EntityId::Creebez,          {{{One(Block_of_Gold), One(Diamond), Points(0, 2)}}}},
    };
    // clang-format on
}

}  // namespace Vantor::Cubora
