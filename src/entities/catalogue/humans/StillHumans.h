#pragma once

#include <memory>
#include <vector>

#include "entities/catalogue/humans/Human.h"
#include "network/webapi/ShopItem.h"
#include "shared/types/DistributorData.h"

namespace Vantor::Cubora {

// The staff of the minigames: they stand where they were put, and nothing hurts them.
class StillHumanBase : public Human {
public:
    static constexpr float SquareDistanceForButtonAppearance = 9;

    using Human::Human;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t) override {}
    void PlanAction() override {}
    bool ForceMoveTo(Vector3i& pos, bool need) override;
    bool ProduceImpact(float, Vector3, Item*, DamageType, Entity*) override { return false; }
    void RaiseInWaterStateChanged(InLiquidState) override {}
    void RaiseFireStateChangedEvent(FireState) override {}
    void RaiseInLavaStateChanged(InLiquidState) override {}
    void RaiseNearCactusStateChanged(bool) override {}
    void RaiseSuffocatingStateChanged(bool) override {}

protected:
    bool IsInReach(const IPlayerController& player) const;
};

// The minigame tells it what it serves, some time after its coming. Who only visits the map is never served.
template <class T>
class StillHuman : public StillHumanBase {
public:
    using StillHumanBase::StillHumanBase;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override {
        StillHumanBase::Init(chunk, entityData, loaded);
        Config = T();
    }
    void SetConfiguration(T data) { Config = std::move(data); }
    T Config{};

protected:
    bool Serves(const IPlayerController& player) const { return Config != T() && IsInReach(player); }
};

// Opens the minigame's shop.
class Shopkeeper : public StillHuman<std::shared_ptr<const std::vector<ShopItem>>> {
public:
    using StillHuman::StillHuman;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    UIElement GetUsableActionCore(Item* item, IPlayerController& playerController) override;
    void DoUsableActionCore(Item* item, IPlayerController& playerController) override;
};

// Hands out items, and can be upgraded.
class Distributor : public StillHuman<DistributorData> {
public:
    using StillHuman::StillHuman;

    // Its crystal has the colour of what the map says that it gives.
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    UIElement GetUsableActionCore(Item* item, IPlayerController& playerController) override;
    void DoUsableActionCore(Item* item, IPlayerController& playerController) override;
};

}  // namespace Vantor::Cubora
