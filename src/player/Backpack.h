#pragma once

#include <vector>

#include "frame/records/FixedConstants.h"
#include "items/Item.h"

namespace Vantor::Cubora {

class IRecipe;

// Ingredients of one kind, counted together.
struct SortedItem {
    int StackCount = 0;
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    int PotionLevel = 0;
};

// How a stack goes into a backpack.
struct AddOptions {
    static constexpr int AnySlot = -1;

    int backpackId = AnySlot;
    bool addToHotbar = true;
    bool sendToNetwork = true;  // for containers that others see
    bool merge = true;          // with equal stacks that have room
};

// Which stacks items are taken from: by itself only from the very slot of the given item.
struct RemoveOptions {
    bool considerId = true;
    bool considerDecorId = true;
    bool sendToNetwork = true;
};

// The slots of a player or a container: stacks in the order of their coming, each with its slot in BackpackId. Main
// thread.
class Backpack {
public:
    using Stack = std::shared_ptr<Item>;

    virtual ~Backpack() = default;

    virtual int Size() const { return Constants::BACKPACK_SIZE; }
    virtual int MinBackpackId() const { return 0; }
    const std::vector<Stack>& GetItems() const { return Items; }
    bool IsEmpty() const { return Items.empty(); }
    // The lowest free slot; -1 without one.
    int GetFreeId() const;
    // Null for a free slot.
    Stack GetItemInSlot(int backpackId) const;

    // --- Changes
    // Fills equal stacks first; the rest is stored as the very object. What finds no slot stays in its count.
    virtual void AddItem(Stack item, AddOptions options = {});
    // These take as many as are there. `item` may be a stack of the backpack.
    virtual void RemoveItem(const Item& item, int count, RemoveOptions options = {});
    // Enchanted and named ones last.
    virtual void RemoveItem(Orbweave::ItemId itemId, uint8_t decorId, int count, bool considerDecorId);
    // Only with the same potion and enchantments.
    void RemoveExactItem(const Item& item, int count, bool considerId);
    // The stack in the item's slot takes over its count; nobody is told.
    virtual void UpdateItem(const Item& item);
    void ClearInventory();
    // Stacks as they were stored, each in its slot; nobody is told.
    void Restore(std::vector<Stack> stacks) { Items.insert(Items.end(), stacks.begin(), stacks.end()); }

    // --- Questions
    // Whether AddItem makes one stack of the two.
    static bool CanMerge(const Item& a, const Item& b);
    virtual int ItemAvailable(Orbweave::ItemId itemId) const;
    // The stack of this kind in this item's slot, or null.
    Stack ContainsItem(const Item* it) const;
    int ContainsItemCount(const Item* it) const;
    int GetItemCount(Orbweave::ItemId itemId, uint8_t decorId, bool considerDecor, int potionLevel = 0) const;
    std::vector<Stack> GetArmor() const;  // spare

    // --- Crafting
    // Groups what a recipe takes, in order: of one kind, and with `considerDecor` also of one variant and potion level.
    static std::vector<SortedItem> StackRecipeIngredients(const std::vector<std::shared_ptr<const Item>>& items,
                                                          bool considerDecor);
    bool ContainsAllRecipeIngredients(const std::vector<SortedItem>& ingredients, bool considerDecor) const;
    bool IsAnyRecipeIngredientAvailable(const std::vector<SortedItem>& ingredients, bool considerDecor) const;
    // How many items the contents would make.
    int GetRecipeAvailableOutput(const IRecipe& recipe, const std::vector<SortedItem>& ingredients) const;
    // Whether two of this kind are more than half worn.
    bool CanRepairTool(const Item& outItem) const;  // spare

    Engine::Event<const Stack&> ItemAdded;
    // Its count changed.
    Engine::Event<const Stack&> ItemUpdated;
    Engine::Event<const Stack&> ItemRemoved;
    // After each of the three.
    Engine::Event<const Stack&> BackpackUpdated;
    // Last, for a new stack that asked for the hotbar.
    Engine::Event<const Stack&> ItemToHotbarAdded;

protected:
    std::vector<Stack> Items;

private:
    void Announce(const Engine::Event<const Stack&>& change, const Stack& stack) const;
    // Returns how many were missing.
    int Take(int count, const std::function<bool(const Item&)>& matches);
};

}  // namespace Vantor::Cubora
