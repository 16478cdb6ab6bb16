#pragma once

#include <functional>

#include "common/pools/Pooled.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/ai/actions/StuckCheck.h"

namespace Vantor::Cubora {

// Keeps close to a parent or an owner: straight after it, and along a route once it is stuck.
class FollowOwnerCreatureAction : public CreatureAction {
public:
    // The distance is a squared one.
    void Play(CreatureBrains& brain, LivingCreature& owner, int followDistance);
    LivingCreature* Owner() const { return _owner.Get(); }
    void Enter() override { HeadForOwner(); }
    TickResult Tick() override;
    void Update() override;

protected:
    void Reset() override { _stuck.Reset(); }

private:
    void HeadForOwner();
    bool IsCloseEnough() const;

    Pooled<LivingCreature> _owner;
    int _followDistance = 0;
    StuckCheck _stuck{40};
    float _lastRunActiveTime = 0;
};

// Follows a player who holds something that it likes.
class FollowItemCreatureAction : public CreatureAction {
public:
    using Attraction = std::function<bool(const IPlayerController&, ItemId)>;

    void Play(CreatureBrains& brain, IPlayerController& player, int maxFollowDistance, Attraction isItemAttracted);
    TickResult Tick() override;
    void Update() override;

protected:
    void Reset() override {}

private:
    IPlayerController* _player = nullptr;
    Pooled<LivingCreature> _body;  // null once the player is gone
    int _maxFollowDistance = 0;
    Attraction _isItemAttracted;
};

// Two in love meet along the leading one's route, stand together for a while, and have one child.
class BreedingCreatureAction : public CreatureAction {
public:
    enum class State { WalkToPartner = 0, MakeBreed = 1 };

    void Play(CreatureBrains& brain, CreatureBrains& partner, bool leading);
    void Enter() override { StartWalk(); }
    TickResult Tick() override;
    void Update() override;
    void OnDead() override;
    std::string ToString() const override;

protected:
    void Reset() override;

private:
    // Null when it is gone or does something else.
    BreedingCreatureAction* PartnersAction() const;
    void StartWalk();
    void WalkTick(BreedingCreatureAction& other);
    void StartBreed();
    void BreedTick(BreedingCreatureAction& other);
    void MakeChild();

    Pooled<LivingCreature> _partner;
    bool _leading = false, _pathFinded = false;
    State _state = State::WalkToPartner;
    int _ticksToWait = 0;
    StuckCheck _stuck{40};
};

}  // namespace Vantor::Cubora
