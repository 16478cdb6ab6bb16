/*
 * Carries the local player along a flight by teleporting them to each place the projectile takes.
 * SetItemGoPosition does this step by step, and lets go for good once the place ahead is no valid
 * one; nothing here ends the flight itself at that point.
 */
#include "items/projectiles/Cannonrider.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemGO.h"
#include "player/ClientPlayerController.h"
#include "player/PlayerTeleportationController.h"

namespace Vantor::Cubora {

namespace {

constexpr float RoomAheadOfRider = 1.65f;

// A place without a mesh, and from no pool.
class CannonriderItemGo : public ItemGO {
public:
    void Init(IServiceLocator&, Vector3 position, const Item&, ItemViewOptions) override {
        GetTransform().SetPosition(position);
    }
    Engine::Transform& MeshTr() const override { return GetTransform(); }
    void Dispose() override { Engine::Destroy(&GetObject()); }
};

}  // namespace

Cannonrider::Cannonrider(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age)
    : BaseProjectile(container, pos, item, age),
      _player(dynamic_cast<ClientPlayerController*>(container.LocalPlayer().Get())) {}

// The projectile gets a bare scene object of its own, which is why its Dispose destroys that
// object.
Engine::Ref<ItemGO> Cannonrider::GetItemGo() {
    return Engine::SceneObject::Create("Cannonrider")->AddComponent<CannonriderItemGo>();
}

void Cannonrider::SetItemGoPosition(Vector3 position) {
    BaseProjectile::SetItemGoPosition(position);
    if (!_player || position.y <= 0) return;

    // The way runs from where the player was last put. Flying along x, a position of 10 is probed
    // at 11.65, so the player stops short of a wall.
    const Vector3 heading = (position - _previousValidTeleportPos.value_or(position)).Normalised();
    Vector3 probe = position + heading * RoomAheadOfRider;
    if (!_player->Teleportation().IsValidForTeleport(probe, false)) {
        _player = nullptr;
        return;
    }
    _player->Teleportation().TeleportTo(position, {.dontRebuild = true});
    _previousValidTeleportPos = position;
}

}  // namespace Vantor::Cubora
