#pragma once

#include <vector>

#include "frame/records/Constants.h"
#include "items/Item.h"

namespace Vantor::Cubora {

// Ingredients of one kind, counted together.
struct SortedItem {
    int StackCount = 0;
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    int PotionLevel = 0;
};

// The slots of a player or a container.
class Backpack {
public:
    virtual ~Backpack() = default;

    // Groups what a recipe takes, in order: of one kind, and with `considerDecor` also of one variant and potion level.
    static std::vector<SortedItem> StackRecipeIngredients(const std::vector<std::shared_ptr<const Item>>& items,
                                                          bool considerDecor);
    virtual bool ContainsAllRecipeIngredients(const std::vector<SortedItem>& ingredients, bool considerDecor) const;
    virtual void RemoveItem(Orbweave::ItemId itemId, uint8_t decorId, int count, bool considerDecor);

    virtual int Size() const { return Constants::BACKPACK_SIZE; }
    // The stacks in it.
    virtual const std::vector<std::shared_ptr<Item>>& GetItems() const;

    // Into a slot, or any for -1; equal stacks are filled first.
    virtual void AddItem(std::shared_ptr<Item> item, int backpackId, bool addToHotbar, bool sendToNetwork);
    // Takes `count` items of the item's kind; `considedId` only from its own slot.
    virtual void RemoveItem(const Item& item, int count, bool considedId, bool considerDecorId, bool sendToNetwork);
};

}  // namespace Vantor::Cubora
