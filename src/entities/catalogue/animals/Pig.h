#pragma once

#include "entities/catalogue/animals/Mount.h"

namespace Vantor::Cubora {

// With a saddle it can be ridden, and is steered by a carrot on a stick.
class Pig : public Mount {
public:
    using Mount::Mount;

    void SetIsSaddled(bool value);
    void SetRider(LivingCreature& rider) override;
    float RunSpeedUp() const override;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void InitView() override;
    void SetMeshRendererVisibility(bool value, EntityGo* view, bool first) override;
    void SetLight(const ModelLight& light) override;

protected:
    bool IsFood(ItemId id) const override;
    bool IsItemAttracted(const IPlayerController& player, ItemId id) const override;
    UIElement Offer(ItemId held, const IPlayerController& player) const override;
    void Perform(UIElement action, Item* item, IPlayerController& player) override;

    float BareAgentHeight() const override { return 0.95f; }
    Vector3 Seat() const override;
    CreatureAction::TickResult RideTick() override;
    void RideUpdate() override;

private:
    // Its rider holds the carrot.
    bool IsLured() const;
    void Boost(Item& carrot);

    // Above 0 the ticks that a boost still lasts; below 0 those since the carrot was put away.
    int _burstNoCarrotTicks = 0;
};

}  // namespace Vantor::Cubora
