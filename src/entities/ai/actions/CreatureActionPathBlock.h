#pragma once

#include <memory>

#include "common/pools/Pooled.h"
#include "entities/ai/paths/PathfindingSettings.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class LivingCreature;

// The way that an action has its creature walk: a destination, and maybe a route to it. It moves nobody. Main thread.
class CreatureActionPathBlock {
public:
    using Route = Pathfinding::Route;
    static constexpr uint16_t NoPoint = 65535;

    CreatureActionPathBlock() = default;
    CreatureActionPathBlock(const CreatureActionPathBlock&) = delete;

    // --- With a route, which is searched for on a worker. Without one the creature heads straight for the destination.
    void CreateNewPathAsync(LivingCreature& creature, Vector3i target);
    // Tried again a few times. With `tempTarget` the creature sets off straight for it meanwhile.
    void CreateNewPathAsync(LivingCreature& creature, LivingCreature& target, bool tempTarget);
    void CreateNewFishPathAsync(LivingCreature& creature, LivingCreature& target);
    // Somebody else's route, from its end.
    void SetReversePath(const Route& path);

    // --- Without. Searches that are under way are forgotten.
    void SetOnePointPath(LivingCreature& creature, Vector3i position);
    // In the water for a fish.
    void CreateNewRandomNearTarget(LivingCreature& creature);
    // Near the owner, if there is one.
    void CreateNewRandomNearTarget(LivingCreature& creature, const LivingCreature* owner);
    // For a tameable creature; IsValid says whether the straight way there is free of hazards.
    void CreateValidTarget(LivingCreature& creature);
    bool IsValid = false;
    // The destination stays.
    void Reset();

    // Where to steer; each call goes on along the route as far as the creature has come.
    Vector3i GetFollowPoint();
    Vector3i FinalPosition() const { return _finalPosition; }
    bool WaitingForPath() const { return _waitingForPath; }
    uint16_t CurrentPathPoint() const { return _currentPathPoint; }
    const Route& Path() const { return _path; }
    bool HasPath() const { return !_path.empty(); }
    bool NoNextPoint() const { return _currentPathPoint >= _path.size(); }

private:
    struct Request;

    void Search(LivingCreature& creature, Pathfinding::PathfindingSettings settings, Request request);
    void OnCalcPathFinished(const Request& request, Route path);
    void ConstrainFinalPosition();

    Pooled<LivingCreature> _creature;
    Vector3i _finalPosition;
    Route _path;
    uint16_t _currentPathPoint = 0;
    uint8_t _failedPathCount = 0;
    bool _waitingForPath = false;
    // Searches answer only while the one that they were started with lives.
    std::shared_ptr<CreatureActionPathBlock*> _receiver;
};

}  // namespace Vantor::Cubora
