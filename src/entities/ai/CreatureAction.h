#pragma once

#include <string>
#include <typeinfo>

#include "common/pools/IPoolable.h"
#include "engine/maths/Maths.h"
#include "entities/ai/actions/CreatureActionPathBlock.h"

namespace Vantor::Cubora {

class CreatureBrains;
class LivingCreature;

// What a creature is doing; its brains run one at a time. Each class has a pool. Main thread.
//
//     CreatureAction::Get<IdleCreatureAction>().Play(brains, true);
//
// An action's Play stores what it is given and ends with PlayOnCreature. A late answer holds a Pooled<T> of it.
class CreatureAction : public Pool::IPoolable {
public:
    enum class TickResult { Yield = 0, Break = 1 };

    // Of exactly this class: the one that came back last, or a new one.
    template <class T>
    static T& Get() {
        return static_cast<T&>(Take(typeid(T), []() -> CreatureAction* { return new T; }));
    }
    // Any thread. One that is in its pool stays as it is.
    static void Release(CreatureAction& action);
    // Frees the idle ones.
    static void ClearPool();

    CreatureActionPathBlock Path;

    // It has become the active one; it no longer is.
    virtual void Enter() {}
    virtual void Exit() { _controller = nullptr; }
    // Each game tick, and each frame.
    virtual TickResult Tick() = 0;
    virtual void Update() {}
    virtual void OnDead() {}
    // Starts over without ending.
    void DoReset() { Reset(); }
    // True when the action has turned aside, and doesn't move in this frame.
    virtual bool CorrectPathAtHazard() { return false; }
    bool IsPathTargetReached() const;
    virtual std::string ToString() const;

protected:
    // The action's own fields, as they are in the pool.
    virtual void Reset() = 0;
    // In place of the active one. Any thread.
    void PlayOnCreature(CreatureBrains& controller);

    // Both throw while the action isn't played.
    CreatureBrains& Brains() const;
    LivingCreature& Creature() const;
    // Bends a movement around the nearest entity that stands in the way.
    Engine::Vector3 CorrectVelocityWithLocalAvoidance(Engine::Vector3 rdir) const;
    // One frame's move towards the point, bent so.
    void MoveAroundOthers(Engine::Vector3 point, bool needRun);
    void StandFacing(Engine::Vector3 point);
    // Neither on the ground nor in a liquid.
    bool IsInMidAir() const;
    // The cell lies above, below or at the destination.
    bool IsFinalColumn(Vector3i cell) const;
    // A fish on dry land dies.
    bool CheckFishInWater() const;  // spare

private:
    static CreatureAction& Take(const std::type_info& type, CreatureAction* (*create)());
    void OnPutToPool() final;

    CreatureBrains* _controller = nullptr;
};

}  // namespace Vantor::Cubora
