#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

class Item;

// The quests of the local player; it hears of what the player does.
class QuestsJournal {
public:
    virtual ~QuestsJournal() = default;

    virtual void ProcessCraft(const Item& item, int count);
    // The hand may be empty.
    void ProcessUseOnBlock(const Item* item, const Orbweave::BlockData& block);
    void ProcessKill(Orbweave::EntityId id);
};

}  // namespace Vantor::Cubora
