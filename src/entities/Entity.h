#pragma once

#include <memory>
#include <string>
#include <vector>

#include "common/pools/IPoolable.h"
#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "entities/IUnique.h"
#include "entities/IVantorComponent.h"
#include "entities/movement/IMovable.h"
#include "entities/views/AnimatorUser.h"
#include "shared/types/DamageType.h"
#include "shared/types/Direction.h"
#include "shared/types/EntityId.h"
#include "shared/types/Guid.h"
#include "shared/types/TerrainSpawnType.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class AudioClip;
}

namespace Vantor::Cubora {

using namespace Orbweave;

enum class UIElement : int32_t;
class Chunk;
struct CreatureInfo;
class EntityCuller;
struct EntityData;
class EntityDummyBehaviour;
class EntityGo;
class IPlayerController;
class IServiceLocator;
class Item;
class LivingCreature;
struct ModelLight;
class MovementController;
enum class SoundEntityType;

// Everything that moves in the world outside the grid of blocks. Pooled: what belongs to one life is set in Init and
// cleared in OnPutToPool. Main thread, but for its making.
class Entity : public Pool::IPoolable, public IMovable, public IUnique, public Engine::Subscriber {
public:
    explicit Entity(IServiceLocator* container = nullptr, EntityId id = EntityId::NotSet);
    ~Entity() override;

    IServiceLocator* const Container;

    // --- Life
    struct InitOptions {
        bool loaded = false;              // from a file, not newly spawned
        bool manualContinuation = false;  // the caller runs InitView and PostInit
    };
    // Throws for an empty record.
    virtual void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options);
    virtual void InitView() {}
    virtual void PostInit();
    virtual void ResetParameters() {}
    // For death routines, just before they have the entity disposed.
    void RaiseDeathDisposedAction();
    Engine::Event<> OnDeathDisposed;
    // For the spawn manager. The entity stays whole for the rest of the frame and then goes back to its pool.
    virtual void Dispose();
    bool IsDisposed() const { return _isDisposed; }
    void OnGetFromPool() override;
    void OnPutToPool() override;
    virtual void OnEjectedGame();

    // --- Driven by the spawn manager
    virtual bool CheckSkipTick() { return false; }
    void CheckVisibility();
    virtual void OnTick(int64_t tick) {}
    virtual void OnUpdate() {}
    // Another one nearby entered the cell.
    virtual void OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) {}

    // --- What it is
    EntityId Id() const { return _id; }
    void SetId(EntityId id) { _id = id; }
    Orbweave::Guid Guid() const override { return _guid; }
    int64_t Timestamp() const override { return _timestamp; }
    void SetTimestamp(int64_t value) { _timestamp = value; }
    int TemplateVariant = 0;
    Orbweave::TerrainSpawnType TerrainSpawnType = Orbweave::TerrainSpawnType::None;
    // The numbers of its kind.
    const CreatureInfo& Info() const;
    // Others for this entity alone, until its next Init.
    void SetInfo(const CreatureInfo& info);
    // The state of its kind; stored and sent with it.
    std::vector<int32_t> AdditionalData;
    Engine::Event<Entity&> AdditionalDataChanged;
    void RaiseAdditionalDataChanged() { AdditionalDataChanged.Raise(*this); }
    virtual void OnAdditionalDataChanged() {}
    virtual void GetEntityData(EntityData& entityData) const;
    EntityData GetEntityData() const;
    virtual bool IsFireresistant() const { return false; }
    std::string ToString() const;

    // --- Where it is
    Engine::Vector3 Position() const override { return _position; }
    void SetPosition(Engine::Vector3 position) { _position = position; }
    Vector3i VoxelPosition() const;
    Engine::Quat Rotation() const { return _rotation; }
    void SetRotation(Engine::Quat rotation) { _rotation = rotation; }
    Engine::Vector3 Forward() const { return _rotation * Engine::Vector3::Forward; }
    Direction GetLookDirection() const;  // spare
    virtual void SetLook(float yaw);
    // Turns so far towards the point, 1 for all the way; not when that is very near.
    void LookAtTarget(Engine::Vector3 target, float lerp);
    // The column that lists the entity; null in the pool, and for players.
    virtual Cubora::Chunk* Chunk() const { return _chunk; }
    void SetChunk(Cubora::Chunk* chunk) { _chunk = chunk; }
    void MoveToChunk(Cubora::Chunk& chunk);

    // About its position.
    Engine::Box BoundBox() const override;
    virtual Engine::Box BoundBoxHead() const { return {}; }
    // In the world; empty without a view.
    virtual Engine::Box RealBoundBox() const;
    virtual Engine::Box RealBoundBoxHead() const;

    // --- Moving
    // Throws before Init.
    Cubora::MovementController& MovementController() const { return Engine::Need(_movementController.get()); }
    // For the next step: x to the right, y forward.
    Engine::Vector3 Input;
    virtual void MoveVertical(float vertical) { _verticalInput = vertical; }
    // Uses the input up.
    MovementUpdateData MovementData();
    void Jump();
    void JumpRelease();
    virtual void EnableFly(bool enable);
    // A push that takes effect at once.
    virtual void Propel(Engine::Vector3 direction, float force);
    virtual float RunSpeedUp() const { return 1; }
    virtual void SetRunSpeedUp(float value) {}

    bool IsGrounded() const;
    bool InLiquid() const;
    bool InJumpState() const;
    bool InSoarState() const;
    bool IsWalking() const;
    bool IsRunning() const;
    virtual bool IsSneaking() const;
    bool IsShooting() const;

    void GroundedChanged() override {}
    void Moved(Engine::Vector3 pos, bool isNewVoxelPosition) override { _position = pos; }
    // For a kind that keeps its place by itself, as a cart does on its rails: where its cells are looked for, and where
    // a push has left it.
    virtual Engine::Vector3 ExactPosition() const { return Position(); }
    virtual void Propelled(Engine::Vector3 pos, bool isNewVoxelPosition) { Moved(pos, isNewVoxelPosition); }
    // The feet entered this cell.
    virtual void OnVoxelPositionChanged(Vector3i pos);
    virtual void LandedFromHighAltitude() {}

    // --- Of hosted worlds
    // Where the host last said that it is, or walks to.
    Engine::Vector3 NetTrPosition;
    float NetRotY = 0;
    bool NetIsPose = false;  // it is there
    // What the host last told of its looks and its column, in one number.
    size_t NetRecord = 0;
    // A guest's copy has no life: this is all that drives it. Null for all others.
    EntityDummyBehaviour* Dummy() const { return _dummy.get(); }
    void MakeDummy();
    bool IsDummy() const { return _dummy != nullptr; }
    // Each tick of a copy: what moves on it by itself, such as flames.
    virtual void ShowTick() {}
    // The host's looks like this now.
    virtual void ShowRecord(const EntityData& entityData);

    // --- What others do to it. Item and attacker may be missing.
    virtual bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity* who) {
        return true;
    }
    // The button that a player who holds the item is offered, and what it does.
    UIElement GetUsableAction(Item* item, IPlayerController& player) { return GetUsableActionCore(item, player); }
    void DoUsableAction(Item* item, IPlayerController& player) { DoUsableActionCore(item, player); }

    // --- What is seen and heard of it
    // Null while it isn't shown.
    virtual EntityGo* View() const;
    void AttachGo(EntityGo* go);
    void DetachGo();  // spare
    Cubora::AnimatorUser AnimatorUser;
    virtual void OnViewTransformUpdated() {}

    // What its culler found, and what follows from it: the view is shown and hidden.
    bool IsTooFarFromCamera = false, IsCloseToCamera = false;
    virtual bool IsVisible() const;
    virtual bool IsAlwaysVisible() const { return false; }
    virtual void OnBecameVisible();
    virtual void OnBecameInvisible();
    // `first`: also when the view says so already.
    virtual void SetMeshRendererVisibility(bool value, EntityGo* view, bool first);

    virtual uint8_t CurrentLightLevel() const { return _currentLightLevel; }
    virtual void SetLight(const ModelLight& light);
    virtual Engine::Vector3 FireParticleShift() const;  // spare
    virtual Engine::Vector3 FireParticleSizeSpeedLifetime() const;
    void PlaySound(SoundEntityType soundType);
    virtual void PlayHurtSound(const Engine::Ref<Engine::AudioClip>& clip, bool isBaby);

    // --- Components; one of each class.
    template <class T>
    T* GetVantorComponent() const;
    template <class T>
    void AddVantorComponent(std::unique_ptr<T> component, bool replaceIfExists);
    template <class T>
    void RemoveVantorComponent() {  // spare
        RemoveComponent(GetVantorComponent<T>());
    }
    void RemoveAllVantorComponents();  // spare

protected:
    // The box of the body while it is drawn there.
    Engine::Box BoxWhereDrawn(Engine::Vector3 position) const;

    // Steps of Init, for a body that is made without a record.
    void LoadInfo();
    void CreateMovementController();

    virtual void CreateCuller();
    virtual void DisposeCuller();
    // False unless the feet went down into another cell.
    virtual bool CheckSplashParticles();
    virtual UIElement GetUsableActionCore(Item* item, IPlayerController& player) { return {}; }
    virtual void DoUsableActionCore(Item* item, IPlayerController& player) {}

private:
    void InitstateOnWorldBuilded();
    void ReleaseView();
    void RemoveComponent(IVantorComponent* component);

    EntityId _id;
    Orbweave::Guid _guid;
    int64_t _timestamp = 0;
    const CreatureInfo* _info = nullptr;
    std::unique_ptr<CreatureInfo> _ownInfo;
    bool _isDisposed = false;

    Engine::Vector3 _position;
    Engine::Quat _rotation = Engine::Quat::Identity;
    float _verticalInput = 0;
    Cubora::Chunk* _chunk = nullptr;
    Vector3i _feetCell, _prevFeetCell;
    std::unique_ptr<Cubora::MovementController> _movementController;
    std::unique_ptr<EntityDummyBehaviour> _dummy;

    Engine::Ref<EntityGo> _view;
    std::unique_ptr<EntityCuller> _entityCuller;
    uint8_t _currentLightLevel = 0;
    std::vector<std::unique_ptr<IVantorComponent>> _components;
};

template <class T>
T* Entity::GetVantorComponent() const {
    for (const auto& component : _components)
        if (auto* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}

template <class T>
void Entity::AddVantorComponent(std::unique_ptr<T> component, bool replaceIfExists) {
    T* old = GetVantorComponent<T>();
    if (old && !replaceIfExists) return;
    _components.push_back(std::move(component));
    RemoveComponent(old);
}

}  // namespace Vantor::Cubora
