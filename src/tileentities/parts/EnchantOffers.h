#pragma once

#include <array>

#include "shared/types/EnchantmentTableRecords.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IWorld;
class Item;

// How an enchanting table comes to its offers.
namespace EnchantOffers {

constexpr int Count = 3, MostBookshelves = 15;

// Of the ring two cells away, on the table's level and one above; some need a free way to the table.
int CountBookshelves(IWorld& world, Vector3i table);
// What the offers ask of the player; the same for the same seed.
std::array<int, Count> GetLevels(int32_t seed, int bookshelves);

// A record without offers, for this kind of item among so many shelves.
EnchantmentTableRecords MakeSelector(const Item& item, int bookshelves);
bool HaveSameSelector(const EnchantmentTableRecords& a, const EnchantmentTableRecords& b);

// None for what can't be enchanted. An offer may come out empty.
std::vector<EnchantRecord> Draw(const Item& item, const std::array<int, Count>& levels);

}  // namespace EnchantOffers

}  // namespace Vantor::Cubora
