#pragma once

#include <memory>

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;
class Item;

// A stack that a player lays on a station while its panel is open. Nothing is lost or doubled on the way: the backpack
// loses what the slot gains.
class WorkSlot {
public:
    // Null while it is empty.
    const std::shared_ptr<Item>& Stack() const { return _stack; }
    // How many pieces of that stack fit.
    int RoomFor(const Item& item) const;

    // From that stack of the player's backpack, as many as fit; without a player from nowhere.
    void Add(IPlayerController* player, const Item& item, int count);
    // What the backpack has no room for is thrown.
    void GiveBack(IPlayerController& player, IServiceLocator& container);
    void UseUp(int count);
    void Clear() { _stack = nullptr; }

private:
    std::shared_ptr<Item> _stack;
};

}  // namespace Vantor::Cubora
