#pragma once
#include <optional>

#include "engine/maths/Maths.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "shared/types/WorldState.h"

namespace Vantor::Orbweave {
struct EndGameMessage;
struct HitMessage;
struct UpdateHealthMessage;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

class Item;
enum class MinigameResult : int32_t;

// What the server's team games have in common. The game tells the server what the player does, and the server decides
// what comes of it: health, hits, and whose the things are.
class MinigameManager : public BaseMultiplayerModeManager {
public:
    static constexpr float DEATH_HEIGHT = 1;  // who stands this low has fallen out of the map
    static constexpr float CHASM_DAMAGE = 4;  // every half second down there

    Engine::Event<WorldState> MinigameStateChanged;
    // A player is out when the flag is false.
    Engine::Event<int64_t, bool> SpectatorStateChanged;
    // The local player's, and the most that they can be.
    Engine::Event<float, float> HealthChanged;
    Engine::Event<int, int> ArmorChanged;

    void Init(ClientPlayerController* player) override;
    bool IsMinigameInProgress() const { return _inProgress; }

    // These tell the game server what the player paid, and got.
    void RemoveFromInventory(const Item& item);
    void OnItemShopItemAdded(const Item& item);

protected:
    using BaseMultiplayerModeManager::BaseMultiplayerModeManager;

    // --- What each game fills in
    // Its name.
    virtual UIElement UIHeader() const = 0;
    // What a player is told who is out; `team` did it.
    virtual std::string GetDeathMessage(Team team) const = 0;
    virtual void OnOwnHealth(const UpdateHealthMessage& message) = 0;
    virtual void OnHealthOf(Spectator& player, const UpdateHealthMessage& message) = 0;
    // After PlayDeath, unless the game has ended.
    virtual void OnDeathAnimationFinished() = 0;

    // --- What it may add to
    virtual void OnItemUsed(const Item& item);
    virtual void OnReconnectCancel();
    virtual void StartGame();
    virtual void EndGame(const EndGameMessage& message);

    // --- For the games
    void TeleportPlayerToStartingPoint();
    bool HasFallenOut() const;
    // The server has told the results.
    bool HasEnded() const { return _hasEnded; }
    // The body falls, and the camera circles it.
    void PlayDeath();
    void ShowDeathPanel(Team team);
    void ShowResults(const EndGameMessage& message) const;
    // With the local player.
    int PlayersInRoom() const { return int(Spectators.size()) + 1; }
    int PlayersInTeam() const;
    std::string TeamName() const;
    // Whole seconds, on the real clock.
    int64_t SecondsSinceStart() const;
    // For the reports: -1 when the server hasn't greeted the player.
    int WaitTime() const;
    // A game without another team was won by nobody's doing. None when the player isn't among the results.
    std::optional<MinigameResult> OwnResult(const EndGameMessage& message) const;

    int64_t LastHitterId = 0;  // who hurt the player last; the player's own id after a fall, 0 at first
    int PlayerShootsCount = 0, PlayerHitsCount = 0;
    std::map<ItemId, int> ItemsPickedUp, ItemsUsed;
    std::map<int64_t, std::string> NicknamesOfPlayers;  // of all who have ever been greeted

    // --- BaseMultiplayerModeManager
    UIElement NicknameMessage() const override;
    int GetSendInterval(MultiplayerType) const override { return 50; }
    void HandleReconnect(bool withPause) override;
    void UpdateVisibleSpectators() override;
    void PrepareWorld() override;
    void Dispose() override;
    void OnTick(int64_t tick) override;
    void HandleReceivedMessage(MessageSource data) override;
    void AddSpectator(const HelloMessage& hello) override;
    void OnReconnect() override;
    void OnCollectItem(const CollectItemMessage& message) override;

private:
    // --- What the player does
    void OnShot(const std::shared_ptr<Item>& item, Engine::Vector3 position, Engine::Vector3 angle,
                Engine::Vector3 direction);
    void OnReceiveDamage(float damage, Engine::Vector3 direction);
    void OnSpectatorHit(float damage, Engine::Vector3 position, Engine::Vector3 direction, int64_t userId);
    void OnPickedUp(const Item& item);
    void OnItemDropped(const Item& item, Vector3i position, bool fromBackpack);
    void OnDropVanished(const Guid& guid);
    void ReportHit(int64_t target, float damage, Engine::Vector3 position, Engine::Vector3 direction);
    void ReportDeath() const;

    // --- What the server tells
    void OnHello(const HelloMessage& hello, Team teamBefore);
    void LeaveOtherRoom();
    void OnEndGame(const EndGameMessage& message);
    void OnHit(const HitMessage& message);
    void OnUpdateHealth(const UpdateHealthMessage& message);
    void TakeCollected(const Guid& guid);
    void OnUpdateInventory(const UpdateInventoryMessage& message);
    void Keep(const std::shared_ptr<Item>& item);

    void AcceptReconnect();
    // He is greeted again, or has nothing to return to.
    void FinishReconnect();
    void SubscribeToEvents();
    void LookAtOpponents() const;
    void CheckHeight();

    bool _inProgress = false, _hasEnded = false;
    float _maxHealth = 0;
    // Raised by a dialog and by the camera, which may outlive the game.
    Engine::Event<> _reconnectAccepted, _reconnectDeclined, _deathAnimationFinished;
    std::map<Guid, float> _askedFor;  // things that lie around, and when the player asked for them
};

}  // namespace Vantor::Cubora
