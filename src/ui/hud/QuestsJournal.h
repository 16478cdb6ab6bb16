#pragma once

namespace Vantor::Cubora {

class Item;

// The quests of the local player; it hears of what the player does.
class QuestsJournal {
public:
    virtual ~QuestsJournal() = default;

    virtual void ProcessCraft(const Item& item, int count);
};

}  // namespace Vantor::Cubora
