/*
 * Declares a wild animal that turns into a cat once it has an owner. Much of its behaviour hangs
 * on HasOwner(): a wild one hunts chickens and watches players, while a cat looks for seats. The
 * private fields carry what one call must remember for the next.
 */
#pragma once

#include "entities/catalogue/animals/Tameable.h"

namespace Vantor::Cubora {

// Shy, but it begs fish from a player who keeps still, and may then become a cat that sits on chests and beds.
class Ocelot : public Tameable {
public:
    using Tameable::Tameable;

    // 0 is the wild coat.
    int TextureVariant() const { return Data(TextureEntry); }
    // Also notes the time when it was sitting, which CanSitDown needs.
    void SetIsSitting(bool value) override;
    static bool CanSitOn(const VoxelPtr& cell);
    // Needs a seat under it, no vehicle, and more than 60 seconds since it last sat.
    bool CanSitDown() const;

    bool IsRunAnimationExist() const override { return true; }
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void PlanAction() override;
    // Gives a cat a seat nearby to walk to.
    bool ForceMoveTo(Vector3i& pos, bool need) override;
    void Attack(LivingCreature& target) override { Bite(target, DamageType::Ocelot); }
    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override;
    void RaiseNearCactusStateChanged(bool state) override;
    void RaiseSuffocatingStateChanged(bool state) override;

protected:
    bool IsFood(ItemId id) const override { return id == ItemId::Raw_Fish || id == ItemId::Raw_Salmon; }
    UIElement Offer(ItemId held, const IPlayerController& player) const override;
    void Perform(UIElement action, Item* item, IPlayerController& player) override;
    bool GivesIn() const override;
    void OnTamed(IPlayerController& player) override;
    void InitOwner() override;
    void IteractWithPlayer(IPlayerController& player) override;
    bool WillAttack(const LivingCreature& who) const override { return !HasOwner() && who.Id() == EntityId::Chicken; }
    // Its owner may hit it without being attacked.
    bool WillHitBack(const IPlayerController& who) const override { return !IsOwner(who); }

private:
    bool DaresToBeg(const IPlayerController& player, float distance) const;
    void TurnWild();

    // Set and cleared by IteractWithPlayer, and read by Offer.
    bool _beggingMode = false;
    float _lastBeggingTime = 0, _lastSittingTime = 0;  // engine seconds
    // Where the player stood and looked at the previous call, to tell whether they keep still.
    Vector3 _lastPlayerPos;
    Engine::Quat _lastPlayerRot;
};

}  // namespace Vantor::Cubora
