/*
 * Keeps a player's active quests in step with the saved record and moves the quest chain along.
 * What the player does goes through Feed to the conditions of the matching type. A quest that
 * finishes reports to OnQuestCompleted, which books its gold, and CheckCompleted then takes it off
 * the active list, records its id and lets ActivateAfter start the next one. The constructor
 * restores the record first, then subscribes to the player and the world, and only then begins
 * quests. Callbacks that may outlive the journal hold _self weakly, and Dispose resets it.
 */
#include "quests/QuestsJournal.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "network/webapi/RestApiClient.h"
#include "player/Backpack.h"
#include "player/Cashier.h"
#include "player/CoinsController.h"
#include "player/IPlayerController.h"
#include "quests/QuestSet.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "shared/types/PlayerData.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "ui/quests/QuestPanelOptions.h"
#include "world/generation/WorldHelper.h"
#include "world/processes/PortalManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

static bool HasQuests(const WorldData& world) {
    return world.GameType == GameType::Survival && !world.SharedInfo.IsShared() &&
           world.MultiplayerType == MultiplayerType::None;
}

static Vector2i ChunkOf(const IPlayerController& player) {
    const Vector3i corner = player.CurrentPosChunk();
    return {corner.x, corner.z};
}

// --- Life

QuestsJournal::QuestsJournal(IPlayerController* player, IServiceLocator* container)
    : _playerController(player), _container(container) {
    // Restored before the world is judged, so the active list is filled even where quests don't
    // run; there, nothing is subscribed and no quest begins.
    const Quests unfit = Restore();
    if (!HasQuests(container->GameData()->WorldData)) return;
    Follow();
    Begin(unfit);
}

// Follow is not repeated, since the constructor's subscriptions still stand and a second round
// would count each find twice. The restored quests are new objects, though, so Begin has to attach
// to them. The completed list is cleared because CompletedQuests compares sizes only and would
// take a replaced record of equal length for the old one.
void QuestsJournal::ReadAgain() {
    _activeQuests.clear();
    _completedQuests.clear();
    const Quests unfit = Restore();
    if (HasQuests(_container->GameData()->WorldData)) Begin(unfit);
}

void QuestsJournal::Begin(const Quests& unfit) {
    // Walks a copy, because the erasing and ActivateAfter below both change _activeQuests. Quests
    // started on the way aren't in the copy, so AddQuest isn't called for them a second time.
    for (const auto& quest : Quests(_activeQuests)) {
        if (HasSellers(*quest)) {
            AddQuest(quest);
        } else {
            // The quest is dropped without being recorded as completed, and the chain goes on from
            // its id.
            std::erase(_activeQuests, quest);
            ActivateAfter(quest->Id);
        }
    }
    // These start only after the loop above; started earlier, they would be in its copy and be
    // added twice.
    for (const auto& quest : unfit) ActivateQuest(quest);
    if (Record().ActiveQuests.empty() && Record().CompletedQuests.empty()) ActivateQuest(QuestSet::GetFirstQuest());
    if (!Record().UncollectedQuestsGold.empty()) RequestGold(Record().UncollectedQuestsGold);
    // Quests that are already active or completed may be in this list too; ActivateQuest turns
    // them away by id.
    _questsForActivation = QuestSet::GetAllQuests();
    std::erase_if(_questsForActivation, [](const auto& quest) { return quest->ActivationSet.empty(); });
}

QuestsJournal::Quests QuestsJournal::Restore() {
    Quests unfit;
    for (const QuestData& saved : Record().ActiveQuests) {
        const auto quest = QuestSet::GetQuestById(saved.Id);
        if (!quest) {
            DebugVantor::LogError("Unknown quest " + std::to_string(saved.Id));
            continue;
        }
        // Conditions are matched to their saved data by index, so with 2 saved and 3 in the quest
        // the pairs could not be relied on. Such a quest is handed back to start over with no
        // progress.
        if (quest->QuestConditions.size() != saved.ConditionDatas.size()) {
            DebugVantor::LogError("Wrong conditions count");
            unfit.push_back(quest);
            continue;
        }
        for (size_t i = 0; i < saved.ConditionDatas.size(); i++) {
            const ConditionData& data = saved.ConditionDatas[i];
            quest->QuestConditions[i]->DeserializeProgress(data.CurrentProgress, data.RequiredProgress);
            quest->QuestConditions[i]->DeserializeProgress(data.FinishBlockPos, data.FinishChunkPos);
        }
        // Kept from the record, so that the duration reported at the end counts from the first
        // start and not from this loading.
        quest->ActivationTick = saved.ActivationTick;
        _activeQuests.push_back(quest);
    }
    return unfit;
}

void QuestsJournal::Follow() {
    _playerController->Backpack().ItemAdded.Add(this, &QuestsJournal::OnItemArrived);
    _playerController->Backpack().ItemUpdated.Add(this, &QuestsJournal::OnItemArrived);
    _playerController->OnPlayerWorldPosChange.Add(this, [this](INetworkPlayer*, Vector3i, Vector3i) {
        // Steps in the Nether are ignored, as its coordinates need translating before they can be
        // compared with places in the villages' dimension.
        if (!IsInNether()) Feed<QuestMoveCondition>(ConditionType::GoToPosition, ChunkOf(*_playerController));
    });
    _container->World()->WorldBuilded.Subscribe(this, &QuestsJournal::OnWorldBuilded);
}

void QuestsJournal::Dispose() {
    DropSubscriptions();
    // From here on, weak holders of _self fail to lock and do nothing, and Feed stops at the null
    // player.
    _self.reset();
    _container = nullptr;
    _playerController = nullptr;
}

// Looked up on each call, since the player's record can be replaced while the journal lives; don't
// keep the reference.
PlayerData& QuestsJournal::Record() const {
    return Engine::Need(Engine::Need(_playerController).PlayerData());
}

bool QuestsJournal::IsInNether() const {
    return Record().DimensionType == DimensionType::Nether;
}

bool QuestsJournal::IsRecorded(int questId) const {
    return std::ranges::count(Record().CompletedQuests, questId) > 0;
}

// --- What is shown

const QuestsJournal::Quests& QuestsJournal::CompletedQuests() {
    // This class only ever appends to the record's completed ids, so equal sizes mean that the
    // copies are up to date. An id without a quest is left out below; the sizes then differ and
    // the list is built anew on each call.
    if (_completedQuests.size() == Record().CompletedQuests.size()) return _completedQuests;
    std::vector<int32_t> ids = Record().CompletedQuests;
    std::ranges::sort(ids, std::greater());
    _completedQuests.clear();
    for (int id : ids) {
        const auto quest = QuestSet::GetQuestById(id);
        if (!quest) continue;
        // Progress is set to the required amount, so 10 of 10 is shown for a goal of 10.
        for (const auto& condition : quest->QuestConditions)
            condition->DeserializeProgress(condition->RequiredProgress, condition->RequiredProgress);
        quest->Status = Status::Complete;  // a journey has no numbers that say so
        _completedQuests.push_back(quest);
    }
    return _completedQuests;
}

void QuestsJournal::OnWorldBuilded() {
    // Unsubscribes first, so the notice is given for the first building of the world only.
    _container->World()->WorldBuilded.Unsubscribe(this, &QuestsJournal::OnWorldBuilded);
    AnnounceNewQuest();
}

void QuestsJournal::AnnounceNewQuest() {
    if (_activeQuests.empty() || !_self) return;
    // Remembers a notice that can't be shown yet. ShowWaitingNotice comes back here, and the flag
    // stays set if the player's panel is still covered.
    _noticeWaits = !UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel);
    if (_noticeWaits) return;
    auto notice = std::make_shared<PopUpNotificationPanelOptions>();
    notice->UIElement = UIElement::NewQuestNotification;
    notice->LeavesWithMainPanel = true;
    // The notice can be clicked after the world was left, hence the weak hold.
    notice->ClickAction = [self = std::weak_ptr(_self)] {
        const auto journal = self.lock();
        if (!journal || UIManager::Instance().IsOpen(PanelType::QuestJournalPanel)) return;
        UIManager::Instance().Show(PanelType::QuestJournalPanel, std::make_shared<QuestJournalPanelOptions>(*journal));
    };
    UIManager::Instance().Show(PanelType::PopUpNotificationPanel, std::move(notice));
}

void QuestsJournal::ShowWaitingNotice() {
    if (_noticeWaits) AnnounceNewQuest();
}

// --- Starting

void QuestsJournal::ActivateQuest(std::shared_ptr<Quest> quest) {
    // Compares pointers, so only an object from this very list is removed. A separate copy with
    // the same id is caught by the check below.
    std::erase(_questsForActivation, quest);
    if (std::ranges::count(_activeQuests, quest->Id, &Quest::Id) > 0 || IsRecorded(quest->Id)) return;
    quest->StartQuest(_container->EngineEvents()->Time());
    _activeQuests.push_back(quest);
    // Subscribes before the backpack is credited: what the player already owns may finish the
    // quest at once, and OnQuestCompleted must hear of it.
    AddQuest(quest);
    for (const auto& condition : quest->QuestConditions) CreditBackpack(*condition);
    GameAnalyticsController::Instance().SendQuestGet(quest->Id);
    FirebaseAnalyticsController::Instance().SendQuestGet(quest->Id, quest->RequiredProgress());
    quest->CheckCompleting();
}

void QuestsJournal::AddQuest(const std::shared_ptr<Quest>& quest) {
    quest->QuestCompleted.Add(this, &QuestsJournal::OnQuestCompleted);
    ShowNotification = true;
    QuestActivated.Raise(quest);
}

void QuestsJournal::CreditBackpack(const QuestCondition& condition) {
    // Craft conditions are fed through the same class, so at a quest's start they are credited
    // from the backpack as well.
    const auto* collect = dynamic_cast<const QuestCollectCondition*>(&condition);
    if (!collect) return;
    const Item& item = *collect->RequiredItem;
    // Only the surplus over the progress so far is fed: with 7 owned and 5 counted, 2 are added.
    // With 3 owned nothing happens, so spending items never lowers the progress.
    const int owned = _playerController->Backpack().GetItemCount(item.ItemId, item.DecorId, !collect->IgnoreDecorId);
    if (owned > collect->CurrentProgress)
        Feed<QuestCollectCondition>(collect->ConditionType, item, owned - collect->CurrentProgress);
}

// What came out of a chest, or from a trader, is collected too. What the player brings along while the world is loaded
// counts with the next find: nobody could see the congratulations yet.
void QuestsJournal::CreditFinds() {
    if (!_container->World()->IsWorldBuilded()) return;
    for (const auto& quest : Quests(_activeQuests)) {
        // Asks for the Collect type alone, so what is found later doesn't pass for crafted.
        if (const QuestCondition* search = quest->FindCondition(ConditionType::Collect)) CreditBackpack(*search);
    }
}

bool QuestsJournal::HasSellers(const Quest& quest) const {
    return !(quest.FindCondition(ConditionType::BuyInVillage) && !NearestVillage()) &&
           !(quest.FindCondition(ConditionType::BuyInShop) && !RestApiClient::Instance().HasHost());
}

// Passes over quests that can't be done here. If the next is 31 and no village is found, it calls
// itself with 31 and tries what follows, until one can start or the chain ends. A village quest is
// built anew with the village found as its goal.
void QuestsJournal::ActivateAfter(int completedId) {
    const auto next = QuestSet::GetAvailableQuest(completedId, Record().CompletedQuests);
    if (!next) return;
    const bool leadsToVillage = next->Id == QuestSet::VillageQuestId;
    const std::optional<Vector2i> village = leadsToVillage ? NearestVillage() : std::nullopt;
    if ((leadsToVillage && !village) || !HasSellers(*next)) return ActivateAfter(next->Id);
    ActivateQuest(leadsToVillage ? QuestSet::GetVillageQuest(_playerController->CurrentPosWorld(), *village) : next);
}

std::optional<Vector2i> QuestsJournal::NearestVillage() const {
    Vector3i from = _playerController->CurrentPosChunk();
    // Villages are looked for in the other dimension's coordinates, so a position in the Nether is
    // translated first.
    if (IsInNether()) from = PortalManager::TranslateCoordinates(from, DimensionType::Nether).Position;
    Vector2i village;
    if (!WorldHelper::FindNearestVillage({from.x, from.z}, INT32_MAX, village)) return {};
    return village;
}

void QuestsJournal::OnItemArrived(const std::shared_ptr<Item>& item) {
    const auto isRecorded = [this](int id) { return IsRecorded(id); };
    const auto isThatItem = [&](const Quest::Activator& entry) {
        return entry.ItemId == item->ItemId && entry.StackCount <= item->StackCount();
    };
    Quests started;
    // One fitting entry of the ActivationSet is enough, but all quests in DependsOnIds must be
    // completed. A stack of 3 meets an entry that asks for 2. The hits are gathered first, because
    // ActivateQuest erases from the list walked here.
    for (const auto& quest : _questsForActivation) {
        if (std::ranges::any_of(quest->ActivationSet, isThatItem) &&
            std::ranges::all_of(quest->DependsOnIds, isRecorded))
            started.push_back(quest);
    }
    for (const auto& quest : started) ActivateQuest(quest);
    // Not at once: what is picked up is counted right after it has arrived.
    Engine::RunOnMain([self = std::weak_ptr(_self)] {
        if (const auto journal = self.lock()) (*journal)->CreditFinds();
    });
}

// --- What the player did

template <class Condition, class... Action>
void QuestsJournal::Feed(ConditionType type, const Action&... action) {
    if (!_playerController) return;
    // A copy, since a reward that arrives in the backpack may start a quest.
    for (const auto& quest : Quests(_activeQuests)) {
        for (const auto& condition : quest->QuestConditions) {
            // The type is compared as well as the class, since Collect and Craft goals share one
            // class and would otherwise both advance.
            auto* ofThatKind = condition->ConditionType == type ? dynamic_cast<Condition*>(condition.get()) : nullptr;
            if (ofThatKind) ofThatKind->Update(action...);
        }
    }
    // Finished quests are removed only now, after the conditions have been updated, because
    // OnQuestCompleted still looks them up in the active list.
    CheckCompleted();
}

void QuestsJournal::ProcessCollect(const Item& item, int count) {
    Feed<QuestCollectCondition>(ConditionType::Collect, item, count);
}

void QuestsJournal::ProcessCraft(const Item& item, int count) {
    Feed<QuestCollectCondition>(ConditionType::Craft, item, count);
}

void QuestsJournal::ProcessKill(EntityId id) {
    Feed<QuestKillCondition>(ConditionType::KillEntity, id);
}

void QuestsJournal::ProcessUseOnBlock(const Item* item, const BlockData& block) {
    Feed<QuestUseOnBlockCondition>(ConditionType::UseItemOnBlock, item, block);
}

void QuestsJournal::ProcessUseOnEntity(const Item& item, EntityId id) {
    Feed<QuestUseOnEntityCondition>(ConditionType::UseItemOnEntity, item, id);
}

void QuestsJournal::ProcessEat(const Item& item) {
    Feed<QuestEatCondition>(ConditionType::Eat, item);
}

void QuestsJournal::ProcessBuy(ConditionType where) {
    Feed<QuestBuyCondition>(where);
}

// --- Ending

void QuestsJournal::OnQuestCompleted(Quest& quest) {
    // Detached first, so that one quest can't be booked twice.
    quest.QuestCompleted.Remove(this, &QuestsJournal::OnQuestCompleted);
    // The event brings a plain reference, while listeners get the shared pointer. It is found in
    // _activeQuests, so a quest must not leave that list before this has run.
    const auto completed = *std::ranges::find(_activeQuests, &quest, &std::shared_ptr<Quest>::get);
    QuestCompleted.Raise(completed);
    // Noted as owed before the server is asked, so a failed request loses nothing.
    Record().UncollectedQuestsGold.push_back(quest.Id);
    RequestGold({quest.Id});

    GameAnalyticsController::Instance().SendQuestComplete(quest.Id);
    // Only the first quest can have begun with the world; of the others, old records don't tell the start.
    if (quest.ActivationTick == 0 && quest.Id != 0) return;
    const double ticks = double(_container->EngineEvents()->Time()) - double(quest.ActivationTick);
    FirebaseAnalyticsController::Instance().SendQuestComplete(quest.Id, int64_t(ticks / IEngineEvents::TicksInSeconds));
    // A quest without conditions isn't finished by Feed, which would end with this call, so it is
    // made here.
    if (quest.QuestConditions.empty()) CheckCompleted();
}

// Finished quests leave the list before any follower starts, because ActivateAfter adds to
// _activeQuests and can lead back here through Feed; the inner call then finds none of them again.
// Each id is recorded before its follower is sought, since the choice of the next quest reads the
// completed ids.
void QuestsJournal::CheckCompleted() {
    std::vector<int> ids;
    for (const auto& quest : _activeQuests) {
        if (quest->IsComplete()) ids.push_back(quest->Id);
    }
    std::erase_if(_activeQuests, [](const auto& quest) { return quest->IsComplete(); });
    for (int id : ids) {
        Record().CompletedQuests.push_back(id);
        ActivateAfter(id);
    }
}

// Gold is owed until the server has credited it; what is still owed is asked for again when the world is next entered.
void QuestsJournal::RequestGold(const std::vector<int32_t>& questIds) {
    // The ids are captured as a copy: Begin passes the record's own list, from which this callback
    // erases. Only the ids of this request are struck off, so gold earned in the meantime stays
    // owed. The balance is taken over even when the journal is gone.
    const auto onCredited = [self = std::weak_ptr(_self), questIds](int, const CoinsViewModel& balance) {
        IServiceLocator::Current().CoinsController()->SyncCoinsAmount(balance);
        const auto journal = self.lock();
        if (!journal) return;
        for (int32_t id : questIds) std::erase((*journal)->Record().UncollectedQuestsGold, id);
    };
    const auto ask = [questIds, onCredited] {
        RestApiClient::Instance().RequestCoinsForQuests(QuestRewardsEditModel{.QuestIds = questIds}, onCredited,
                                                        [](int) {});
    };
    CoinsController* purse = _container->CoinsController();
    // With a purse, the request waits until no bill is open; without one it goes out at once. A
    // failure changes nothing, and the ids stay owed.
    purse ? purse->Cashier().WhenNoBillIsOpen(ask, [](int) {}) : ask();
}

}  // namespace Vantor::Cubora
