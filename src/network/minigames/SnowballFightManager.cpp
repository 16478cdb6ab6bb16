/*
 * Runs the client's side of a fight in which a player without health is out for good. Received
 * hits keep track of who struck last, and health messages lead to OnDeath for the player himself
 * or to Die for others. At the end the camera circles the last damager before the results appear.
 * The Deceased flag ties this together: it is set on the first death, and Dispose and EndGame
 * report a result only while it isn't set.
 */
#include "network/minigames/SnowballFightManager.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/Localized.h"
#include "network/minigames/Spectator.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/SkinId.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/ReportNames.h"
#include "shared/messages/ItemMessages.h"
#include "shared/messages/MinigameMessages.h"

namespace Vantor::Cubora {

UIElement SnowballFightManager::UIHeader() const {
    return UIElement::SnowballFightHeader;
}

// The same text whichever the team.
std::string SnowballFightManager::GetDeathMessage(Team) const {
    return Localized(UIElement::DeathMessage);
}

// --- Life

void SnowballFightManager::Greet() {
    MinigameManager::Greet();
    // The server is sent the drop and spawn points from the world data loaded here.
    const WorldData& world = Container->GameData()->WorldData;
    InitSnowballFightMessage map;
    map.DropPoints = world.DropPoints;
    map.TeamSpawnPoints = world.TeamSpawnPoints;
    Send(map);
}

void SnowballFightManager::Dispose() {
    // Leaving a running fight alive counts as Left; whoever is out has already been reported as
    // defeated. It is asked before the base class disposes of its own state.
    if (!Player->Deceased() && IsMinigameInProgress()) SendAnalyticsResult(MinigameResult::Left);
    MinigameManager::Dispose();
}

void SnowballFightManager::HandleReceivedMessage(MessageSource data) {
    MinigameManager::HandleReceivedMessage(data);
    if (TypeOf(data) == MessageType::Hit) {
        const auto hit = HitMessage::Deserialize(data);
        // A hit with a target makes its sender the last damager; one without a target clears him
        // only if it is his own. After 7 hits someone, a miss by 9 leaves 7, and a miss by 7
        // leaves 0.
        if (hit.TargetId != 0) {
            _lastDamagerInGameId = hit.UserId;
        } else if (hit.UserId == _lastDamagerInGameId) {
            _lastDamagerInGameId = 0;
        }
    }
    if (TypeOf(data) == MessageType::InitSnowballFight) {
        const auto room = InitSnowballFightMessage::Deserialize(data);
        // The message sent in Greet comes back with details of the room. A timeout of 0 means none
        // was given, and the present one stays.
        if (room.ReconnectTimeoutInSec != 0) SilenceTimeout = room.ReconnectTimeoutInSec;
        RoomInitialized.Raise(room.RoomSize, room.TeamsCount);
    }
}

void SnowballFightManager::StartGame() {
    MinigameManager::StartGame();
    // Only the first start message is reported, so a repeated one doesn't count as another fight.
    if (!IsLastGameStartMessageInitial()) return;
    const IGameSettings& settings = *Container->GameSettings();
    FirebaseAnalyticsController::Instance().SendSnowballStart(PlayersInRoom(), TeamName(),
                                                              settings.GetSavedSkinIdForCurGender(),
                                                              settings.Gender() == SkinId::Girl, WaitTime());
}

// --- Being out

void SnowballFightManager::OnOwnHealth(const UpdateHealthMessage& message) {
    if (message.Health > 0) return;
    SpectatorStateChanged.Raise(UserId(), false);
    // Health of 0 may be told more than once; the flag lets OnDeath, and with it the report of the
    // defeat, run a single time.
    if (!Player->Deceased()) OnDeath();
}

void SnowballFightManager::OnHealthOf(Spectator& player, const UpdateHealthMessage& message) {
    if (message.Health > 0) return;
    // Taken before Die, so that the event doesn't depend on the spectator's state afterwards.
    const int64_t id = player.UserId();
    player.Die(true);
    SpectatorStateChanged.Raise(id, false);
}

void SnowballFightManager::OnDeath() {
    Player->SetDeceased(true);
    Player->TakeItemInHand(nullptr);
    if (!IsMinigameInProgress()) return;
    SendAnalyticsResult(MinigameResult::Defeat);
    // After the death animation OnDeathAnimationFinished opens the panel. A player who has fallen
    // out gets no animation, so the panel is opened here directly.
    if (!HasFallenOut()) return PlayDeath();
    TeleportPlayerToStartingPoint();  // down there is nothing to see
    ShowDeathPanel(Team::None);
}

// --- The end

void SnowballFightManager::EndGame(const EndGameMessage& message) {
    constexpr float CameraSpeed = 2.5f;
    if (const auto result = OwnResult(message); result && !Player->Deceased()) SendAnalyticsResult(*result);
    Engine::Transform* hero = LastDamagerHead();
    if (!hero) return ShowResults(message);
    // The message is captured by value, because the camera is still moving when this method has
    // returned.
    _finaleFinished.Add(this, [this, message] { ShowResults(message); });
    Player->Camera()->SpiralMoveAroundPoint(
        *hero, {.startSpeed = CameraSpeed, .slowMo = true, .hideUI = true, .onComplete = _finaleFinished.Weak()});
}

Engine::Transform* SnowballFightManager::LastDamagerHead() const {
    // The player himself isn't looked up among the spectators. Null, for a damager who is missing
    // or not visible, makes EndGame show the results without the camera flight.
    if (_lastDamagerInGameId == UserId()) return Player->Head();
    const Spectator* damager = FindSpectator(_lastDamagerInGameId);
    return damager && damager->IsVisible() ? damager->Head() : nullptr;
}

void SnowballFightManager::SendAnalyticsResult(MinigameResult result) {
    FirebaseAnalyticsController::Instance().SendSnowballFinish(
        result, SecondsSinceStart(), ItemsReceived[ItemId::Snowball], PlayerHitsCount, PlayerShootsCount,
        PlayersInRoom(), ItemsPickedUp[ItemId::Potion], ItemsUsed[ItemId::Potion], TeamName());
    GameAnalyticsController::Instance().SendSnowballResult(*Container->GameData(), result, TeamName(),
                                                           PlayerShootsCount, PlayerHitsCount, PlayersInTeam());
}

}  // namespace Vantor::Cubora
