#pragma once

#include <optional>

#include "entities/IPushable.h"
#include "entities/vehicles/VehicleBase.h"
#include "redstone/RedstoneActivationData.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

// Rolls along rails by physics of its own, whose friction and gravity count per frame. It seats one, picks creatures
// up by itself, and is pushed by players who walk into it.
class Cart : public VehicleBase, public IPushable {
public:
    using Vector3 = Engine::Vector3;
    enum class RailType { None = 0, Rail, UnPowered, Powered, InActivated, Activated, Detector };

    explicit Cart(IServiceLocator* container) : Cart(container, EntityId::Cart) {}

    // Of the items that carts are set out with.
    static constexpr bool IsCart(ItemId id) { return ItemId2EntityId(id) != EntityId::NotSet; }
    static constexpr EntityId ItemId2EntityId(ItemId id) {
        switch (id) {
            case ItemId::Minecart: return EntityId::Cart;
            case ItemId::CartChest: return EntityId::CartChest;
            case ItemId::CartHopper: return EntityId::CartHopper;
            case ItemId::CartTNT: return EntityId::CartTNT;
            default: return EntityId::NotSet;
        }
    }
    static constexpr bool IsCart(EntityId id) {
        return id == EntityId::Cart || id == EntityId::CartChest || id == EntityId::CartHopper ||
               id == EntityId::CartTNT;
    }

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void GetEntityData(EntityData& entityData) const override;
    using VehicleBase::GetEntityData;
    void OnUpdate() override;
    void OnTick(int64_t tick) override;
    void OnViewTransformUpdated() override;

    // --- Where it is
    // The point that runs through the middles of the rails' cells; its Position is that of its wheels.
    Vector3 ExactPosition() const override { return IsDummy() ? Position() : _pos; }
    Vector3 Velocity() const { return _inp; }
    bool IsOnRail() const { return _railType != RailType::None; }
    Engine::Box BoundBox() const override;
    Engine::Box RealBoundBox() const override;
    // The cell that it last tried to get to.
    Vector3i WorldPos() const { return _worldPos; }
    Engine::Event<Vector3i> VoxelPositionChanged;

    // --- Moving it
    // As far as walls and other carts allow.
    void Place(Vector3 newPos);
    void Push(float value, Vector3 direction) override { Place(_pos + direction * value); }
    void Propel(Vector3 direction, float force) override;
    // Its rider's input; without one, the way that it is pushed, in x and z.
    void Move(Engine::Vector2 input) override { _reqInput = Vector3(input); }

    void AddCreature(LivingCreature& creature) override;
    void RemoveCreature(LivingCreature& creature) override;
    // Always false.
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Cubora::Entity* who) override;
    // Tells the detector rail that it stands on, if any, anew.
    void SignalDetector(bool on);

protected:
    Cart(IServiceLocator* container, EntityId id);

    UIElement GetUsableActionCore(Item* item, IPlayerController& player) override;
    void OnDead() override;
    // What a detector rail hears of it.
    virtual RedstoneActivationData GetActivationData(bool on) const;
    // Turns round when that reverses it.
    void AddInp(Vector3 change);

    bool _enableUpdate = false;
    Vector3 _pos;
    // Its velocity in blocks a second, and that at the start of the frame.
    Vector3 _inp, _previnp;
    // Its cell after this frame, and after the one before.
    Vector3i _curpos, _prevpos;
    RailType _railType = RailType::None;
    // Whether it has ground under it, in this frame and the one before.
    bool _onCollider = false, _prevOnCollider = false;
    // In the air the height that it fell from; on the ground how far that was.
    float _falldiff = 0;

private:
    BlockData BlockAt(Vector3i cell) const;
    bool IsSolid(Vector3 position) const;
    Vector3i NearestRail() const;
    bool IsLevel() const;

    // The steps of a frame
    void Roll();
    void GetSurrounding();
    void Drift();
    float Friction() const;
    void ChooseHeading();
    void TrySetInputRot();
    void FollowRail(Vector3i cell, Vector3i way);
    void Shake();
    void ApplyGravity();
    void Touchdown();
    void Advance(Vector3 previousDir);

    // False when a wall stops it.
    bool EvadeBlocks(Vector3& newPos);
    // True when a cart is in the way.
    bool MeetOthers(Vector3 newPos);
    void Collide(Cart& other, Vector3 towards);

    Vector3i _worldPos;
    Vector3 _reqInput;
    // Where it is heading; zero while that is unknown.
    Vector3 _dir;
    // It travels the way that its model faces.
    bool _lookfw = true;
    bool _isPath = false;  // the way ahead is open
    float _speed = 0;      // that input gives it
    std::optional<Vector3i> _detector;
    int _shakenFrames = 0;
};

}  // namespace Vantor::Cubora
