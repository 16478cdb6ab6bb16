#pragma once

#include <memory>
#include <vector>
#include "common/pools/Pooled.h"
#include "engine/core/Event.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"
#include "world/processes/moving/MovingGO.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Entity;
class IPlayerController;
class IServiceLocator;

class IMovingBlockController {
public:
    virtual ~IMovingBlockController() = default;

    // Makes it arrive at once.
    virtual void SetFallingBlock() = 0;
    virtual void OnUpdated() = 0;
};

// Carries a drawn block through the world while it is out of the grid, for one move. Always made with make_shared: its
// view keeps it alive from Init to ReleaseView, so its owner may forget it on arrival. Main thread.
class MovingBlockController : public virtual IMovingBlockController,
                              public std::enable_shared_from_this<MovingBlockController> {
public:
    // From then on OnUpdated is called in every frame. False when there is no view for it.
    virtual bool Init(Vector3i worldPos, const BlockData& block, IServiceLocator& container, Direction direction);

protected:
    // It enters the cell: takes its light, and hits those who are there and weren't hit yet.
    virtual void OnChangeWP(Vector3i nextWp);
    virtual void Interact(const std::vector<Entity*>& entities, Vector3i nextWp) = 0;
    virtual void Interact(const std::vector<IPlayerController*>& players, Vector3i nextWp) = 0;
    virtual bool IsDone(Vector3i nextPosition) = 0;
    virtual void OnFallFinished() {}

    // Adds this frame's way to _distance.
    void Advance();
    // Where it is drawn, and the last cell that it has reached, after _distance.
    Engine::Vector3 DrawnPosition() const;
    Vector3i ReachedCell() const;
    // Back into its pool; no more updates follow.
    void ReleaseView();

    Engine::Ref<IMovingGO> _movingGo;
    bool _isGrounded = false;
    float _fallSpeed = 0;  // cells a second
    Vector3i _currentWP;
    bool _inCobweb = false;
    Vector3i _oldWp;  // where it started
    float _distance = 0;
    BlockData _block;
    Direction _fallingDirection = Direction::None;
    IServiceLocator* _container = nullptr;

private:
    std::vector<Entity*> HitEntities(Vector3i cell);
    std::vector<IPlayerController*> HitPlayers(Vector3i cell);

    Engine::HandlerToken _updateHandler = 0;
    std::vector<Pooled<Entity>> _damagedCreatures;
    std::vector<IPlayerController*> _damagedPlayers;
};

}  // namespace Vantor::Cubora
