/*
 * Plays the client's half of a team game, in which the server decides health, hits, items and
 * results. Nearly everything enters through HandleReceivedMessage: the base class handles a
 * message first, then the matching handler here turns it into health, knockback, items or panels.
 * Two flags steer this: _inProgress lies between the start and the end of the game, and _hasEnded,
 * once set, makes a late start count for nothing. When the line breaks, the player is asked; if he
 * agrees, his inventory is emptied and a loading screen stays up until the server greets him again
 * or the game ends.
 */
#include "network/minigames/MinigameManager.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/ai/IDropManager.h"
#include "environment/DayNightTimeManager.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "items/DropableItem.h"
#include "items/ItemSet.h"
#include "network/minigames/DataMapper.h"
#include "network/minigames/Spectator.h"
#include "network/minigames/Teams.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/ItemHandling.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/controllers/PlayerDamageController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/ReportNames.h"
#include "shared/messages/ItemMessages.h"
#include "shared/messages/MinigameMessages.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Ticks.h"
#include "ui/DialogPanelOptions.h"
#include "ui/UIManager.h"
#include "ui/hud/DeathPanelOptions.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

namespace {

// CheckHeight deals CHASM_DAMAGE once per check, so this number also sets how fast the chasm
// wounds. The half second named in the header corresponds to 20 ticks a second.
constexpr int TicksBetweenHeightChecks = 10;

// The division cuts off the fraction, so 1.9 seconds gives 1. The argument has to come from the
// same clock as LocalTicks, or the difference means nothing.
int64_t SecondsSince(int64_t localTicks) {
    return (Engine::Clock::LocalTicks() - localTicks) / TicksPerSecond;
}

void LeaveWorld() {
    IServiceLocator::Current().LeaveWorldRequest();
}

// The opposite team sits half the circle away. Teams count from 1, hence the -1 and +1 around the
// modulo: of four teams, team 4 has index 3, (3 + 2) % 4 is 1, and the opponent is team 2. With
// two teams, 1 and 2 face each other. Other counts have no opposite here and give None.
Team OpponentOf(Team team, size_t teamsCount) {
    if (team == Team::None || (teamsCount != 2 && teamsCount != 4)) return Team::None;
    const size_t index = static_cast<size_t>(team) - 1;
    return static_cast<Team>((index + teamsCount / 2) % teamsCount + 1);
}

}  // namespace

// --- Life

void MinigameManager::Init(ClientPlayerController* player) {
    BaseMultiplayerModeManager::Init(player);
    SubscribeToEvents();
    _reconnectAccepted.Add(this, &MinigameManager::AcceptReconnect);
    _reconnectDeclined.Add(this, &MinigameManager::OnReconnectCancel);
    _deathAnimationFinished.Add(this, [this] {
        // The flight has left the view turned to the ground.
        Player->SyncFaceDirectionOfPlayerMobAndCamera(ClientPlayerController::SyncDirType::CameraDirToPlayerMobDir);
        // The end of the game and Dispose both clear _inProgress, so a camera flight that outlasts
        // either of them only sets the view right and leads to nothing more.
        if (_inProgress) OnDeathAnimationFinished();
    });
    LookAtOpponents();
    GameAnalyticsController::Instance().SendMinigameEnter(TeamName(), PlayersInTeam());
}

void MinigameManager::PrepareWorld() {
    BaseMultiplayerModeManager::PrepareWorld();
    Player->PrepareForMultiplayerMiniGame();
    Container->DayNightTime()->EnableAlwaysDay();
    // The flag is static and so holds for drops outside this game too; Dispose has to set it back,
    // or the next world would inherit it.
    DropableItem::MortalDrop = false;
}

void MinigameManager::Dispose() {
    BaseMultiplayerModeManager::Dispose();
    // Besides stopping the death sequence, this silences ReportHit, which sends nothing while no
    // game is in progress.
    _inProgress = false;
    DropableItem::MortalDrop = true;
    DropSubscriptions();
}

void MinigameManager::OnTick(int64_t tick) {
    BaseMultiplayerModeManager::OnTick(tick);
    // Without a team there is no start to send the player back to, so the check waits for the
    // greeting that names one.
    if (tick % TicksBetweenHeightChecks == 0 && HelloData.Team != Team::None && !Player->Deceased()) CheckHeight();
}

// The limit itself counts as fallen: at a height of exactly 1 the player is out.
bool MinigameManager::HasFallenOut() const {
    return Player->TrPosition().y <= DEATH_HEIGHT;
}

void MinigameManager::CheckHeight() {
    if (!HasFallenOut()) return;
    // Outside the running game a fall costs nothing and leads back to the start. During it, the
    // fall is reported to the server as a hit by nobody, again at each check while the player
    // stays down there; his health changes only when the server answers.
    if (!_inProgress) return TeleportPlayerToStartingPoint();
    OnReceiveDamage(CHASM_DAMAGE, {});
}

// --- The room

void MinigameManager::OnHello(const HelloMessage& hello, Team teamBefore) {
    // emplace keeps the first entry, so a player who is greeted again under another name stays
    // listed under the old one.
    NicknamesOfPlayers.emplace(hello.UserId, hello.NickName);
    if (hello.UserId != UserId()) return;
    FinishReconnect();
    // A server may start the game before it tells the team.
    if (!_inProgress || hello.Team != teamBefore) TeleportPlayerToStartingPoint();
}

// The game that the player belonged to has ended while the line was broken.
void MinigameManager::LeaveOtherRoom() {
    SendDisconnectMessage();
    Dispose();
    // The game's name is localised by itself and then put in place of the marker inside the
    // localised sentence.
    ShowWayOut(ReplaceAll(Localized(UIElement::MinigameEnded), "MINIGAME_TYPE", Localized(UIHeader())));
}

void MinigameManager::TeleportPlayerToStartingPoint() {
    // A team without an entry here is logged, and the player stays where he is.
    const auto& starts = Container->GameData()->WorldData.TeamSpawnPoints;
    const auto start = starts.find(HelloData.Team);
    if (start == starts.end()) return DebugVantor::LogError("Unhandled team - " + ToString(HelloData.Team));
    Player->Teleportation().TeleportTo(start->second);
    // After the move, because the direction to the opponents depends on where the player stands.
    LookAtOpponents();
}

// The number of start points serves as the number of teams. If no opponent comes of it, the view
// is left as it was.
void MinigameManager::LookAtOpponents() const {
    const auto& starts = Container->GameData()->WorldData.TeamSpawnPoints;
    const auto opponents = starts.find(OpponentOf(HelloData.Team, starts.size()));
    if (opponents != starts.end()) Player->LookAtTarget(Utils::ToV3(opponents->second));
}

void MinigameManager::AddSpectator(const HelloMessage& hello) {
    BaseMultiplayerModeManager::AddSpectator(hello);
    Spectator* added = FindSpectator(hello.UserId);
    if (!added) return;
    // A player may be greeted more than once, for example after a reconnect. If the same spectator
    // is found again, a second handler would report each of his hits twice.
    added->ReceiveDamage.RemoveAllOf(this);
    added->ReceiveDamage.Add(this, &MinigameManager::OnSpectatorHit);
    if (Container->GameData()->WorldData.LoadWholeWorld) added->SetCanBeVisible(true);
}

// With the whole world loaded, AddSpectator has already made everyone visible. Otherwise a
// spectator may be seen only while the chunk he stands in is there.
void MinigameManager::UpdateVisibleSpectators() {
    if (Container->GameData()->WorldData.LoadWholeWorld) return;
    for (const auto& [id, spectator] : Spectators) spectator->SetCanBeVisible(spectator->Chunk() != nullptr);
}

// Spectators leaves out the local player, hence the 1. With him in team 1, two spectators of team
// 1 and one of team 2, the result is 3.
int MinigameManager::PlayersInTeam() const {
    return 1 + int(std::ranges::count_if(
                   Spectators, [this](const auto& player) { return player.second->Team() == HelloData.Team; }));
}

std::string MinigameManager::TeamName() const {
    return Utils::ToTeamName(HelloData.Team);
}

UIElement MinigameManager::NicknameMessage() const {
    return UIElement::AboutNickNameMainMenu;
}

// --- A broken line

void MinigameManager::HandleReconnect(bool) {
    auto dialog = std::make_shared<TwoButtonPanelOptions>();
    dialog->MessageText = Localized(UIElement::ReconnectMessage);
    dialog->OkButtonText = Localized(UIElement::Reconnect);
    dialog->OkButtonAction = _reconnectAccepted.Weak();
    dialog->CancelButtonText = Localized(UIElement::Exit);
    dialog->CancelButtonAction = _reconnectDeclined.Weak();
    Ask(std::move(dialog));
}

void MinigameManager::AcceptReconnect() {
    UIManager::Instance().RaiseBackClicked(false);
    // Has to come before Client().Reconnect, which empties the send queue. The other way round,
    // messages about the emptied inventory could go out on the new line and spoil what the server
    // still holds for the player.
    OnReconnect();
    UIManager::Instance().LoadingScreenPanel().OpenBlocker(Localized(UIElement::Reconnecting),
                                                           CancelStrategy::LeaveWorld);
    constexpr bool AfterASleep = false;
    // Without the sleep, ReconnectStarted is raised within this call, so the blocker must already
    // be open.
    Client().Reconnect(AfterASleep);
}

void MinigameManager::FinishReconnect() {
    UIManager::Instance().LoadingScreenPanel().Advance(LoadingScreenType::Blocker);
    UIManager::Instance().LoadingScreenPanel().CloseIfFinished();
}

// The server gives the things back. What taking them off says to the server is dropped with the old line.
void MinigameManager::OnReconnect() {
    BaseMultiplayerModeManager::OnReconnect();
    Player->ClearInventory();
}

void MinigameManager::OnReconnectCancel() {
    LeaveWorld();
}

// --- The game

void MinigameManager::StartGame() {
    // Set before the event, so that listeners who ask IsMinigameInProgress get the new answer.
    _inProgress = true;
    MinigameStateChanged.Raise(WorldState::InGame);
    GameAnalyticsController::Instance().SendMinigameStart(TeamName(), PlayersInTeam());
}

void MinigameManager::EndGame(const EndGameMessage& message) {
    ShowResults(message);
}

void MinigameManager::ShowResults(const EndGameMessage& message) const {
    auto results = std::make_shared<MinigameResultsPanelOptions>();
    results->PlayerResultDatas = message.Results;
    results->PlayerId = UserId();
    UIManager::Instance().Show(PanelType::MinigameResultsPanel, std::move(results));
}

// The end of the flight goes a long way round: the camera calls finish, finish schedules the event
// on the main thread, and the handler from Init turns the view and calls OnDeathAnimationFinished
// if the game still runs.
void MinigameManager::PlayDeath() {
    constexpr float CameraSpeed = 5;
    Player->PlayerMob().PlayDeathAnimation();
    // What follows waits until the camera is the player's again.
    const auto finish = [finished = _deathAnimationFinished.Weak()] { ScheduleToMainThread(finished); };
    Player->Camera()->SpiralMoveAroundPoint(
        *Player->Head(),
        {.startSpeed = CameraSpeed, .hideUI = true, .activateInputOnComplete = true, .onComplete = finish});
}

void MinigameManager::ShowDeathPanel(Team team) {
    auto panel = std::make_shared<DeathPanelOptions>();
    panel->MessageText = GetDeathMessage(team);
    panel->OkButtonText = Capitals(Localized(UIElement::Spectate));
    // The button keeps a reference to the player that can be tested, and not this object, since
    // the panel may still be open when either is gone.
    panel->OkButtonAction = [player = Engine::Ref(Player)] {
        UIManager::Instance().RaiseBackClicked(false);
        if (player) player->EnterMinigameAfterDeathMode(true);
    };
    panel->CancelButtonText = Localized(UIElement::MainMenuButton);
    panel->CancelButtonAction = LeaveWorld;
    UIManager::Instance().ReturnToMainPanel();
    UIManager::Instance().Show(PanelType::DeathPanel, std::move(panel));
}

int64_t MinigameManager::SecondsSinceStart() const {
    return SecondsSince(GameStartedTime());
}

int MinigameManager::WaitTime() const {
    // A time of 0 means that no greeting has come; without the test, the wait would be counted
    // from tick 0.
    return LastReceivedHelloForPlayer() ? int(SecondsSince(LastReceivedHelloForPlayer())) : -1;
}

std::optional<MinigameResult> MinigameManager::OwnResult(const EndGameMessage& message) const {
    const auto own = std::ranges::find(message.Results, UserId(), &PlayerResultData::UserId);
    if (own == message.Results.end()) return {};
    const bool hadOpponents =
        std::ranges::any_of(message.Results, [&](const PlayerResultData& other) { return other.Team != own->Team; });
    // Tested before IsWinner, which then no longer matters: if the results hold two players and
    // both are in team 1, each of them has an automatic win, whatever their flags say.
    if (!hadOpponents) return MinigameResult::AutoWin;
    return own->IsWinner ? MinigameResult::Win : MinigameResult::Defeat;
}

// --- What the server tells

void MinigameManager::HandleReceivedMessage(MessageSource data) {
    const MessageType type = TypeOf(data);
    if (type == MessageType::Hello) {
        const auto hello = HelloMessage::Deserialize(data);
        const bool hasRoom = HelloData.RoomId != Guid::Empty;
        // Only the player's own greeting can tell of another room, and only once he has had one;
        // an empty room id means that this is the first. Returning here keeps the base class from
        // taking over the new room's data.
        if (hello.UserId == UserId() && hasRoom && hello.RoomId != HelloData.RoomId) return LeaveOtherRoom();
        // Taken before the base class handles the greeting, which may replace HelloData. OnHello
        // needs the old team to see whether it has changed.
        const Team teamBefore = HelloData.Team;
        BaseMultiplayerModeManager::HandleReceivedMessage(data);
        return OnHello(hello, teamBefore);
    }
    BaseMultiplayerModeManager::HandleReceivedMessage(data);
    switch (type) {
        case MessageType::Hit: return OnHit(HitMessage::Deserialize(data));
        case MessageType::StartGame:
            // A start that arrives after the results would otherwise set _inProgress again and
            // reopen a finished game.
            if (!_hasEnded) StartGame();
            return;
        case MessageType::EndGame: return OnEndGame(EndGameMessage::Deserialize(data));
        case MessageType::UpdateHealth: return OnUpdateHealth(UpdateHealthMessage::Deserialize(data));
        case MessageType::ReceiveItem: {
            const MinigameItem record = ReceiveItemMessage::Deserialize(data).Item;
            return Keep(DataMapper::CreateItem(record, record.StackCount));
        }
        case MessageType::UpdateInventory: return OnUpdateInventory(UpdateInventoryMessage::Deserialize(data));
        default: return;
    }
}

void MinigameManager::OnEndGame(const EndGameMessage& message) {
    // exchange sets the flag and returns the old value, so the first message passes and a second
    // one stops here, without a second results panel.
    if (std::exchange(_hasEnded, true)) return DebugVantor::Log("The game server ended a game twice");
    _inProgress = false;
    // If the game ends during a reconnect, no further greeting is needed to take the loading
    // screen away.
    FinishReconnect();
    MinigameStateChanged.Raise(WorldState::GameEnded);
    EndGame(message);
}

void MinigameManager::OnHit(const HitMessage& message) {
    // A TargetId of 0 marks harm done by the world, and UserId is then the victim. For player 7,
    // the pair UserId 7 and TargetId 0 is a fall, and LastHitterId becomes 7, his own id, by which
    // ReportDeath knows a fall. UserId 5 and TargetId 7 is a hit by player 5.
    const bool isFromWorld = message.TargetId == 0;
    const int64_t target = isFromWorld ? message.UserId : message.TargetId;
    if (target != UserId() || Player->Deceased()) return;
    LastHitterId = message.UserId;
    Player->PlayerMob().PlayerGo()->PlayBlinkOnHit();
    // Harm from the world makes the player blink but doesn't push him.
    if (isFromWorld || !_inProgress) return;

    const Engine::Vector3 direction(message.DirectionX, message.DirectionY, message.DirectionZ);
    UIManager::Instance().ReturnToMainPanel();
    Player->Propel(direction.Normalised(), PlayerDamageController::KnockBackForce(message.Damage));
    // A hit without a direction has no sideways push, and so gets no lift either.
    if (direction != Engine::Vector3::Zero) Player->Propel(Engine::Vector3::Up, PlayerDamageController::UpPropelForce);
    auto arrow = std::make_shared<DamagePanelOptions>();
    arrow->Player = Player;
    arrow->Direction = direction;
    UIManager::Instance().Show(PanelType::DamagePanel, std::move(arrow));
}

void MinigameManager::OnUpdateHealth(const UpdateHealthMessage& message) {
    if (message.UserId != UserId()) {
        Spectator* other = FindSpectator(message.UserId);
        return other ? OnHealthOf(*other, message) : void();
    }
    // Kept for OnItemUsed, which sends it along with a healing potion.
    _maxHealth = message.MaxHealth;
    HealthChanged.Raise(message.Health, message.MaxHealth);
    // After the end the health display still follows the server, but nobody dies any more.
    if (_hasEnded) return;
    // Deceased keeps a repeated message of zero health from reporting the same death twice. It is
    // read before OnOwnHealth, where a game may act on the death.
    if (message.Health <= 0 && !Player->Deceased()) ReportDeath();
    OnOwnHealth(message);
}

// --- Things

void MinigameManager::OnCollectItem(const CollectItemMessage& message) {
    // The request is answered, so OnPickedUp no longer has to hold back a new one for this thing.
    _askedFor.erase(message.Guid);
    // Before the base class, because TakeCollected needs the thing to be still among the drops.
    if (message.UserId == UserId()) TakeCollected(message.Guid);
    BaseMultiplayerModeManager::OnCollectItem(message);
}

// The server has given the player all of it.
void MinigameManager::TakeCollected(const Guid& guid) {
    IDropManager& drops = *Container->DropManager();
    // Counted before PickUp, while the item can still be looked up. A stack counts as one,
    // whatever its size.
    if (const auto item = drops.GetItem(guid)) ItemsPickedUp[item->ItemId]++;
    drops.PickUp(guid);
    const auto rest = drops.GetItem(guid);
    if (!rest) return;
    // What PickUp left behind can't stay under its old id, since for the server that drop has been
    // collected. A copy goes to Keep, which finds room for it or throws it anew.
    const auto stack = rest->Clone();
    drops.RemoveItem(guid);
    Keep(stack);
}

// What doesn't fit is thrown.
void MinigameManager::Keep(const std::shared_ptr<Item>& item) {
    if (!item) return;
    constexpr bool FromBackpack = true;  // as the server has it
    // Copied while the count is still whole, then split: with 10 in the stack and room for 6, item
    // keeps 6 and rest gets 4. The minimum holds the first part to the stack's size when there is
    // more room than needed.
    const auto rest = item->Clone();
    item->SetStackCount(std::min(Helper::CanSwapCount(*item, Player->Backpack()), item->StackCount()));
    rest->SetStackCount(rest->StackCount() - item->StackCount());
    if (item->StackCount() > 0) Player->Backpack().AddItem(item);
    if (rest->StackCount() > 0) Helper::ThrowItem(*Player, *rest, *Container, 0, FromBackpack);
}

void MinigameManager::OnUpdateInventory(const UpdateInventoryMessage& message) {
    Backpack& backpack = Player->Backpack();
    for (const MinigameItem& record : message.Items) {
        // A record with a count of 0 still stands for one item. A larger count is spread over
        // slots: 40 with a limit of 16 makes stacks of 16, 16 and 8, as long as slots are free.
        int left = std::max(record.StackCount, 1);
        while (left > 0 && backpack.GetFreeId() >= 0) {
            const auto stack = DataMapper::CreateItem(record, 1);
            // Without an item nothing would be taken off left, and the loop would not end.
            if (!stack) break;
            stack->SetStackCount(std::min(left, stack->MaxStackCount));
            left -= stack->StackCount();
            backpack.AddItem(stack);
        }
    }
    // The backpack has none of these.
    for (const MinigameItem* worn : {&message.Boots, &message.Leggings, &message.Chestplate, &message.Helmet})
        if (const auto piece = DataMapper::CreateItem(*worn, 1))
            Player->Armor().EquipArmor(piece.get(), {.fromSave = true});
}

}  // namespace Vantor::Cubora
