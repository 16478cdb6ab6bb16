/*
 * Draws what one cast brings up. GetFishingLoot makes one roll below 1000 and holds it against the
 * weights for the rod in hand: low rolls are fish, the next ones treasure, the rest garbage, and
 * the outcome is also reported through lootType. CatchFish gets the same roll, while the other two
 * draw afresh. An item that can't be made travels through the helpers as null.
 */
#include "frame/RandomManager.h"
#include "items/EnchantSet.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/IPlayerController.h"
#include "world/blocks/DropSet.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

constexpr int TreasureEnchantLevel = 30;

std::shared_ptr<Item> Catch(ItemId itemId) {
    return ItemSet::GetItemClone(itemId, 0);
}

// Between this share of the durability and all of it.
std::shared_ptr<Item> CatchWorn(ItemId itemId, float atLeast) {
    std::shared_ptr<Item> item = Catch(itemId);
    if (!item) return nullptr;
    float durability = item->ItemProperties.MaxDurability();
    // The cast cuts off the fraction: a maximum of 65 and a share of 0.75 start at 48, not 48.75.
    item->ItemProperties.SetDurability(
        static_cast<float>(RandomManager::Next(static_cast<int>(durability * atLeast), static_cast<int>(durability))));
    return item;
}

std::shared_ptr<Item> CatchEnchanted(std::shared_ptr<Item> item) {
    if (item) EnchantSet::SetEnchants(*item, TreasureEnchantLevel, true);
    return item;
}

std::shared_ptr<Item> CatchFish(int roll) {
    // Drawn before the roll is looked at, so a clownfish uses up as many random numbers as the
    // other fish.
    int kind = RandomManager::Next(0, 100);
    // Rolls 0 and 1 of the thousand, whatever the luck, as the fish start at 0.
    if (roll < 2) return Catch(Clownfish);
    return Catch(kind < 15 ? Pufferfish : kind < 40 ? Raw_Salmon : Raw_Fish);
}

std::shared_ptr<Item> CatchTreasure() {
    switch (RandomManager::Next(0, 6)) {
        case 0: return CatchEnchanted(CatchWorn(Bow, 0.75f));
        case 1: {
            // The enchantments are drawn for a plain book and then copied to the enchanted one.
            std::shared_ptr<Item> book = CatchEnchanted(Catch(Book));
            std::shared_ptr<Item> enchanted = Catch(Enchanted_Book);
            if (book && enchanted)
                enchanted->ItemProperties.Enchantment.Enchantments = book->ItemProperties.Enchantment.Enchantments;
            return enchanted;
        }
        case 2: return CatchWorn(Fishing_Rod, 0.75f);
        case 3: return Catch(Fishing_Rod);
        case 4: return Catch(Saddle);
        default: return Catch(Lily_Pad);
    }
}

std::shared_ptr<Item> CatchGarbage() {
    int kind = RandomManager::Next(0, 12);
    if (kind < 2) {
        std::shared_ptr<Item> dye = Catch(Dye);
        if (dye) dye->SetStackCount(10);
        return dye;
    }
    if (kind < 4) return CatchWorn(Fishing_Rod, 0.1f);
    if (kind < 7) return Catch(RandomManager::Next(0, 2) == 1 ? Stick : String);
    // Five of the twelve kinds come here and share seven items, so each has 5 chances in 84,
    // against 2 in 12 for the dye.
    switch (RandomManager::Next(0, 7)) {
        case 0: return Catch(Bowl);
        case 1: return Catch(Leather);
        case 2: return CatchWorn(Leather_Boots, 0.75f);
        case 3: return Catch(Rotten_Flesh);
        case 4: return Catch(Potion);
        case 5: return Catch(Bone);
        default: return Catch(Tripwire_Hook);
    }
}

// Of a thousand casts; the rest is garbage.
struct FishingWeights {
    int Fish, Treasure;
};

FishingWeights WeightsFor(const Item* rod) {
    constexpr FishingWeights ByLuck[] = {{850, 50}, {848, 71}, {847, 92}, {845, 113}};
    bool isRod = rod && rod->ItemId == Fishing_Rod;
    int luck = isRod ? rod->ItemProperties.Enchantment.LevelOf(EnchantmentType::LuckOfTheSea) : 0;
    // With luck 2, rolls below 847 are fish, 847 to 938 treasure and 939 to 999 garbage. Levels
    // other than 0 to 3 read the first row.
    return ByLuck[luck >= 0 && luck <= 3 ? luck : 0];
}

}  // namespace

std::shared_ptr<Item> DropSet::GetFishingLoot(const IPlayerController& playerController, FishingLootType& lootType) {
    int roll = RandomManager::Next(0, 1000);
    FishingWeights weights = WeightsFor(playerController.ItemInHand().get());
    if (roll < weights.Fish) {
        lootType = FishingLootType::Fish;
        return CatchFish(roll);
    }
    if (roll < weights.Fish + weights.Treasure) {
        lootType = FishingLootType::Treasure;
        return CatchTreasure();
    }
    lootType = FishingLootType::Garbage;
    return CatchGarbage();
}

}  // namespace Vantor::Cubora
