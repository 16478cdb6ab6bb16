#pragma once

#include <memory>
#include <vector>

#include "common/pools/Pooled.h"
#include "engine/core/Routine.h"
#include "engine/core/Transform.h"
#include "entities/movement/IMovable.h"
#include "items/DropableItem.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

class Entity;
class LivingCreature;
class MovementController;

struct ShotOptions {
    // Not hit: the shooter and what it rides.
    Entity *exclude1 = nullptr, *exclude2 = nullptr;
    // They are spared only for the first blocks of the way.
    bool firstBlocks = false;
    // Where it can't land it falls as an item.
    bool canDrop = false;
    // How many creatures it passes through.
    int piercing = 0;
    bool canBeAddedToInventory = true;
    // It falls four times as fast, and stays upright.
    bool isBobber = false;

    // The same, sparing this creature and its vehicle.
    ShotOptions From(LivingCreature& shooter) const;
};

// An item in flight, on an arc without drag. Make it with make_shared, listen to its events and shoot it; the flight
// keeps it alive, so handlers take it by a plain pointer. Its kind decides what becomes of it. Main thread.
class BaseProjectile : public DropableItem, public IMovable, public Engine::Subscriber {
public:
    BaseProjectile(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age = 0);
    ~BaseProjectile() override;

    // `angle`: the shooter's pitch and yaw in degrees. Of `dir` only x and z count.
    void Shoot(float speed, Vector3 angle, Vector3 dir, ShotOptions options);
    // On the lower of the two arcs. False, and nothing flies, when the target is out of reach.
    bool ShootEntity(float speed, Vector3 start, Vector3 finish, ShotOptions options);
    // How the same shot is told to others: speed, and angle and direction as Shoot takes them.
    struct Aim {
        float Speed = 0;
        Vector3 Angle, Direction;
    };
    const Aim& Launched() const { return _launched; }
    void StopShootRoutine();
    bool IsFlying() const { return _isFlying; }
    void Dispose() override;
    void RemoveDropFromRepository() override {}

    // Whether it reached anything, the entity that stopped it or null, and the cell.
    Engine::Event<bool, Entity*, Vector3i> OnFlyFinish;
    // It passed through this one.
    Engine::Event<Entity&> OnEntityHit;

    // Where the flight ended.
    Vector3 DestinationPos;
    Vector3 LastDirection;
    bool CanDrop = false;
    int Piercing = 0;
    float TravelTime = 0;  // seconds

protected:
    enum class PositionKind { Unconstrained = 0, Constrained = 1, Final = 2 };
    enum class ProcessPositionResultType { Break = 0, Continue = 1, ReachedDestination = 2 };

    // Of the mesh within its view. Unless a kind says otherwise: a small picture of the item that faces the thrower.
    virtual Vector3 MeshRotation() const { return {0, 270, 0}; }
    virtual Vector3 MeshScale() const { return Vector3::One * 0.25f; }
    // After each move.
    virtual ProcessPositionResultType ProcessPosition(const VoxelPtr& curVoxel, Vector3 finalPos) {
        return ProcessPositionResultType::Continue;
    }
    // Which point it lands on.
    virtual PositionKind GetPossitionToUse(Vector3 testPos) const { return PositionKind::Unconstrained; }
    virtual bool CheckReachedDestination(const VoxelPtr& testPos) const;
    // Whether it can't land on the cell that stopped it.
    virtual bool CheckIfNeedToBeDisposedWhenFinished(const VoxelPtr& pos) const;
    virtual void OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos);
    virtual void SetItemGoPosition(Vector3 position);
    virtual Engine::Ref<Cubora::ItemGO> GetItemGo();

    Engine::Transform& ViewTr() const;
    Cubora::MovementController& Movement() const { return *_movementController; }
    const VoxelPtr& ConstrainVoxel() const { return _constrainVoxel; }
    Orbweave::ItemId BlockIdAt(Vector3i cell) const;
    // The item takes over the pose of its view.
    void RecordPose();
    // Ends it; with CanDrop one such item is left there.
    void DisposeAndDrop(Vector3 position, Cubora::DropType dropType, Vector3 direction = {});
    // The cell above the first solid one at or below this one.
    static VoxelPtr AboveGround(VoxelPtr cell);

private:
    struct Arc;
    struct Stride;

    Engine::Box BoundBox() const override;
    Vector3 Position() const override;
    void GroundedChanged() override {}
    void Moved(Vector3 pos, bool isNewVoxelPosition) override;

    void Launch(float speed, float elevation, float yaw, Vector3 dir, const ShotOptions& options);
    static Engine::Routine ShootCor(std::shared_ptr<BaseProjectile> self, Arc arc);
    // Each says whether the flight goes on.
    bool FlyOneFrame(const Arc& arc, float since);
    bool FlyTo(Vector3 finalPos, Vector3 start);
    Stride MoveTo(Vector3 finalPos);
    void Land(const Stride& stride);
    // The entity that stops it; null for none.
    Entity* HitEntity(Vector3i cell);
    bool IsSpared(const Entity& entity) const { return _exclude1 == &entity || _exclude2 == &entity; }
    void OnEjectedGame();
    // In the air it would be in no file.
    void FallBeforeSave();

    std::unique_ptr<Cubora::MovementController> _movementController;
    bool _isFlying = false;
    Aim _launched;
    VoxelPtr _constrainVoxel;
    Vector3i _previousBlockPos;  // of the last hit test
    Pooled<Entity> _exclude1, _exclude2;
    bool _excludeJustFirstBlocks = false;
    std::vector<Pooled<Entity>> _pierced;
};

}  // namespace Vantor::Cubora
