#pragma once
#include "quests/Quest.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;

// The quests of the local player in a world: it hears of what the player does, and starts one quest after the other.
// It begins by itself only in a survival world that is the player's alone. Main thread.
class QuestsJournal : public Engine::Subscriber {
public:
    using Quests = std::vector<std::shared_ptr<Quest>>;

    // Takes up the quests of the player's record.
    QuestsJournal(IPlayerController* player, IServiceLocator* container);
    virtual ~QuestsJournal() = default;
    // That record has been replaced.
    void ReadAgain();
    // The world is left. The lists stay, for the last save.
    void Dispose();

    // In the order in which they began.
    const Quests& ActiveQuests() const { return _activeQuests; }
    // Copies to be shown, the highest id first.
    const Quests& CompletedQuests();
    Engine::Event<const std::shared_ptr<Quest>&> QuestActivated;
    // The quest is still among the active ones.
    Engine::Event<const std::shared_ptr<Quest>&> QuestCompleted;

    // A quest came since the player last looked.
    bool ShowNotification = false;
    void NotificationShowed() { ShowNotification = false; }
    // With any quest active, a notice slides in that leads to the journal's panel. It waits while another panel covers
    // the player's.
    void AnnounceNewQuest();
    void ShowWaitingNotice();

    // --- What the player did
    void ProcessCollect(const Item& item, int count);
    virtual void ProcessCraft(const Item& item, int count);
    void ProcessKill(EntityId id);
    // The hand may be empty.
    void ProcessUseOnBlock(const Item* item, const BlockData& block);
    void ProcessUseOnEntity(const Item& item, EntityId id);
    void ProcessEat(const Item& item);
    void ProcessBuy(ConditionType where);

protected:
    // Of nobody, and without quests.
    QuestsJournal() = default;

private:
    PlayerData& Record() const;
    // Where there are no villages.
    bool IsInNether() const;
    bool IsRecorded(int questId) const;
    // Returns those that no longer fit their record, to begin anew.
    Quests Restore();
    void Begin(const Quests& unfit);
    void Follow();

    void ActivateQuest(std::shared_ptr<Quest> quest);
    void AddQuest(const std::shared_ptr<Quest>& quest);
    // What the backpack holds counts, unless it did so already.
    void CreditBackpack(const QuestCondition& condition);
    void CreditFinds();
    // Where it asks to buy what nobody sells, the chain would end with it.
    bool HasSellers(const Quest& quest) const;
    void ActivateAfter(int completedId);
    // None in a world without them.
    std::optional<Vector2i> NearestVillage() const;

    // Calls Update on the active quests' conditions of this kind, then records what is complete.
    template <class Condition, class... Action>
    void Feed(ConditionType type, const Action&... action);
    void OnQuestCompleted(Quest& quest);
    void CheckCompleted();
    void RequestGold(const std::vector<int32_t>& questIds);

    void OnItemArrived(const std::shared_ptr<Item>& item);
    void OnWorldBuilded();

    IPlayerController* _playerController = nullptr;
    IServiceLocator* _container = nullptr;
    bool _noticeWaits = false;
    Quests _activeQuests, _completedQuests;
    Quests _questsForActivation;  // that an item can start
    // For what may come after the world was left, such as the server's answers: they hold it weakly.
    std::shared_ptr<QuestsJournal*> _self = std::make_shared<QuestsJournal*>(this);
};

}  // namespace Vantor::Cubora
