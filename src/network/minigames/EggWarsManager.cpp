/*
 * Plays the local side of a match in which a team lives as long as its egg. Greet describes the
 * map to the server, and the InitEggWars that comes back sets up goods, signs and the time before
 * a return. Health messages then drive the cycle of death, request and return, with _resurrection
 * holding the pending offer. A BrokenEgg for the own team ends that cycle through _eggIsBroken.
 * Panels and other listeners are reached through events, and the death animation decides when some
 * of them may open.
 */
#include "network/minigames/EggWarsManager.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/Localized.h"
#include "network/minigames/BedWarsManager.h"
#include "network/minigames/PlayerReports.h"
#include "network/minigames/Spectator.h"
#include "network/minigames/Teams.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/SkinId.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/ReportNames.h"
#include "shared/messages/ItemMessages.h"
#include "shared/messages/MinigameMessages.h"
#include "tileentities/SignGO.h"
#include "ui/UIManager.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

static void ShowStats(MinigameStatsState state) {
    auto options = std::make_shared<MinigameStatsPanelOptions>();
    options->State = state;
    UIManager::Instance().Show(PanelType::MinigameStatsPanel, std::move(options));
}

EggWarsManager::EggWarsManager(IServiceLocator* container) : MinigameManager(container) {
    // Applies until an InitEggWars message names another timeout; a zero there leaves this value
    // in place.
    SilenceTimeout = 6;
}

EggWarsManager::~EggWarsManager() = default;

UIElement EggWarsManager::UIHeader() const {
    return UIElement::EggWarsHeader;
}
UIElement BedWarsManager::UIHeader() const {
    return UIElement::BedWarsHeader;
}

std::string EggWarsManager::GetDeathMessage(Team team) const {
    return Localized(UIElement::EggWasDestroyedMessage, Utils::ToTeamName(team));
}
std::string BedWarsManager::GetDeathMessage(Team team) const {
    return Localized(UIElement::BedWasDestroyedMessage, Utils::ToTeamName(team));
}

// --- Life

void EggWarsManager::Init(ClientPlayerController* player) {
    MinigameManager::Init(player);
    player->UpgradeInitialized.Add(this, &EggWarsManager::OnUpgradeInitialized);
}

// The server learns from the players what their map is like.
void EggWarsManager::Greet() {
    MinigameManager::Greet();
    const WorldData& world = Container->GameData()->WorldData;
    InitEggWarsMessage map;
    map.Distributors = world.Distributors;
    map.Eggs = world.TeamSacredObjectPoints;
    map.TeamSpawnPoints = world.TeamSpawnPoints;
    // The call is virtual, so bed wars announces its own mode through this same code.
    map.MultiplayerType = MultiplayerType();
    Send(map);
}

void EggWarsManager::Dispose() {
    MinigameManager::Dispose();
    // Comes before the containers are emptied, so a panel still offering a return is told that the
    // offer is off.
    CancelResurrection();
    while (!_eggSigns.empty()) RemoveEggSign(_eggSigns.begin()->first);
    // An empty _distributors also makes the next InitEggWars count as the first, which prices
    // goods and puts up signs again.
    _distributors.clear();
    _products.clear();
    FirebaseAnalyticsController::Instance().ResetWarsTradersUpgradeCounters();
    FirebaseAnalyticsController::Instance().ResetWarsPotionsCounters();
}

// Who stands somewhere for long is in nobody's way at home.
void EggWarsManager::OnTick(int64_t tick) {
    MinigameManager::OnTick(tick);
    // The starting point itself is exempt, so a player who idles there isn't teleported to where
    // he already stands.
    if (!IsMinigameInProgress() || Player->Deceased() || Player->CurrentPosWorld() == TeamSpawnPoint) return;
    // With the last place sent at second 300, the player is taken home on the first tick after
    // second 420.
    if (Engine::Clock::Now() - Reports().LastPlaceSent() > INACTIVITY_TELEPORT_TIMEOUT) TeleportPlayerToStartingPoint();
}

void EggWarsManager::OnReconnectCancel() {
    MinigameManager::OnReconnectCancel();
    FirebaseAnalyticsController::Instance().SendWarsQuit(WarsQuitStatus::ByDisconect, SecondsSinceStart(),
                                                         MultiplayerType());
}

void EggWarsManager::OnItemUsed(const Item& item) {
    MinigameManager::OnItemUsed(item);
    if (item.ItemId == ItemId::Potion)
        FirebaseAnalyticsController::Instance().SendWarsPotionUsed(item, MultiplayerType());
}

void EggWarsManager::HandleReceivedMessage(MessageSource data) {
    MinigameManager::HandleReceivedMessage(data);
    switch (TypeOf(data)) {
        // Only the player's own Hello counts, and only while a request is open; those of others
        // pass without effect.
        case MessageType::Hello:
            // The old line may have lost the question.
            if (_hasAskedForResurrection && HelloMessage::Deserialize(data).UserId == UserId()) SendResurrect();
            return;
        case MessageType::InitEggWars: return OnInitEggWars(InitEggWarsMessage::Deserialize(data));
        case MessageType::BrokenEgg: return OnBrokenEgg(BrokenEggMessage::Deserialize(data));
        case MessageType::UpgradeDistributor:
            return OnUpgradeDistributor(UpgradeDistributorMessage::Deserialize(data).Distributor);
        default: return;
    }
}

void EggWarsManager::StartGame() {
    MinigameManager::StartGame();
    // A start message that isn't the initial one stops here, so that joining the same match again
    // doesn't report a second start.
    if (!IsLastGameStartMessageInitial()) return;
    const IGameSettings& settings = *Container->GameSettings();
    FirebaseAnalyticsController::Instance().SendWarsStart(
        PlayersInRoom(), TeamName(), settings.GetSavedSkinIdForCurGender(), settings.Gender() == SkinId::Girl,
        WaitTime(), PlayersInTeam(), MultiplayerType());
}

void EggWarsManager::EndGame(const EndGameMessage& message) {
    // Without a result of one's own nothing is reported, but the base class still ends the game
    // below.
    if (const auto result = OwnResult(message)) {
        const int iron = ItemsPickedUp[ItemId::Iron_Ingot], gold = ItemsPickedUp[ItemId::Gold_Ingot],
                  diamonds = ItemsPickedUp[ItemId::Diamond];
        FirebaseAnalyticsController::Instance().SendWarsFinish(*result, SecondsSinceStart(), iron, gold, diamonds,
                                                               PlayersInTeam(), TeamName(), MultiplayerType());
        GameAnalyticsController::Instance().SendWarsResult(*Container->GameData(), *result, TeamName(), PlayersInTeam(),
                                                           iron, gold, diamonds, MultiplayerType());
    }
    // Comes last, so the reports above read pickups and playing time before the base class ends
    // the match.
    MinigameManager::EndGame(message);
}

// --- Death and return

void EggWarsManager::OnOwnHealth(const UpdateHealthMessage& message) {
    // The check for Deceased keeps a second message with zero health from starting another death
    // and replacing the pending offer.
    if (message.Health <= 0 && !Player->Deceased()) return OnDeath();
    // Full health is the mark of a return: with a MaxHealth of 20, a message with 20 brings a
    // deceased player back and one with 19 doesn't. After the own egg is broken, no message does.
    if (message.Health > 0 && message.Health == message.MaxHealth && Player->Deceased() && !_eggIsBroken)
        OnResurrected();
}

void EggWarsManager::OnHealthOf(Spectator& player, const UpdateHealthMessage& message) {
    if (message.Health <= 0) return player.Die(false);
    // No state is checked first, so Resurrect is also called for a player who is alive and merely
    // has full health again.
    if (message.Health == message.MaxHealth) player.Resurrect();
}

void EggWarsManager::OnDeath() {
    // Asked once, before the player is moved: the cause of death, the fate of his items and the
    // moment the offer appears all depend on it.
    const bool fellOut = HasFallenOut();
    _resurrection = std::make_shared<MinigameResurrectPanelOptions>();
    _resurrection->CauseOfDeath = fellOut ? DamageType::Falling : Player->LastDamageType();
    // A hitter id of 0 stands for nobody, so such a death counts as self-inflicted, just like one
    // by the player's own id.
    _resurrection->IsSelfInflictedDeath = LastHitterId == UserId() || LastHitterId == 0;
    if (const auto hitter = NicknamesOfPlayers.find(LastHitterId); hitter != NicknamesOfPlayers.end())
        _resurrection->HitterNickname = hitter->second;
    _resurrection->DeathTime = Engine::Clock::LocalTicks();
    _resurrection->ResurrectTimeout = _resurrectTimeout;
    _resurrection->ResurrectActivated.Add(this, &EggWarsManager::AskForResurrection);

    // Someone who fell out loses his things for good; otherwise they are thrown where he died.
    // Either way this happens before any teleport, or they would land at the starting point.
    fellOut ? LoseEverything() : ScatterEverything();
    UIManager::Instance().ReturnToMainPanel();
    Player->SetDeceased(true);
    if (fellOut) {
        TeleportPlayerToStartingPoint();  // down there is nothing to see
        return ResurrectRequest.Raise(_resurrection);
    }
    // Set before PlayDeath, because OnOwnEggBroken reads it to decide who opens the death panel.
    // The offer to return waits for OnDeathAnimationFinished.
    _deathAnimationIsPlaying = true;
    PlayDeath();
}

void EggWarsManager::LoseEverything() {
    for (const IArmor::Piece& piece : IArmor::Slots(Player->Armor().ArmorItems()))
        if (piece) Player->Armor().Disarm(piece.get(), {.send = true});
    // The loop walks a copy, as removing a stack can change the backpack's own list; the copied
    // pointers also keep each stack alive during its removal.
    for (const std::shared_ptr<Item>& stack : std::vector(Player->Backpack().GetItems())) RemoveFromInventory(*stack);
    Player->Backpack().ClearInventory();
}

void EggWarsManager::ScatterEverything() {
    // Armour comes off before the backpack is read, so whatever Disarm puts there is thrown as
    // well.
    for (const IArmor::Piece& piece : IArmor::Slots(Player->Armor().ArmorItems()))
        if (piece) Player->Armor().Disarm(piece.get());
    Player->ThrowItems(Player->Backpack().GetItems());
}

void EggWarsManager::OnDeathAnimationFinished() {
    _deathAnimationIsPlaying = false;
    // A broken egg outranks a pending return, since the egg may have been destroyed while the
    // animation played.
    if (_eggIsBroken) return ShowDeathPanel(_eggDestroyer);
    if (_resurrection) return ResurrectRequest.Raise(_resurrection);
    UIManager::Instance().ReturnToMainPanel();  // he was brought back while he fell
}

void EggWarsManager::AskForResurrection() {
    _hasAskedForResurrection = true;
    SendResurrect();
}

void EggWarsManager::SendResurrect() {
    ResurrectMessage message;
    message.UserId = UserId();
    Send(message);
}

void EggWarsManager::OnResurrected() {
    // The teleport comes first, so that the place sent at the end is the starting point and not
    // the spot where he died.
    TeleportPlayerToStartingPoint();
    Player->SetDeceased(false);
    Player->EnterMinigameAfterDeathMode(false);
    // If the death animation is still playing, OnDeathAnimationFinished will find no offer and
    // won't open the panel for someone already alive.
    CancelResurrection();
    Reports().SendPlace(true);  // the others wait for it, even if he was beaten right here
}

void EggWarsManager::CancelResurrection() {
    _hasAskedForResurrection = false;
    // The panel shares these options, so dropping the pointer wouldn't reach it; the flag does.
    // With nothing pending, a call only clears the request.
    if (const auto cancelled = std::exchange(_resurrection, nullptr)) cancelled->ShouldBeCanceled = true;
}

// --- Eggs

bool EggWarsManager::IsDestroyableSacredObject(Vector3i position, ItemId itemId, uint8_t decorId) const {
    // Before the greeting has given the player a team, nothing is destroyable, as own and foreign
    // eggs can't be told apart.
    if (itemId != ItemId::Furniture || HelloData.Team == Team::None) return false;
    const auto& eggs = Container->GameData()->WorldData.TeamSacredObjectPoints;
    const auto isEgg = [&](const auto& egg) { return egg.second == position; };
    const auto isOfOthers = [&](const auto& egg) {
        return egg.first != HelloData.Team && static_cast<uint8_t>(Utils::ToDecorColor(egg.first)) == decorId;
    };
    // Two conditions must hold: the cell is the place of an egg, and its decor has the colour of
    // another team that has one. A block in the player's own colour therefore fails the second.
    return std::ranges::any_of(eggs, isEgg) && std::ranges::any_of(eggs, isOfOthers);
}

void EggWarsManager::OnInitEggWars(const InitEggWarsMessage& message) {
    if (message.ReconnectTimeoutInSec != 0) SilenceTimeout = message.ReconnectTimeoutInSec;
    // Taken before the loop fills _distributors. A repeated message only refreshes the
    // distributors and leaves prices, signs and room data as they are.
    const bool isRepeated = !_distributors.empty();
    for (const DistributorData& distributor : message.Distributors) {
        _distributors[distributor.Position] = distributor;
        DistributorUpgraded.Raise(distributor);  // perhaps while the line was broken
    }
    if (isRepeated) return ConfigureEntities();

    // Prices must exist before ConfigureEntities runs, or the shopkeepers already standing in the
    // world would find no list.
    PriceGoods(message.Goods);
    ConfigureEntities();
    // Entities that appear later are configured through this event, those already present by the
    // call above. Removing the old subscription first keeps an entity from being configured twice
    // when this part runs again after Dispose.
    Container->SpawnManager()->Inited.RemoveAllOf(this);
    Container->SpawnManager()->Inited.Add(this, &EggWarsManager::OnEntityInited);
    for (const auto& [team, egg] : Container->GameData()->WorldData.TeamSacredObjectPoints) ShowEggSign(team, egg);
    _resurrectTimeout = message.ResurectTimeout;
    RoomInitialized.Raise(message.RoomSize, message.TeamsCount);
}

void EggWarsManager::ShowEggSign(Team team, Vector3i egg) {
    // One sign per team: a second call would otherwise take another from the pool and lose hold of
    // the first.
    if (_eggSigns.contains(team)) return;
    const auto& starts = Container->GameData()->WorldData.TeamSpawnPoints;
    const auto start = starts.find(team);
    // Points from the egg to the team's start, and the sign is turned by it. An egg at (10, 5, 3)
    // and a start at (40, 5, 3) give (30, 0, 0); a team without a start gives zero.
    const Vector3i way = start == starts.end() ? Vector3i::Zero : start->second - egg;
    const Engine::Ref<SignGO> sign = Container->PoolManager()->GetSignGO();
    if (!sign) return;
    sign->Show("(" + Utils::ToTeamName(team) + ")", Utils::ToV3(egg + Vector3i::Up), Utils::ToFourDirections(way));
    _eggSigns[team] = sign;
}

void EggWarsManager::RemoveEggSign(Team team) {
    // extract removes the entry even if its reference is empty, which is what lets the loop in
    // Dispose come to an end.
    const auto sign = _eggSigns.extract(team);
    if (sign && sign.mapped()) Container->PoolManager()->Put(sign.mapped().Get());
}

void EggWarsManager::OnBrokenEgg(const BrokenEggMessage& message) {
    // After the end of the match, or without a losing team, the message changes nothing.
    if (HasEnded() || message.LosingTeam == Team::None) return;
    RemoveEggSign(message.LosingTeam);
    if (message.LosingTeam == HelloData.Team) OnOwnEggBroken(message.KillingTeam);
    // A copy, since disposing of an entity may change Spectators during the loop.
    const auto players = Spectators;
    for (const auto& [id, player] : players) {
        if (player->Team() != message.LosingTeam) continue;
        Container->SpawnManager()->DisposeEntity(player->Chunk(), player);
        SpectatorStateChanged.Raise(id, false);
    }
}

void EggWarsManager::OnOwnEggBroken(Team destroyer) {
    SpectatorStateChanged.Raise(UserId(), false);  // also after a new line, when he was greeted again
    // The rest runs once: a repeated message neither replaces the first destroyer nor shows the
    // panels again.
    if (std::exchange(_eggIsBroken, true)) return;
    _eggDestroyer = destroyer;
    EggBroken.Raise();
    // The loss of the egg takes out a living player too. From here OnOwnHealth can't start a
    // death, as he is deceased, nor bring him back, as the egg is broken.
    Player->SetDeceased(true);
    CancelResurrection();
    ShowStats(MinigameStatsState::Empty);
    // During the death animation the panel is left to OnDeathAnimationFinished, which takes the
    // team from _eggDestroyer.
    if (!_deathAnimationIsPlaying) ShowDeathPanel(destroyer);
}

}  // namespace Vantor::Cubora
