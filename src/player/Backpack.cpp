/*
 * Keeps stacks in a flat list, where a stack's slot is its BackpackId and not its index, so
 * lookups scan the list. AddItem fills up equal stacks before it stores a new one, and all
 * removals run through Take. Both change the list first and then tell listeners through Announce,
 * so a listener sees the new state. The recipe questions compare grouped ingredients with what
 * GetItemCount finds.
 */
#include "player/Backpack.h"

#include <algorithm>
#include <limits>

#include "crafting/Recipes.h"

namespace Vantor::Cubora {

namespace {

int CountIn(const std::vector<Backpack::Stack>& stacks, auto matches) {
    int count = 0;
    for (const auto& stack : stacks) count += matches(*stack) ? stack->StackCount() : 0;
    return count;
}

Backpack::Stack FindIn(const std::vector<Backpack::Stack>& stacks, auto matches) {
    auto found = std::ranges::find_if(stacks, [&](const auto& stack) { return matches(*stack); });
    return found == stacks.end() ? nullptr : *found;
}

bool IsOfKind(const Item& item, ItemId itemId, uint8_t decorId, bool considerDecor = true) {
    return item.ItemId == itemId && (!considerDecor || item.DecorId == decorId);
}

// Enchanted or named items, which RemoveItem by kind spares as long as plain ones suffice.
bool IsTreasured(const Item& item) {
    return !item.ItemProperties.Enchantment.Enchantments.empty() || !item.ItemName.empty();
}

// The potion level counts only together with the decor; without considerDecor the item id alone
// decides.
bool BelongsTo(const Item& item, const SortedItem& group, bool considerDecor) {
    return IsOfKind(item, group.ItemId, group.DecorId, considerDecor) &&
           (!considerDecor || item.ItemProperties.Potion.Lvl == group.PotionLevel);
}

}  // namespace

// With slots 0 and 2 taken and the lowest slot 0, this gives 1.
int Backpack::GetFreeId() const {
    for (int slot = MinBackpackId(); slot < MinBackpackId() + Size(); slot++)
        if (!GetItemInSlot(slot)) return slot;
    return -1;
}

Backpack::Stack Backpack::GetItemInSlot(int backpackId) const {
    return FindIn(Items, [&](const Item& stack) { return stack.BackpackId == backpackId; });
}

// --- Changes

void Backpack::Announce(const Engine::Event<const Stack&>& change, const Stack& stack) const {
    change.Raise(stack);
    BackpackUpdated.Raise(stack);
}

// With a maximum of 64, a stack of 60 and 10 coming in, the stack is filled to 64 and the
// remaining 6 go on to the next equal stack or a slot of their own.
void Backpack::AddItem(Stack item, AddOptions options) {
    // By index, and with a stack of its own in hand: listeners may change the list.
    for (size_t i = 0; options.merge && i < Items.size(); i++) {
        const Stack stack = Items[i];
        const int room = stack->MaxStackCount - stack->StackCount();
        if (room <= 0 || !CanMerge(*stack, *item)) continue;
        // Settled before the counts change and listeners run, so the decision rests on the state
        // before the merge.
        const bool takesAll = room >= item->StackCount();
        stack->SetStackCount(stack->StackCount() + std::min(room, item->StackCount()));
        Announce(ItemUpdated, stack);
        if (takesAll) return;
        item->SetStackCount(item->StackCount() - room);
    }
    // Chosen after merging, when listeners may have changed which slots are free. A slot given by
    // the caller is taken as it is.
    const int slot = options.backpackId == AddOptions::AnySlot ? GetFreeId() : options.backpackId;
    // Ends without an event when nothing is left to store or no slot is free.
    if (item->StackCount() < 1 || slot < 0) return;
    item->BackpackId = slot;
    Items.push_back(item);
    Announce(ItemAdded, item);
    if (options.addToHotbar) ItemToHotbarAdded.Raise(item);
}

// Taking 10 from stacks of 4 and 8 removes the first, leaves 2 in the second and returns 0. From
// stacks of 4 and 3 it removes both and returns 3.
int Backpack::Take(int count, const std::function<bool(const Item&)>& matches) {
    for (size_t i = 0; count > 0 && i < Items.size();) {
        // This copy keeps the stack alive after the erase, for the announcement.
        const Stack stack = Items[i];
        if (!matches(*stack)) {
            i++;
            continue;
        }
        // Strictly less: a stack that is needed whole gets removed instead of staying behind with
        // a count of zero.
        if (count < stack->StackCount()) {
            stack->SetStackCount(stack->StackCount() - count);
            Announce(ItemUpdated, stack);
            return 0;
        }
        count -= stack->StackCount();
        // The index stays, because the next stack moves into this place.
        Items.erase(Items.begin() + static_cast<ptrdiff_t>(i));
        Announce(ItemRemoved, stack);
    }
    return count;
}

// The item may end with its stack, so what is looked for is copied first.
void Backpack::RemoveItem(const Item& item, int count, RemoveOptions options) {
    Take(count, [itemId = item.ItemId, decorId = item.DecorId, slot = item.BackpackId, options](const Item& stack) {
        return IsOfKind(stack, itemId, decorId, options.considerDecorId) &&
               (!options.considerId || stack.BackpackId == slot);
    });
}

void Backpack::RemoveItem(ItemId itemId, uint8_t decorId, int count, bool considerDecorId) {
    const auto isOfKind = [=](const Item& stack) { return IsOfKind(stack, itemId, decorId, considerDecorId); };
    // The first pass takes plain stacks, the second whatever is still missing. For 5 wanted with 3
    // plain and 4 enchanted, the second pass takes 2 enchanted ones; with nothing missing it does
    // nothing.
    const int missing = Take(count, [&](const Item& stack) { return isOfKind(stack) && !IsTreasured(stack); });
    Take(missing, isOfKind);
}

void Backpack::RemoveExactItem(const Item& item, int count, bool considerId) {
    // Compares with a clone, as the given item may be one of the stacks that change or vanish
    // during the removal.
    Take(count, [model = item.Clone(), slot = item.BackpackId, considerId](const Item& stack) {
        return stack.IsSameItem(*model) && (!considerId || stack.BackpackId == slot);
    });
}

void Backpack::UpdateItem(const Item& item) {
    // Without a stack of the same kind in the same slot, nothing changes.
    if (Stack stack = ContainsItem(&item)) stack->SetStackCount(item.StackCount());
}

void Backpack::ClearInventory() {
    // Works from a copy, since each RemoveItem changes the list, and from the back, so that little
    // has to move up. The default options tie each removal to the stack's own slot.
    for (const Stack& stack : std::vector(Items.rbegin(), Items.rend())) RemoveItem(*stack, stack->StackCount());
}

// --- Questions

bool Backpack::CanMerge(const Item& a, const Item& b) {
    // The name is compared on its own, so a renamed stack doesn't merge with a plain one.
    return a.IsSameItem(b) && a.ItemName == b.ItemName;
}

int Backpack::ItemAvailable(ItemId itemId) const {
    return GetItemCount(itemId, 0, false);
}

Backpack::Stack Backpack::ContainsItem(const Item* it) const {
    if (!it) return nullptr;
    return FindIn(Items, [&](const Item& stack) {
        return IsOfKind(stack, it->ItemId, it->DecorId) && stack.BackpackId == it->BackpackId;
    });
}

int Backpack::ContainsItemCount(const Item* it) const {
    return it ? CountIn(Items, [&](const Item& stack) { return IsOfKind(stack, it->ItemId, it->DecorId); }) : 0;
}

int Backpack::GetItemCount(ItemId itemId, uint8_t decorId, bool considerDecor, int potionLevel) const {
    const SortedItem kind{0, itemId, decorId, potionLevel};
    return CountIn(Items, [&](const Item& stack) { return BelongsTo(stack, kind, considerDecor); });
}

std::vector<Backpack::Stack> Backpack::GetArmor() const {
    std::vector<Stack> pieces = Items;
    std::erase_if(pieces, [](const Stack& stack) { return stack->ItemProperties.Armor.ArmorType == ArmorType::None; });
    return pieces;
}

// --- Crafting

std::vector<SortedItem> Backpack::StackRecipeIngredients(const std::vector<std::shared_ptr<const Item>>& items,
                                                         bool considerDecor) {
    std::vector<SortedItem> groups;
    for (const auto& item : items) {
        // Null entries take up no ingredient: stone, null, stone with one each becomes a single
        // group of 2.
        if (!item) continue;
        auto group = std::ranges::find_if(
            groups, [&](const SortedItem& known) { return BelongsTo(*item, known, considerDecor); });
        if (group == groups.end()) {
            groups.push_back({item->StackCount(), item->ItemId, item->DecorId, item->ItemProperties.Potion.Lvl});
        } else {
            group->StackCount += item->StackCount();
        }
    }
    return groups;
}

// Each entry is checked against the full stock, so equal ingredients must be grouped by
// StackRecipeIngredients beforehand. An empty list counts as contained.
bool Backpack::ContainsAllRecipeIngredients(const std::vector<SortedItem>& ingredients, bool considerDecor) const {
    return std::ranges::all_of(ingredients, [&](const SortedItem& needed) {
        return GetItemCount(needed.ItemId, needed.DecorId, considerDecor, needed.PotionLevel) >= needed.StackCount;
    });
}

// A looser test: a single stack of the right kind is enough, whatever its count or potion level.
bool Backpack::IsAnyRecipeIngredientAvailable(const std::vector<SortedItem>& ingredients, bool considerDecor) const {
    return std::ranges::any_of(ingredients, [&](const SortedItem& needed) {
        return nullptr != FindIn(Items, [&](const Item& stack) {
                   return IsOfKind(stack, needed.ItemId, needed.DecorId, considerDecor);
               });
    });
}

int Backpack::GetRecipeAvailableOutput(const IRecipe& recipe, const std::vector<SortedItem>& ingredients) const {
    // Without ingredients nothing would limit the rounds, and the product below would overflow.
    if (ingredients.empty()) return 0;
    int rounds = std::numeric_limits<int>::max();
    for (const SortedItem& needed : ingredients) {
        const int held = GetItemCount(needed.ItemId, needed.DecorId, recipe.ConsiderDecor(), needed.PotionLevel);
        // The scarcest ingredient decides: 7 held of 2 needed allows 3 rounds, 10 of 5 allows 2,
        // so an output of 4 gives 8. A needed count of 0 is treated as 1 to avoid dividing by
        // zero.
        rounds = std::min(rounds, held / std::max(needed.StackCount, 1));
    }
    return rounds * recipe.GetOutputItem()->StackCount();
}

// Of a maximum of 100, a durability of 49 counts and 50 doesn't.
bool Backpack::CanRepairTool(const Item& outItem) const {
    return 2 <= std::ranges::count_if(Items, [&](const Stack& stack) {
               const ItemProperties& properties = stack->ItemProperties;
               return IsOfKind(*stack, outItem.ItemId, outItem.DecorId) &&
                      properties.Durability() < properties.MaxDurability() / 2;
           });
}

}  // namespace Vantor::Cubora
