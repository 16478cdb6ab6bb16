#pragma once
#include "engine/core/Event.h"
#include "ui/hud/Quest.h"

#include "shared/types/BlockData.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;
class Item;

// The quests of the local player; it hears of what the player does.
class QuestsJournal {
public:
    virtual ~QuestsJournal() = default;
    QuestsJournal() = default;
    QuestsJournal(IPlayerController* player, IServiceLocator* container);
    void Dispose();
    Engine::Event<const std::shared_ptr<Quest>&> QuestCompleted;
    std::vector<std::shared_ptr<Quest>> ActiveQuests() const;
    void ProcessCollect(const Item& item, int count);
    void ProcessEat(const Item& item);

    virtual void ProcessCraft(const Item& item, int count);
    // The hand may be empty.
    void ProcessUseOnBlock(const Item* item, const Orbweave::BlockData& block);
    void ProcessUseOnEntity(const Item& item, Orbweave::EntityId id);
    void ProcessKill(Orbweave::EntityId id);
    void ProcessBuy(Orbweave::ConditionType where);
};

}  // namespace Vantor::Cubora
