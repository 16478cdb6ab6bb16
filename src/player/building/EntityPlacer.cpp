/*
 * Turns an item used on a block face into an entity in the world. The constructor settles the
 * cells around the hit once, and Place picks one branch by item id. Boat, cart and rocket each
 * fill a record, pass it to Spawn and call the payment only when an entity came back, while the
 * egg branch hands the payment on. The request and the container are held by reference, so both
 * must outlive the placer.
 */
#include "player/building/EntityPlacer.h"

#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Vehicles.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/PlayerAnimationController.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/AABBRaycastResult.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// The cell is read through _hitPos, so the header must keep declaring _hitPos before _hitCell.
EntityPlacer::EntityPlacer(IServiceLocator& container, const BuildRequest& request, std::function<void()> pay)
    : _container(container),
      _request(request),
      _pay(std::move(pay)),
      _hitPos(IWorld::GetWorldBlockPos(request.Hit, false)),
      _buildPos(IWorld::GetWorldBlockPos(request.Hit, true)),
      _hitCell(container.World()->GetBlockData(_hitPos)) {}

void EntityPlacer::Place() const {
    const ItemId id = _request.ItemId;
    if (id == ItemId::Boat && _request.Hit.Normal == Engine::Vector3::Up) {
        PlaceBoat();
    } else if (id == ItemId::Spawn_Egg) {
        HatchEgg();
    } else if (Cart::IsCart(id) && BlockRail::IsRail(_hitCell.ItemId())) {
        PlaceCart();
    } else if (id == ItemId::Rocket) {
        LaunchRocket();
    }
}

// Facing the player, so that it notices at once who is there.
void EntityPlacer::HatchEgg() const {
    // Dropping the height leaves a level direction, so the egg gets only a turn about the upright
    // axis.
    const Engine::Vector3 way = (_request.Player.TrPosition() - Utils::ToV3(_buildPos)) * Engine::Vector3(1, 0, 1);
    SpawnEgg::EggSpawn(_request.DecorId, _buildPos, Engine::Quat::LookRotation(way).EulerAngles().y,
                       RoundToV3i(_request.Hit.Normal), _pay, _container);
}

void EntityPlacer::PlaceBoat() const {
    EntityData record;
    record.Id = EntityId::Boat;
    // A hit on a solid block at (4, 10, 7) gives (4, 11, 7); if the hit cell reads as air, the
    // boat goes into that cell.
    record.Pos = _hitCell.ItemId() == ItemId::Air ? _hitPos : _hitPos + Vector3i::Up;
    record.Rotation = _request.Player.TrRotation().EulerAngles().y;
    if (IsTaken<Boat>(record.Pos) || !Spawn(record)) return;
    _pay();
    // The callback may run after this placer is gone, so it captures the container and not this.
    WhenInited(EntityId::Boat, [&container = _container](Entity& boat) {
        auto* player = dynamic_cast<ClientPlayerController*>(container.LocalPlayer().Get());
        if (!player) return;
        player->SetEntitySelected(&boat);
        player->UpdateActionButton();
    });
}

void EntityPlacer::PlaceCart() const {
    EntityData record;
    record.Id = Cart::ItemId2EntityId(_request.ItemId);
    record.Pos = _hitPos;
    Entity* cart = IsTaken<Cart>(_hitPos) ? nullptr : Spawn(record);
    if (!cart) return;
    _pay();
    _container.SoundsManager()->PlayStep(_hitCell, Utils::ToV3(_hitPos), cart, false);
}

void EntityPlacer::LaunchRocket() const {
    if (auto* player = dynamic_cast<ClientPlayerController*>(&_request.Player)) player->Animator().PlayPutAnimation();
    EntityData record;
    record.Id = EntityId::Rocket;
    record.Pos = _buildPos;
    record.AdditionalData = {_request.DecorId};
    record.vectorsData = {Engine::Vector3::Up};
    if (Spawn(record)) _pay();
}

template <class Kind>
bool EntityPlacer::IsTaken(Vector3i cell) const {
    // Closer than one block counts as taken: 0.6 off along both x and z gives 0.72 and blocks,
    // exactly one cell away gives 1 and doesn't.
    for (Entity* entity : _container.SpawnManager()->Entities())
        if (dynamic_cast<Kind*>(entity) && SquareDistanceTo(entity->Position(), Utils::ToV3(cell)) < 1) return true;
    return false;
}

Entity* EntityPlacer::Spawn(const EntityData& record) const {
    return _container.SpawnManager()->ObligateSpawn(_container.World()->GetChunk(record.Pos), record);
}

void EntityPlacer::WhenInited(EntityId id, std::function<void(Entity&)> action) const {
    Engine::Event<Entity&>& inited = _container.SpawnManager()->Inited;
    // The handler needs its own token, which exists only once Add returns, so both share a slot
    // that is filled afterwards.
    auto token = std::make_shared<Engine::HandlerToken>();
    *token = inited.Add([&inited, id, token, action = std::move(action)](Entity& entity) {
        if (entity.Id() != id) return;
        inited.Remove(*token);
        action(entity);
    });
}

}  // namespace Vantor::Cubora
