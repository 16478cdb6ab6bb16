/*
 * Adds eggs, distributors, shopkeepers and a return after death to the course of a match that
 * MinigameManager provides through its virtual methods. The maps are filled after InitEggWars and
 * emptied by Dispose, while the remaining fields follow the player from death to return or to the
 * loss of his egg. A mode with another sacred object needs to override only the mode, the header
 * and the message.
 */
#pragma once
#include <unordered_map>

#include "engine/core/Object.h"
#include "network/minigames/MinigameManager.h"
#include "network/webapi/ShopItem.h"
#include "shared/types/DistributorData.h"

namespace Vantor::Orbweave {
struct BrokenEggMessage;
struct InitEggWarsMessage;
struct MinigameShopItem;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

class Entity;
class SignGO;

// Egg wars: each team defends its egg. Whoever is beaten comes back for as long as that stands.
class EggWarsManager : public MinigameManager {
public:
    static constexpr float INACTIVITY_TELEPORT_TIMEOUT = 120;  // seconds

    // That of the local player's team.
    Engine::Event<> EggBroken;
    // One that any player has paid for.
    Engine::Event<const DistributorData&> DistributorUpgraded;

    explicit EggWarsManager(IServiceLocator* container);
    ~EggWarsManager() override;
    void Init(ClientPlayerController* player) override;
    bool IsDestroyableSacredObject(Vector3i position, ItemId itemId, uint8_t decorId) const override;

protected:
    // Goes to the server with the map and into the analytics reports, so a derived mode must
    // override it to be told apart.
    virtual Cubora::MultiplayerType MultiplayerType() const { return Cubora::MultiplayerType::EggWars; }
    UIElement UIHeader() const override;
    std::string GetDeathMessage(Team team) const override;

    void Greet() override;
    void Dispose() override;
    void OnTick(int64_t tick) override;
    void HandleReceivedMessage(MessageSource data) override;
    void OnItemUsed(const Item& item) override;
    void OnReconnectCancel() override;
    void StartGame() override;
    void EndGame(const EndGameMessage& message) override;
    void OnOwnHealth(const UpdateHealthMessage& message) override;
    void OnHealthOf(Spectator& player, const UpdateHealthMessage& message) override;
    void OnDeathAnimationFinished() override;

private:
    // --- Death and return
    void OnDeath();
    void LoseEverything();
    void ScatterEverything();
    void OnResurrected();
    // Withdraws the open offer and the request together; used on return, on the loss of the egg
    // and in Dispose.
    void CancelResurrection();
    void AskForResurrection();
    void SendResurrect();

    // --- Eggs
    void OnInitEggWars(const InitEggWarsMessage& message);
    void OnBrokenEgg(const BrokenEggMessage& message);
    void OnOwnEggBroken(Team destroyer);
    void ShowEggSign(Team team, Vector3i egg);
    void RemoveEggSign(Team team);

    // --- Distributors and shopkeepers
    void OnEntityInited(Entity& entity);
    void ConfigureEntities();
    void OnUpgradeInitialized(const DistributorData& data);
    void OnUpgradeDistributor(const DistributorData& upgraded);
    void PriceGoods(const std::vector<MinigameShopItem>& goods);

    // Keyed by the cell of the distributor. Being non-empty also tells OnInitEggWars that it has
    // run before.
    std::unordered_map<Vector3i, DistributorData> _distributors;
    // A team's shopkeepers share one list, which is never altered once it is stored.
    std::map<Team, std::shared_ptr<const std::vector<ShopItem>>> _products;
    // Signs are on loan from the pool and go back through RemoveEggSign.
    std::map<Team, Engine::Ref<SignGO>> _eggSigns;

    std::shared_ptr<MinigameResurrectPanelOptions> _resurrection;  // while the player may come back
    uint8_t _resurrectTimeout = 0;                                 // in seconds
    // Outlives a broken connection, so that the request can be repeated after the next Hello.
    bool _hasAskedForResurrection = false;
    // _eggIsBroken is final for this object: nothing sets it back to false.
    bool _eggIsBroken = false, _deathAnimationIsPlaying = false;
    // Kept for a death panel that has to wait for the end of the animation.
    Team _eggDestroyer = Team::None;
};

}  // namespace Vantor::Cubora
