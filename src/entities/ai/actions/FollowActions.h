#pragma once

#include <functional>

#include "common/pools/Pooled.h"
#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// Keeps close to a parent or an owner.
class FollowOwnerCreatureAction : public CreatureAction {
public:
    void Play(CreatureBrains& brain, LivingCreature& owner, int followDistance) {
        _owner = &owner;
        _followDistance = followDistance;
        PlayOnCreature(brain);
    }
    LivingCreature* Owner() const { return _owner.Get(); }
    TickResult Tick() override;

protected:
    void Reset() override;

private:
    Pooled<LivingCreature> _owner;
    int _followDistance = 0;
};

// Follows a player who holds something that it likes.
class FollowItemCreatureAction : public CreatureAction {
public:
    using Attraction = std::function<bool(const IPlayerController&, ItemId)>;

    void Play(CreatureBrains& brain, IPlayerController& player, int maxFollowDistance, Attraction isItemAttracted) {
        _player = &player;
        _maxFollowDistance = maxFollowDistance;
        _isItemAttracted = std::move(isItemAttracted);
        PlayOnCreature(brain);
    }
    TickResult Tick() override;

protected:
    void Reset() override;

private:
    IPlayerController* _player = nullptr;
    int _maxFollowDistance = 0;
    Attraction _isItemAttracted;
};

// Two in love meet; the leading one makes the child.
class BreedingCreatureAction : public CreatureAction {
public:
    void Play(CreatureBrains& brain, CreatureBrains& partner, bool leading) {
        _partner = partner.Creature();
        _leading = leading;
        PlayOnCreature(brain);
    }
    TickResult Tick() override;

protected:
    void Reset() override;

private:
    Pooled<LivingCreature> _partner;
    bool _leading = false;
};

}  // namespace Vantor::Cubora
