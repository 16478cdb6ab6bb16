#pragma once

#include <atomic>
#include <optional>

#include "items/projectiles/BaseProjectile.h"

namespace Vantor::Cubora {

enum class BobberLocation { None = 0, WaterEmpty = 1, WaterLoot = 2, Ground = 3, Entity = 4 };

// The float of a fishing rod. It lies in water and waits for bites, or on the ground, or hangs on a creature.
class Bobber : public BaseProjectile {
public:
    Bobber(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age = 0);

    // Set before the cast; both shorten the wait.
    bool IsRaining = false;
    std::optional<EnchantElement> Lure;
    // It came to rest in lava, and is gone.
    Engine::Event<> FallInLava;

    BobberLocation Location() const { return _bobberLocation; }
    // Only in the last dip of a bite.
    bool CanCatch() const { return _bobberLocation == BobberLocation::WaterLoot; }
    // Where it is seen.
    Vector3 ShownPosition() const;
    // What reeling in now does to the rod's durability.
    int GetDurabilityPenalty() const;
    // Seconds until a bite, drawn anew at each call.
    float DrawWaitingTime() const;

    void StartFishBiteAnimation();
    // It is reeled in, and pulls what it has hooked towards that point.
    void OnReturn(Vector3 playerPos);
    bool CheckIfCanPickup(ClientPlayerController&, Vector3) override { return false; }

protected:
    Vector3 MeshRotation() const override { return {}; }
    Vector3 MeshScale() const override { return Vector3::One; }
    PositionKind GetPossitionToUse(Vector3) const override { return PositionKind::Constrained; }
    void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) override;

private:
    using Self = std::shared_ptr<Bobber>;
    Self Shared() { return std::static_pointer_cast<Bobber>(shared_from_this()); }

    void Hook(Entity& entity);
    void LandAt(Vector3i cell);
    void SinkToGround();
    void Settle(Vector3i ground);
    void SetupBobber(Vector3 pos, BobberLocation location);
    void StartFishing();
    bool IsHiddenFromSun(Vector3i cell) const;

    // They run on the view, and end when that is given back.
    static Engine::Routine FollowHooked(Self self);
    static Engine::Routine Sink(Self self, Vector3i ground);
    static Engine::Routine WatchSupport(Self self);
    static Engine::Routine PlayInitialAnimation(Self self);
    static Engine::Routine WaitForFish(Self self);
    static Engine::Routine PlayIdleAnimation(Self self);
    static Engine::Routine PlayFishBiteAnimation(Self self);
    static Engine::Routine MoveBobberRoutine(Self self, float time, float yDelta);

    BobberLocation _bobberLocation = BobberLocation::None;
    Vector3 _topPos;  // where it rests
    // What it lies on or in.
    Vector3i _support;
    Pooled<Entity> _entity;
};

}  // namespace Vantor::Cubora
