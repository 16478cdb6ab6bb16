#pragma once
#include "player/Backpack.h"
#include "tileentities/IComparatorInput.h"
#include "tileentities/PlacedTileEntity.h"

namespace Vantor::Cubora {

// A tile entity with slots like a backpack's: what chests and droppers share.
class ItemContainer : public Backpack, public PlacedTileEntity, public IComparatorInput {
public:
    using PlacedTileEntity::PlacedTileEntity;

    // A stack changed.
    Engine::Event<const Stack&> OnUpdateItem;
    // A player is about to move items of this stack.
    Engine::Event<const Item&> OnShowDescription;

    // Friends are told, unless the options say otherwise.
    void AddItem(Stack item, AddOptions options = {}) override;
    using Backpack::RemoveItem;
    void RemoveItem(const Item& item, int count, RemoveOptions options = {}) override;
    std::vector<Stack> Contents() const override { return GetItems(); }
    // As of the last InvokeOnChange. Any thread.
    uint8_t Level() const override { return _level; }
    // Any number of players can use it at once: it notes the last one and is never claimed.
    bool Lock(IPlayerController* playerController) override;

    // Works out the level anew, and has the change saved and announced.
    virtual void InvokeOnChange();
    // Takes over what a record held, with impossible counts and slots put right. Any thread.
    void RestoreItems(std::vector<Stack> stacks);
    // Moves so many of a stack of `source`, as far as they fit, and returns how many that were.
    int SwapItem(const Item& item, Backpack& source, Backpack& receiver, int count);

protected:
    virtual void UpdateLevel() = 0;
    void SetLevel(uint8_t level) { _level = level; }
    // From its first slot on, in the order of the list.
    void RenumberSlots();
    // The same, but only when a slot is used twice or isn't its own.
    void MendSlots();

private:
    std::atomic<uint8_t> _level = 0;
};

}  // namespace Vantor::Cubora
