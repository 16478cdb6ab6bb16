#pragma once

#include <map>
#include <vector>

#include "entities/catalogue/humans/Human.h"
#include "entities/catalogue/trading/TraderSet.h"
#include "player/Backpack.h"

namespace Vantor::Cubora {

// Trades with the player. Its profession is its entity's id. A lucky trade raises its tier, which opens more offers,
// and reopens those that were traded so often that they ran out.
class Trader : public Human, public IBargainer {
public:
    static constexpr float SquareDistanceForButtonAppearance = 25;
    // An offer may run out after more trades than the first, and does after as many as the second.
    static constexpr int MinTradesToBlock = 2, MaxTradesToBlock = 12;

    explicit Trader(IServiceLocator* container);

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void OnVoxelPositionChanged(Vector3i pos) override;
    UIElement GetUsableActionCore(Item* item, IPlayerController& playerController) override;
    void DoUsableActionCore(Item* item, IPlayerController& playerController) override;

    // --- Stored with the creature
    int TraderTier() const;
    // Up by one with each trade, and down with each hit by a player.
    int Reputation() const;  // spare
    const std::vector<uint8_t>& BlockedBargains() const final { return _blockedBargains; }
    // Trades of each offer since it last ran out.
    const std::map<uint8_t, uint8_t>& FinishedBargains() const final { return _finishedBargains; }

    // --- Trading
    // Its panel is open.
    bool IsTrading = false;
    // Those that are on offer now.
    std::vector<const Bargain*> GetBargains() const;
    // Any of its profession; null without one.
    const Bargain* GetBargain(int id) const;
    static bool CanPay(const IPlayerController& player, const Bargain& bargain);
    // False, and the player is told, when goods are missing.
    virtual bool Trade(IPlayerController& playerController, int id);

    // The offer, and whether it is back or has run out.
    Engine::Event<int, bool> BargainStateChanged;
    Engine::Event<> TraderTierIncreased;
    // The offer has new goods.
    Engine::Event<int> TradeRefreshed;
    Engine::Event<> Damaged;
    Engine::Event<Vector3i> VoxelPositionChanged;
    // Coins go to the player's account, not into the backpack.
    Engine::Event<const Item&> CoinsPurchased;

protected:
    // What the record has stored comes before the configuration.
    void SetTraderConfiguration(const TraderConfiguration& configuration, const EntityData& entityData);
    // Whether the player could begin to trade with it.
    bool IsOpenTo(const IPlayerController& player) const;

    // What it carries itself; empty in each life.
    Cubora::Backpack Backpack;

private:
    bool CanBlockTrades() const { return Id() != EntityId::EventTrader; }
    void Exchange(IPlayerController& player, const Bargain& bargain);
    void Prosper();
    void Report(const Bargain& bargain) const;
    void Restock(Bargain& bargain, bool wasLucky);

    std::vector<Bargain> _bargains;
    int _maxTraderTier = 0;
    std::vector<uint8_t> _blockedBargains;
    std::map<uint8_t, uint8_t> _finishedBargains;
};

}  // namespace Vantor::Cubora
