/*
 * Holds the offers of the professions and of the seasonal trader as constant tables, and hands
 * them out as configurations. Small helpers build the goods, a table groups the offers of one
 * trader with its tiers, and the two lookups turn a table into a TraderConfiguration. The tables
 * are built at the first lookup and then stay for the life of the program, which the
 * configurations rely on, since they only view the offers. An id or season without a table is
 * logged and gets a configuration without offers.
 */
#include "entities/catalogue/trading/TraderSet.h"

#include <map>

#include "frame/DebugVantor.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

// The owner of the offers that a configuration points to. Tier is where a trader starts and
// MaxTier where it ends.
struct OfferTable {
    EntityId Id;
    int Tier, MaxTier;
    std::vector<Bargain> Bargains;

    // The last member of the result is a span over this table's own vector, not a copy. The table
    // must therefore outlive the result and its Bargains must not change meanwhile, which is why
    // both lookups keep their tables static. The 0 is the reputation at the start.
    TraderConfiguration Configuration() const { return {Id, Tier, MaxTier, 0, Bargains}; }
};

// Both counts are needed here, as there is no default and no correction: least must not exceed
// most. The id of the variant must fit into a byte, since the cast cuts off the rest.
Goods Variant(ItemId id, int decorId, int least, int most) {
    return {ItemSet::GetItem(id, uint8_t(decorId)), least, most};
}

// Without an upper count the amount is fixed, because the larger of the two becomes the maximum.
// Some(id, 6) gives 6 to 6, Some(id, 15, 20) gives 15 to 20, and Some(id) gives exactly one.
Goods Some(ItemId id, int least = 1, int most = 0) {
    return Variant(id, 0, least, std::max(least, most));
}

// The upper count of 0 is passed on, so Emeralds(5) is a price of exactly 5 and Emeralds(7, 8) one
// of 7 or 8.
Goods Emeralds(int least, int most = 0) {
    return Some(ItemId::Emerald, least, most);
}

// Only sets the mark on its copy; the enchantment itself is drawn in Bargain::Generate, which
// reads the mark on the goods the player gets and not on those the player gives.
Goods Enchanted(Goods goods) {
    goods.Enchanted = true;
    return goods;
}

// Appends one offer of tier 2 for each colour: a single wool for 1 or 2 emeralds. The id follows
// from the colour, so colour 4 has the id 7. All ids from 3 to 2 + WoolCount are thus taken, and
// an offer written out by hand in the same table needs one outside that range.
std::vector<Bargain> WithEveryWool(std::vector<Bargain> offers) {
    constexpr int FirstId = 3;
    for (int colour = 0; colour < ItemSet::WoolCount; colour++)
        offers.push_back({FirstId + colour, 2, {Emeralds(1, 2)}, Variant(ItemId::Wool, colour, 1, 1)});
    return offers;
}

// An offer is its id, its tier, what the player gives and what the player gets. Ids are stored: their gaps stay.
// clang-format off
const std::vector<OfferTable>& Professions() {
    // Built once, at the first call, which asks ItemSet for the item of each offer, so that call
    // has to wait until ItemSet can answer. Position and id are independent: the place in a list
    // sets the order in which offers are shown, while the id identifies them, as with the Cleric,
    // where 4 stands before 2. The 5 to 64 emeralds for enchanted books are replaced by the price
    // for the drawn level. TraderBaby has an empty entry so that its lookup succeeds without a
    // line in the log.
    static const std::vector<OfferTable> tables{
        {EntityId::Farmer, 1, 4, {
            {0, 1, {Some(ItemId::Wheat, 18, 22)}, Emeralds(1)},
            {1, 1, {Some(ItemId::Potato_Item, 15, 19)}, Emeralds(1)},
            {2, 1, {Some(ItemId::Carrot_Item, 15, 19)}, Emeralds(1)},
            {3, 2, {Some(ItemId::Pumpkin, 8, 13)}, Emeralds(1)},
            {4, 3, {Some(ItemId::Melon, 7, 12)}, Emeralds(1)},
            {5, 1, {Emeralds(1)}, Some(ItemId::Bread, 2, 4)},
            {6, 2, {Emeralds(1)}, Some(ItemId::Pumpkin_Pie, 2, 3)},
            {7, 3, {Emeralds(1)}, Some(ItemId::Apple, 5, 7)},
            {8, 4, {Emeralds(1)}, Some(ItemId::Cookie, 6, 10)},
            {9, 4, {Emeralds(1)}, Some(ItemId::Cake_Block)},
        }},
        {EntityId::Fisherman, 1, 2, {
            {0, 1, {Some(ItemId::String, 15, 20)}, Emeralds(1)},
            {1, 1, {Some(ItemId::Coal, 16, 24)}, Emeralds(1)},
            {2, 1, {Some(ItemId::Raw_Fish, 6), Emeralds(1)}, Some(ItemId::Cooked_Fish, 6)},
            {3, 2, {Emeralds(7, 8)}, Some(ItemId::Fishing_Rod)},
            {4, 2, {Emeralds(5)}, Some(ItemId::Campfire)},
        }},
        {EntityId::Shepherd, 1, 2, WithEveryWool({
            {0, 1, {Some(ItemId::Wool, 16, 22)}, Emeralds(1)},
            {2, 1, {Emeralds(3, 4)}, Some(ItemId::Shears)},
        })},
        {EntityId::Fletcher, 1, 3, {
            {0, 1, {Some(ItemId::String, 15, 20)}, Emeralds(1)},
            {2, 1, {Emeralds(1)}, Some(ItemId::Arrow, 8, 12)},
            {3, 2, {Emeralds(2, 3)}, Some(ItemId::Bow)},
            {4, 2, {Emeralds(1), Some(ItemId::Gravel, 10)}, Some(ItemId::Flint, 6, 10)},
            {5, 1, {Emeralds(3)}, Some(ItemId::Crossbow)},
            {6, 3, {Emeralds(8)}, Enchanted(Some(ItemId::Crossbow))},
        }},
        {EntityId::Librarian, 1, 6, {
            {0, 1, {Some(ItemId::Paper, 24, 36)}, Emeralds(1)},
            {1, 2, {Some(ItemId::Book, 8, 10)}, Emeralds(1)},
            {4, 1, {Some(ItemId::Book), Emeralds(5, 64)}, Enchanted(Some(ItemId::Enchanted_Book))},
            {6, 2, {Emeralds(3, 4)}, Some(ItemId::Bookshelf)},
            {8, 3, {Emeralds(1)}, Some(ItemId::Glass, 3, 5)},
            {9, 4, {Some(ItemId::Book), Emeralds(5, 64)}, Enchanted(Some(ItemId::Enchanted_Book))},
            {10, 5, {Some(ItemId::Book), Emeralds(5, 64)}, Enchanted(Some(ItemId::Enchanted_Book))},
            {11, 2, {Emeralds(1)}, Some(ItemId::Lantern)},
        }},
        {EntityId::Cartographer, 1, 4, {
            {0, 1, {Some(ItemId::Paper, 24, 36)}, Emeralds(1)},
        }},
        {EntityId::Cleric, 1, 5, {
            {0, 1, {Some(ItemId::Rotten_Flesh, 36, 40)}, Emeralds(1)},
            {1, 1, {Some(ItemId::Gold_Ingot, 8, 10)}, Emeralds(1)},
            {4, 3, {Variant(ItemId::Ender_Pearl, 1, 1, 1)}, Emeralds(4, 7)},
            {2, 2, {Emeralds(1)}, Some(ItemId::Redstone, 1, 4)},
            {3, 2, {Emeralds(1)}, Some(ItemId::Lapis_Lazuli_Ore, 1, 2)},
            {5, 3, {Emeralds(1)}, Variant(ItemId::Glowstone, 1, 1, 3)},
            {6, 4, {Emeralds(3, 11)}, Variant(ItemId::Splash_Potion, 18, 1, 1)},
            {7, 3, {Emeralds(4, 7)}, Variant(ItemId::Ender_Pearl, 1, 1, 1)},
            {8, 5, {Emeralds(3)}, Variant(ItemId::Splash_Potion, 18, 1, 1)},
        }},
        {EntityId::Armorer, 1, 4, {
            {0, 1, {Some(ItemId::Coal, 16, 24)}, Emeralds(1)},
            {1, 2, {Some(ItemId::Iron_Ingot, 7, 9)}, Emeralds(1)},
            {2, 3, {Some(ItemId::Diamond, 3, 4)}, Emeralds(1)},
            {3, 1, {Emeralds(4, 6)}, Some(ItemId::Iron_Helmet)},
            {4, 2, {Emeralds(10, 14)}, Some(ItemId::Iron_Chestplate)},
            {5, 3, {Emeralds(16, 19)}, Enchanted(Some(ItemId::Diamond_Chestplate))},
            {6, 3, {Emeralds(5)}, Some(ItemId::Shield)},
        }},
        {EntityId::WeaponSmith, 1, 3, {
            {0, 1, {Some(ItemId::Coal, 16, 24)}, Emeralds(1)},
            {1, 2, {Some(ItemId::Iron_Ingot, 7, 9)}, Emeralds(1)},
            {2, 3, {Some(ItemId::Diamond, 3, 4)}, Emeralds(1)},
            {3, 1, {Emeralds(6, 8)}, Some(ItemId::Iron_Axe)},
            {4, 2, {Emeralds(9, 10)}, Enchanted(Some(ItemId::Iron_Sword))},
            {5, 3, {Emeralds(12, 15)}, Enchanted(Some(ItemId::Diamond_Sword))},
            {6, 3, {Emeralds(12, 15)}, Enchanted(Some(ItemId::Diamon_Axe))},
        }},
        {EntityId::ToolSmith, 1, 3, {
            {0, 1, {Some(ItemId::Coal, 16, 24)}, Emeralds(1)},
            {1, 2, {Some(ItemId::Iron_Ingot, 7, 9)}, Emeralds(1)},
            {2, 3, {Some(ItemId::Diamond, 3, 4)}, Emeralds(1)},
            {3, 1, {Emeralds(5, 7)}, Enchanted(Some(ItemId::Iron_Shovel))},
            {4, 2, {Emeralds(9, 11)}, Enchanted(Some(ItemId::Iron_Pickaxe))},
            {5, 3, {Emeralds(12, 15)}, Enchanted(Some(ItemId::Diamon_Pickaxe))},
        }},
        {EntityId::Butcher, 1, 3, {
            {0, 1, {Some(ItemId::Raw_Porkchop, 14, 18)}, Emeralds(1)},
            {1, 1, {Some(ItemId::Raw_Chicken, 14, 18)}, Emeralds(1)},
            {2, 2, {Some(ItemId::Coal, 16, 24)}, Emeralds(1)},
            {3, 2, {Emeralds(1)}, Enchanted(Some(ItemId::Cooked_Porkchop, 5, 7))},
            {4, 2, {Emeralds(1)}, Enchanted(Some(ItemId::Cooked_Chicken, 6, 8))},
        }},
        {EntityId::Leatherworker, 1, 3, {
            {0, 1, {Some(ItemId::Leather, 9, 12)}, Emeralds(1)},
            {2, 1, {Emeralds(2, 4)}, Some(ItemId::Leather_Pants)},
            {3, 2, {Emeralds(7, 12)}, Enchanted(Some(ItemId::Leather_Tunic))},
            {4, 3, {Emeralds(8, 10)}, Enchanted(Some(ItemId::Saddle))},
        }},
        {EntityId::CookieGood, 1, 1, {
            {0, 1, {Some(ItemId::Wheat, 4)}, Some(ItemId::Cookie)},
        }},
        {EntityId::TraderBaby, 0, 0, {}},
    };
    return tables;
}

// Each season has its own variant of the item that is collected.
OfferTable SeasonOffers(int collectible) {
    // Least and most are the same, so the price doesn't vary between draws. The collectible picks
    // the variant of EventItem, so items of another season have another variant.
    auto price = [&](int count) { return Variant(ItemId::EventItem, collectible, count, count); };
    // The offers are all of tier 1, so a trader has them from the start.
    return {EntityId::EventTrader, 1, 3, {
        {0, 1, {price(10)}, Some(ItemId::Cookie, 15)},
        {1, 1, {price(10)}, Some(ItemId::Wool, 3)},
        {2, 1, {price(20)}, Some(ItemId::Bed)},
        {3, 1, {price(20)}, Some(ItemId::Iron_Boots)},
        {4, 1, {price(20)}, Some(ItemId::Cooked_Porkchop, 5)},
        {5, 1, {price(30)}, Some(ItemId::Obsidian, 10)},
        {6, 1, {price(30)}, Some(ItemId::Iron_Sword)},
        {7, 1, {price(20)}, Some(ItemId::Furnace)},
        {8, 1, {price(50)}, Some(ItemId::Diamond, 20)},
        {9, 1, {price(50)}, Some(ItemId::Coin, 300)},
        {10, 1, {price(50)}, Some(ItemId::Saddle)},
        {11, 1, {price(75)}, Some(ItemId::Diamond, 30)},
        {12, 1, {price(75)}, Some(ItemId::Golden_Sword)},
        {13, 1, {price(100)}, Some(ItemId::Enchantment_Table)},
        {14, 1, {price(100)}, Some(ItemId::Diamond_Sword)},
    }};
}
// clang-format on

}  // namespace

TraderConfiguration TraderSet::GetTraderConfiguration(EntityId id) {
    // The first table with the id wins, so a second entry for the same profession would never be
    // reached.
    for (const OfferTable& table : Professions())
        if (table.Id == id) return table.Configuration();
    DebugVantor::LogError("Unhandled id - " + ToString(id));
    // The caller still gets a usable value: the id is Farmer whatever was asked for, both tiers
    // are 0 and the span is empty. An empty span is therefore the sign of a failed lookup only
    // together with the log, as TraderBaby has one too.
    return {.TraderId = EntityId::Farmer};
}

TraderConfiguration TraderSet::GetEventTraderConfiguration(SeasonEventType eventType) {
    // The first call builds the tables of all three seasons, whichever is asked for. They differ
    // only in the variant of the item that serves as the price. The map is static because the
    // returned span points into its tables.
    static const std::map<SeasonEventType, OfferTable> tables{
        {SeasonEventType::ChristmasBellsItemGathering, SeasonOffers(0)},
        {SeasonEventType::EasterEggsItemGathering, SeasonOffers(1)},
        {SeasonEventType::ButterfliesItemGathering, SeasonOffers(2)},
    };
    if (const auto table = tables.find(eventType); table != tables.end()) return table->second.Configuration();
    DebugVantor::LogError("Unhandled SeasonEventType - " + ToString(eventType));
    // Here too the tiers stay 0 and the span stays empty.
    return {.TraderId = EntityId::EventTrader};
}

}  // namespace Vantor::Cubora
