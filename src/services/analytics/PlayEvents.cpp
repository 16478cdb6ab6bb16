// The mobile analytics' events of play, alone and in teams.
#include <fmt/format.h>

#include "items/Item.h"
#include "player/IArmor.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/analytics/AnalyticsCounters.h"
#include "world/blocks/DropSet.h"

namespace Vantor::Cubora {

namespace {
// Null gives an empty value, which SendPlayerDeath relies on for slots with nothing in them and
// for deaths reported without armor.
AnalyticsValue IdName(const Item* item) {
    return item ? AnalyticsValue(item->ItemId) : AnalyticsValue();
}

// Null gives the word None rather than an empty value, so a tame without an item or a trade with
// one payment still fills the field with text.
AnalyticsValue IdNameOrNone(const Item* item) {
    return item ? AnalyticsValue(item->ItemId) : "None";
}

// Takes the item's description, not its id, so Craft and Fishing fill Item_Name with different
// text than Enchanting and the purchases event, which send ItemId. Null gives an empty value.
AnalyticsValue DisplayText(const Item* item) {
    return item ? AnalyticsValue(item->GetDescription()) : AnalyticsValue();
}

// Attempts count a run of failures, and the attempt that ends it.
int CountAttempt(AnalyticsCounters::Count& attempts, ResultType result) {
    // exchange(0) returns the old count as it clears it, and the + 1 adds the attempt that ended
    // the run. Fail, Fail, Success gives 1, 2, 3 and leaves 0; a Success with no failure before it
    // gives 1. Cancel ends a run just as Success does.
    return result == ResultType::Fail ? ++attempts : attempts.exchange(0) + 1;
}

// EggWars with "_Start" gives EW_Start and BedWars gives BW_Start; any other type is written with
// its ToString name. SendWarsPotionUsed builds its event name itself, so a change here doesn't
// reach it.
std::string WarsEvent(MultiplayerType type, const char* ending) {
    const std::string mode = type == MultiplayerType::EggWars   ? "EW"
                             : type == MultiplayerType::BedWars ? "BW"
                                                                : ToString(type);
    return mode + ending;
}
}  // namespace

// A null item leaves Item_Name and Item_Type empty, and no fuel leaves Fuel empty; the event is
// sent all the same.
void FirebaseAnalyticsController::SendCraft(const Item* item, CraftType type, int experience,
                                            std::optional<ItemId> fuel, const Text& result) {
    // The field names are one string split by spaces, and the values match them by position.
    // Game_Type and World_Id get no value here, so the first value belongs to Item_Name. The other
    // events follow the same pattern, World_Name included, so a new field needs its name and its
    // value at the same place in both lists.
    SendAnalyticsEvent("Craft", "Game_Type World_Id Item_Name Item_Type Craft_Type Experience Fuel Result",
                       {DisplayText(item), item ? Reported::GetItemType(*item) : AnalyticsValue(), type, experience,
                        fuel ? *fuel : AnalyticsValue(), result});
}

void FirebaseAnalyticsController::SendEnchanting(const Item& result, const Text& utilityBlock, ItemActionType action,
                                                 int experience, int lapis) {
    // Stays empty for Rename and Repair, so their three enchantment fields go out empty even if
    // the item carries enchantments.
    std::vector<AnalyticsValue> names;
    if (action == ItemActionType::Enchant || action == ItemActionType::Enchant_Combine) {
        for (const auto& enchantment : result.ItemProperties.Enchantment.Enchantments) {
            // Each entry is the enchantment's name, a space and its level.
            names.push_back(fmt::format("{} {}", ToString(enchantment.EnchantmentType), enchantment.Level));
        }
    }
    // The event has exactly three name fields. Fewer enchantments are padded with empty values,
    // which makes names[0] to names[2] valid below; a fourth and later ones are dropped.
    names.resize(3);
    SendAnalyticsEvent("Enchanting",
                       "Game_Type World_Id Utility_Block Action_Type Item_Name "
                       "Enchanting_Name_1 Enchanting_Name_2 Enchanting_Name_3 Experience Lapis_Lazuli",
                       {utilityBlock, action, result.ItemId, names[0], names[1], names[2], experience, lapis});
}

// Sequence_Number counts deaths per reason name, not in total: two deaths of one reason and then
// one of another send 1, 2, 1.
void FirebaseAnalyticsController::SendPlayerDeath(DeathType type, const Text& reasonName, const IArmor* armor) {
    // Reads one slot through a pointer to an IArmor getter. Null armor and an empty slot both come
    // out as an empty value, so the report doesn't tell them apart.
    auto worn = [armor](IArmor::Piece (IArmor::*slot)() const) {
        return IdName(armor ? (armor->*slot)().get() : nullptr);
    };
    SendAnalyticsEvent("Death_Reason",
                       "Game_Type World_Id World_Name DeathType Reason_Name Sequence_Number "
                       "Cap_Used Chestplate_Used Knee_Pads_Used Boots_Used",
                       {type, reasonName, _counters->deaths.Add(reasonName), worn(&IArmor::Helmet),
                        worn(&IArmor::Chestplate), worn(&IArmor::Leggings), worn(&IArmor::Boots)});
}

// Works out the death type from the damage and passes null armor, so the four armor fields are
// empty. It shares the per-reason count with the other overload.
void FirebaseAnalyticsController::SendPlayerDeath(DamageType damageType, const Text& actualReason) {
    SendPlayerDeath(Reported::DamageTypeToDeathType(damageType, actualReason), actualReason, nullptr);
}

// Attempts includes this cast: after two failures a catch sends 3, and the next cast starts again
// from 1. A null loot leaves Item_Name empty.
void FirebaseAnalyticsController::SendFishing(const Item* loot, ResultType result, int experience,
                                              FishingLootType lootType) {
    SendAnalyticsEvent(
        "Fishing", "Game_Type World_Id Result Experience Loot_Type Item_Name Attempts",
        {result, experience, lootType, DisplayText(loot), CountAttempt(_counters->fishingAttempts, result)});
}

// Drops a run of failures without sending anything, so the next cast counts as attempt 1.
void FirebaseAnalyticsController::ResetFishingCounter() {
    _counters->fishingAttempts = 0;
}

// One counter serves all animals: a failure on one kind followed by a success on another sends
// Attempts 2 with the second animal's name.
void FirebaseAnalyticsController::SendMobTame(EntityId id, const Item* item, ResultType result) {
    SendAnalyticsEvent("Tame_Animal", "Game_Type World_Id Animal_Name Item_Used Attempts Result",
                       {id, IdNameOrNone(item), CountAttempt(_counters->tameAttempts, result), result});
}

void FirebaseAnalyticsController::ResetMobTameCounter() {
    _counters->tameAttempts = 0;
}

// Takes a single paid item, unlike SendTradeBuy, and both amounts are whole stack counts.
void FirebaseAnalyticsController::SendTradeSell(EntityId trader, const Item& contributed, const Item& obtained,
                                                int availableTrades) {
    SendAnalyticsEvent("Trade_Sell",
                       "Game_Type World_Id Trader_Name Spent Spent_Amount Received Received_Amount Available_Trade",
                       {trader, contributed.ItemId, contributed.StackCount(), obtained.ItemId, obtained.StackCount(),
                        availableTrades});
}

// The list must hold one or two payments, and the first must not be null, since it is dereferenced
// at once.
void FirebaseAnalyticsController::SendTradeBuy(EntityId trader,
                                               const std::vector<std::shared_ptr<const Item>>& contributed,
                                               const Item& obtained, int availableTrades) {
    // at() throws std::out_of_range on an empty list instead of reading past its end.
    const Item& first = *contributed.at(0);
    // A missing second payment and a null one are treated alike: Spent_2 is None and
    // Spent_Amount_2 is 0. Further entries aren't reported.
    const Item* second = contributed.size() > 1 ? contributed[1].get() : nullptr;
    SendAnalyticsEvent("Trade_Buy",
                       "Game_Type World_Id Trader_Name Spent_1 Spent_Amount_1 Spent_2 Spent_Amount_2 "
                       "Received Received_Amount Available_Trade",
                       {trader, first.ItemId, first.StackCount(), IdNameOrNone(second),
                        second ? second->StackCount() : 0, obtained.ItemId, obtained.StackCount(), availableTrades});
}

// The values go in the order of the field names, type before vehicle, which is the reverse of the
// parameters.
void FirebaseAnalyticsController::SendTransport(EntityId vehicle, TransportType type) {
    SendAnalyticsEvent("Transport", "Game_Type World_Id Transport_Type Transport_Name", {type, vehicle});
}

// --- What is counted

void FirebaseAnalyticsController::UpdatePickItemCounter(const Item* item) {
    if (!item) return;
    // An experience orb adds the experience it holds rather than its stack count, so an orb worth
    // 7 adds 7.
    const int amount = item->ItemId == ItemId::XpOrb ? item->ExperienceCount : item->StackCount();
    // There is one tally per item source, indexed by the source's number; at() throws if a source
    // has no tally.
    _counters->pickedItems.at(size_t(Reported::GetItemSource(*item))).Add(item->ItemId, amount);
}

// Iterates by reference because a Tally holds a mutex and can't be copied.
void FirebaseAnalyticsController::ResetPickItemCounters() {
    for (Tally<ItemId>& ofSource : _counters->pickedItems) ofSource.Reset();
}

void FirebaseAnalyticsController::UpdateSpawnCounter(EntityId id) {
    _counters->spawns.Add(id);
}

void FirebaseAnalyticsController::ResetSpawnCounters() {
    _counters->spawns.Reset();
}

// Sends one event per kind that has spawned since the last send, and starts the counts again from
// 0.
void FirebaseAnalyticsController::SendSpawnEntities() {
    // This check must come before Take, which clears the counts; returning here keeps them for a
    // later call.
    if (!Reported::PlayedGame()) return;
    const Tally<EntityId>::Counts spawns = _counters->spawns.Take();
    // Summed in a loop of its own because each event carries the total: 3 of one kind and 5 of
    // another send 3 of 8 and 5 of 8.
    int total = 0;
    for (const auto& [kind, count] : spawns) total += count;
    for (const auto& [kind, count] : spawns) {
        SendAnalyticsEvent("Spawn_Entity", "Game_Type Mob_Name Amount All_Amount", {kind, count, total});
    }
}

// --- Team games

void FirebaseAnalyticsController::SendSnowballStart(int usersStart, const Text& team, int skinId, bool isGirl,
                                                    int waitTime) {
    // The counter is raised before it is read, so the first start after 0 is sent as number 1.
    SendAnalyticsEvent("SB_Start", "World_Id World_Name Users_Start Team Sequence_Number Skin_Id Skin_Gender Wait_Time",
                       {usersStart, team, ++_counters->snowballStarts, skinId, Reported::Gender(isGirl), waitTime});
}

void FirebaseAnalyticsController::SendSnowballFinish(MinigameResult result, int64_t timeSpent, int snowballsCollected,
                                                     int hits, int shots, int usersFinish, int potionsCollected,
                                                     int potionsUsed, const Text& team) {
    SendAnalyticsEvent(
        "SB_End",
        "World_Id World_Name Result Time_Spent SnowBall_Collect Accuracy SnowBall_Used Users_Finish "
        "Potion_Collect Potion_Used Team",
        {result, timeSpent, snowballsCollected, hits, shots, usersFinish, potionsCollected, potionsUsed, team});
}

void FirebaseAnalyticsController::SendWarsStart(int usersStart, const Text& team, int skinId, bool isGirl, int waitTime,
                                                int usersInTeam, MultiplayerType type) {
    // The conditional yields the counter itself, not a copy, so ++ raises the stored one. Any type
    // but EggWars uses the bed wars counter.
    const int number = ++(type == MultiplayerType::EggWars ? _counters->eggWarsStarts : _counters->bedWarsStarts);
    SendAnalyticsEvent(
        WarsEvent(type, "_Start"),
        "World_Id World_Name Users_Start Team Sequence_Number Skin_Id Skin_Gender Wait_Time Users_In_Team",
        {usersStart, team, number, skinId, Reported::Gender(isGirl), waitTime, usersInTeam});
}

void FirebaseAnalyticsController::SendWarsFinish(MinigameResult result, int64_t timeSpent, int iron, int gold,
                                                 int diamonds, int usersInTeam, const Text& team,
                                                 MultiplayerType type) {
    SendAnalyticsEvent(
        WarsEvent(type, "_Finish"),
        "World_Id World_Name Result Time_Spent Iron_Collect Gold_Collect Diamond_Collect Users_In_Team Team",
        {result, timeSpent, iron, gold, diamonds, usersInTeam, team});
}

// The price is sent with the id of the currency item, so amounts in different currencies can be
// told apart.
void FirebaseAnalyticsController::SendWarsPurchases(const Item& item, ItemId currency, int price,
                                                    MultiplayerType type) {
    SendAnalyticsEvent(WarsEvent(type, "_Purchases"), "World_Id World_Name Item_Type Item_Name Currency Price",
                       {Reported::GetItemType(item), item.ItemId, currency, price});
}

void FirebaseAnalyticsController::SendWarsPotionUsed(const Item& potion, MultiplayerType type) {
    // The service knows this one event of bed wars by the mode's whole name.
    const Text mode = type == MultiplayerType::EggWars ? "EW" : ToString(type);
    const Text name = potion.GetDescription();
    // Amount counts uses of this potion and Sequence_Number uses of all potions. Two of one kind
    // and then one of another send 1 and 1, 2 and 2, 1 and 3.
    SendAnalyticsEvent(mode + "_Potion_Used", "World_Id World_Name Potion_Name Amount Sequence_Number",
                       {name, _counters->potions.Add(name), ++_counters->allPotions});
}

void FirebaseAnalyticsController::SendWarsTraderUpgrade(int usersInTeam, const Text& team, ItemId distributed,
                                                        int level, int resourcesSpent, MultiplayerType type) {
    // Sequence_Number counts upgrades separately for each distributed item, whatever the team or
    // level.
    SendAnalyticsEvent(
        WarsEvent(type, "_Trader_Up"),
        "World_Id World_Name Users_In_Team Team Trader_Type Level Resources_Spent Sequence_Number",
        {usersInTeam, team, distributed, level, resourcesSpent, _counters->traderUpgrades.Add(distributed)});
}

void FirebaseAnalyticsController::SendWarsQuit(WarsQuitStatus status, int64_t timeSpent, MultiplayerType type) {
    // Unlike the other wars events, this one lists World_Name without World_Id.
    SendAnalyticsEvent(WarsEvent(type, "_Exit"), "World_Name Exit_Type Time_Spent", {status, timeSpent});
}

// The total and the per-potion counts are cleared together; clearing just one would let Amount
// exceed Sequence_Number or the numbers no longer fit each other.
void FirebaseAnalyticsController::ResetWarsPotionsCounters() {
    _counters->allPotions = 0;
    _counters->potions.Reset();
}

// Clears the count of every distributed item, so the next upgrade of each is sent as number 1.
void FirebaseAnalyticsController::ResetWarsTradersUpgradeCounters() {
    _counters->traderUpgrades.Reset();
}

}  // namespace Vantor::Cubora
