#pragma once

#include <functional>

#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "entities/views/CellLight.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"
#include "world/storage/VoxelPtr.h"

namespace Engine {
class Animator;
class Material;
class MeshRenderer;
}  // namespace Engine

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;
class IServiceLocator;
class Item;
enum class MeshType;
class Shadow;

struct ItemViewOptions {
    // It turns and bobs.
    bool rotate = false;
    // The facing of the item frame that shows it.
    Direction frameDirection = Direction::None;
    bool shadow = false;
};

// Shows an item that lies in the world or flies through it, and moves it: one movement at a time, a step each frame.
// Main thread.
class ItemGO : public Engine::Component, public Pool::IPoolable {
public:
    using Vector3 = Engine::Vector3;
    // May be empty. It may start another movement, or dispose of the view.
    using Callback = std::function<void()>;

    ItemGO();
    ~ItemGO() override;

    // After each frame of a movement, and after those that ended in another cell.
    Engine::Event<> OnPositionChanged, OnBlockPositionChanged;
    Engine::Ref<Engine::SceneObject> FireParticleSystem;

    virtual void Init(IServiceLocator& container, Vector3 position, const Item& item, ItemViewOptions options);
    // Back to the pool. Any thread.
    virtual void Dispose();

    Engine::MeshRenderer& Mesh() const;
    virtual Engine::Transform& MeshTr() const;
    void RotateAnim(bool rotate);
    // What lies has its place in the middle of its cell, but is shown close to the floor.
    void SetLying(bool lying);
    // What is thrown or shot starts at somebody's eyes. Until it comes to rest, it isn't drawn that close to a camera.
    void SetFlying(bool flying);
    // An arrow or a trident that came loose.
    void MakeAsDrop();
    void ChangeSizeTo(float duration, float targetSize, float startSize);  // spare

    // --- Movements. They end before solid blocks. A speed of 0 or less keeps the last one.

    bool IsMoving() const { return bool(_moveCor); }
    void MoveTo(Vector3 targetPos, Callback onPositionChange, Callback onMoveFinish, float speed = -1);
    // Follows the player's head.
    void MoveTo(IPlayerController& player, Callback onPositionChange, Callback onMoveFinish, float speed = -1);
    void Jump(Vector3 dir, Callback onPositionChange, Callback onMoveFinish, float speed, float gravity);
    // Starts one of the two below in place of the running movement. Any thread.
    void MoveTo(Engine::Routine routine);
    Engine::Routine MoveToCor(std::function<Vector3()> target, Callback onPositionChange, Callback onMoveFinish);
    Engine::Routine JumpCor(Vector3 dir, float speed, Callback onPositionChange, Callback onMoveFinish, float gravity);

    // Each frame, by the updater.
    void UpdateCore();
    // Whether its place would have a shadow, and whether that is the one of another thing there.
    bool WantsShadow() const { return _wantsShadow && _isLying && !_isInWater; }
    void SetSharesShadow(bool shares);

    void Fields(Engine::FieldList& fields) override;
    void OnGetFromPool() override;
    void OnPutToPool() override;
    void OnDestroy() override;

private:
    enum class Stride { Free, Blocked, Replaced };

    MeshType ShowModel(const Item& item, Direction frameDirection);
    Engine::Ref<Engine::Material> BlockMaterial() const;
    void ShowShadow(ItemViewOptions options);
    void UpdateShadow();
    bool IsSlowDevice() const;
    void SetLight(const ModelLight& light);
    void UpdateLightBySurround();
    void UpdateLight();

    BlockData BlockAt(Vector3i cell) const;
    Stride StrideTowards(const std::function<Vector3()>& target, const Callback& onPositionChange);
    void FinishMovement(const Callback& onMoveFinish);
    void StopMovement();
    void RaisePositionChanged();
    void CheckWater();
    Engine::Routine ChangeSizeCor(float duration, float targetSize, float startSize);  // spare

    Engine::Ref<Engine::MeshRenderer> _meshRenderer;
    Engine::Ref<Engine::Transform> _meshTr;
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Material> _blockMaterial;
    Engine::Ref<Shadow> _shadow;
    bool _isLying = false, _wantsShadow = false, _isInWater = false, _sharesShadow = false;
    IServiceLocator* _container = nullptr;

    Engine::Routine _moveCor;
    // Counts the movements that were ended, so that one that is stopped from inside notices.
    uint32_t _movement = 0;
    float _moveSpeed = 0;
    Vector3i _previousBlockPos, _currentBlockPos;

    int _initFrame = 0;
    std::optional<ModelLight> _lastLight;
    // The view's cell when its light was looked up, and where that light is stored.
    Vector3i _lastPos;
    VoxelPtr _lightCell;
};

}  // namespace Vantor::Cubora
