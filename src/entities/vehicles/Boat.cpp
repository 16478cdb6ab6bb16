/*
 * Rows, steers and fills a vehicle with two seats. Each frame OnUpdate applies a held forward key,
 * clears lily pads and exchanges riders before it moves the boat. Riders are put in their places
 * separately, in OnViewTransformUpdated, so they follow the model. Everything hangs on _driver and
 * _passenger: the driver's seat is filled first, and while the boat takes riders a passenger moves
 * up when it falls empty.
 */
#include "entities/vehicles/Boat.h"

#include "common/Vector3Extension.h"
#include "engine/core/Transform.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/CarriedThing.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "quests/QuestsJournal.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockMeaning.h"
#include "world/storage/IWorld.h"
#include "world/storage/Standing.h"

namespace Vantor::Cubora {

namespace {

constexpr float BoatHealth = 4;
constexpr int TicksWithoutHarmAfterAHit = 10;
constexpr float BoatPickUpReach = 2;
constexpr float DegreesOfAStroke = 6;
// Above the water line, so that riders stay dry.
constexpr Engine::Vector3 BoatFloor{0, 0.3f, 0};
// From the middle of the boat to that of somebody beside it.
constexpr Engine::Vector3 SwimmersRoom{0.9f, 0, 1.3f};
// Of the right one while nobody holds it.
constexpr Engine::Vector3 RestingPaddle{-20, -35, 0};

// As PlayerGo::PlayInBoatState counts them.
enum Rowing { NotRowing = 0, RowingLeft = 1, RowingRight = 2, RowingBoth = 3 };

Rowing RowingOf(Engine::Vector2 input) {
    // Sideways input wins over forward, so (-1, 1) rows left. Rowing backward looks the same as
    // rowing forward.
    if (input.x != 0) return input.x < 0 ? RowingLeft : RowingRight;
    return Engine::Approximately(input.y, 0) ? NotRowing : RowingBoth;
}

bool CountsAsPlayersHit(DamageType type, const Entity* who) {
    // These two types count whoever is behind them, even nobody; a rocket needs a player as its
    // source, and other types need a tamed creature that has an owner.
    if (type == DamageType::Blast || type == DamageType::Player) return true;
    if (type == DamageType::RocketBlast) return dynamic_cast<const PlayerMob*>(who);
    const auto* creature = dynamic_cast<const LivingCreature*>(who);
    const auto* pet = creature ? dynamic_cast<const ITameable*>(creature->Controller()) : nullptr;
    return pet && pet->HasOwner();
}

// The nearest free cell around the seat that one may step into.
std::optional<Vector3i> NearestTo(Vector3i seat, IServiceLocator& container, const std::function<bool(Vector3i)>& may) {
    constexpr int Stride = 2;
    std::optional<Vector3i> nearest;
    for (int x = -Stride; x <= Stride; x++)
        for (int z = -Stride; z <= Stride; z++)
            for (int y = 0; y <= 1; y++) {
                // Integer division halves the offset towards zero: two cells away checks the cell
                // one away, while one cell away checks the seat's own column. Nobody is thus put
                // behind a wall.
                const Vector3i feet = seat + Vector3i(x, y, z), between = seat + Vector3i(x / 2, y, z / 2);
                if (!Standing::HasRoom(container, feet) || !Standing::HasRoom(container, between) || !may(feet))
                    continue;
                // Only a strictly shorter distance replaces the find, so among equals the first in
                // loop order stays.
                if (!nearest || SquareDistanceTo(Utils::ToV3(feet), Utils::ToV3(seat)) <
                                    SquareDistanceTo(Utils::ToV3(*nearest), Utils::ToV3(seat)))
                    nearest = feet;
            }
    return nearest;
}

}  // namespace

Boat::Boat(IServiceLocator* container) : VehicleBase(container, EntityId::Boat, BoatHealth) {}

void Boat::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    _harmlessUntil = 0;
    _isDriverMoving = false;
    VehicleBase::Init(chunk, entityData, options);
    // Has to follow the base Init, after which the view's rotation is read. Otherwise the first
    // placing would turn a player's look by a yaw left from before.
    _seatYaw = View()->Rotation().EulerAngles().y;
    SeatStoredPlayers(entityData.StrData);
}

void Boat::GetEntityData(EntityData& entityData) const {
    VehicleBase::GetEntityData(entityData);
    entityData.StrData = StoredId(_driver);
    entityData.StrData2 = StoredId(_passenger);
}

void Boat::InitView() {
    // Cleared first, so a model without these parts leaves them null and TurnPaddles does nothing.
    _leftPaddle = _rightPaddle = nullptr;
    for (const auto& part : View()->GetObject().GetComponentsInChildren<Engine::Transform>(true)) {
        if (part->GetObject().Name() == "PaddleL") _leftPaddle = part;
        if (part->GetObject().Name() == "PaddleR") _rightPaddle = part;
    }
    TurnPaddles();
}

Engine::Box Boat::BoundBox() const {
    return {{0, -0.15f, 0}, {0.45f, 0.25f, 0.95f}};
}

PlayerMob* Boat::Rower() const {
    return dynamic_cast<PlayerMob*>(Driver());
}

// --- Each frame

void Boat::OnUpdate() {
    if (_forwardPressed) Move({0, 1});
    // A stroke that only turns leaves Input at zero but sets _isTurning, which saves the rowing
    // pose for this frame. The exchange clears the flag, so without another stroke the next frame
    // shows the resting pose.
    if (Rower() && Input == Engine::Vector3::Zero && !std::exchange(_isTurning, false))
        Rower()->PlayerGo()->PlayInBoatState(NotRowing);
    BreakLilyPads();
    ExchangeCreatures();

    const MovementUpdateData step = MovementData();
    _isDriverMoving = step.Input.y != 0;
    MovementController().Move(step);
    TurnPaddles();
}

void Boat::BreakLilyPads() {
    const VoxelPtr ground = MovementController().GroundPtr();
    if (!ground.HasValue()) return;
    // The direction is rounded to whole cells, so a boat heading diagonally at (0.7, 0, 0.7) looks
    // at the cell one over in both x and z.
    const Vector3i below = ground.WorldPos(), ahead = below + RoundToV3i(Forward());
    for (Vector3i cell : {below, below + Vector3i::Up, ahead, ahead + Vector3i::Up}) {
        const BlockDataPosition place = Container->World()->GetBlockDataPosition(cell, false);
        if (place.BlockData().ItemId() != ItemId::Lily_Pad) continue;
        place.SetBlock(BlockDatas::AirBlock, {.Render = true, .Announce = true});
        Container->DropManager()->DropItem(cell, BrokenBlock{.ItemId = ItemId::Lily_Pad});
    }
}

void Boat::ExchangeCreatures() {
    if (_driver && _driver->IsDead()) RemoveCreature(*_driver);
    if (InLiquid()) {
        // Every entity is offered in each frame afloat; AddCreature turns away those who are
        // aboard already and those who find both seats taken.
        for (Cubora::Entity* entity : Container->SpawnManager()->Entities()) PickUp(*entity, BoatPickUpReach);
    } else if (_driver && !Rower()) {
        RemoveCreature(*_driver);
        if (_passenger) RemoveCreature(*_passenger);
    }
}

// Their handles point along z.
void Boat::TurnPaddles() {
    if (!_leftPaddle || !_rightPaddle) return;
    if (!Rower()) {
        // Flipping the sign of y mirrors the right paddle's pose, giving (-20, 35, 0).
        _leftPaddle->SetLocalEulerAngles(RestingPaddle * Engine::Vector3(1, -1, 1));
        return _rightPaddle->SetLocalEulerAngles(RestingPaddle);
    }
    const PlayerGo& body = *Rower()->PlayerGo();
    _leftPaddle->SetRotation(Engine::Quat::LookRotation(body.HandItemHolderL()->Position() - _leftPaddle->Position()));
    _rightPaddle->SetRotation(
        Engine::Quat::LookRotation(body.HandItemHolderR()->Position() - _rightPaddle->Position()));
}

void Boat::Moved(Engine::Vector3 pos, bool isNewVoxelPosition) {
    CarriedThing::TakePosition(*this, pos);
    VehicleBase::Moved(pos, isNewVoxelPosition);
}

void Boat::OnViewTransformUpdated() {
    // The turn is what the yaw gained since the last call: from 10 to 25 a player who looked at
    // 100 now looks at 115. Crossing from 359 to 1 gives -358, which as an angle is the same as 2.
    const float yaw = View()->Rotation().EulerAngles().y, turn = yaw - std::exchange(_seatYaw, yaw);
    auto place = [&](LivingCreature* rider, Engine::Vector3 seat) {
        if (!rider) return;
        PlaceRider(*rider, View()->Position() + View()->Rotation() * seat);
        // A player turns with the boat, and looks where he likes.
        rider->SetLook(dynamic_cast<PlayerMob*>(rider) ? rider->Rotation().EulerAngles().y + turn : yaw);
    };
    place(Driver(), BoatFloor);
    place(Passenger(), BoatFloor + Engine::Vector3::Forward);
}

// --- Riders

void Boat::Move(Engine::Vector2 input) {
    if (!_driver) return;
    if (const PlayerMob* rower = Rower()) {
        // For a player the sideways part never reaches Input; it turns the boat by up to six
        // degrees per call instead. OnUpdate therefore needs _isTurning to tell such a stroke from
        // rest.
        Input = {0, input.y, 0};
        _isTurning = input.x != 0;
        SetLook(Rotation().EulerAngles().y + input.x * DegreesOfAStroke);
        rower->PlayerGo()->PlayInBoatState(RowingOf(input));
    } else {
        Input = Engine::Vector3(input);
        // With another creature at the front it is the other way round: the boat takes over its
        // heading and its whole input.
        SetRotation(_driver->Rotation());
    }
    ProgressStepCycle();
}

UIElement Boat::GetUsableActionCore(Item*, IPlayerController& player) {
    // Asked first, so that somebody aboard can leave a full boat, or leave while sneaking.
    if (Carries(player.PlayerMob())) return UIElement::UseVehicleLeave;
    return (_driver && _passenger) || player.PlayerMob().IsSneaking() ? UIElement::None : UIElement::UseVehicleBoard;
}

void Boat::DoUsableActionCore(Item* item, IPlayerController& player) {
    PlayerMob& body = player.PlayerMob();
    // Has to be noted before the base class acts, since that may change who is aboard. Only
    // somebody who was in and is now out, over liquid, gets a landing place.
    const bool wasAboard = Carries(body);
    VehicleBase::DoUsableActionCore(item, player);
    if (!wasAboard || body.Vehicle() || !InLiquid()) return;
    // If no place is found, the body stays where it is.
    if (const auto landing = LandingFrom(RoundToV3i(body.Position()))) PlaceRider(body, Utils::ToV3(*landing));
}

std::optional<Vector3i> Boat::LandingFrom(Vector3i seat) const {
    const auto isShore = [this](Vector3i feet) { return Standing::IsPossible(*Container, feet); };
    if (const auto shore = NearestTo(seat, *Container, isShore)) return shore;
    return NearestTo(seat, *Container, [this](Vector3i feet) {
        // The offset is turned into the boat's own axes, so the same box fits any heading. A cell
        // 1.0 to the side is clear of the hull, as 1.0 exceeds 0.9, but one 0.5 to the side and
        // 1.0 ahead is still aboard.
        const Engine::Vector3 way = Rotation().Inverse() * (Utils::ToV3(feet) - Position());
        const bool isAboard = std::abs(way.x) < SwimmersRoom.x && std::abs(way.z) < SwimmersRoom.z;
        return !isAboard && Helper::IsWaterId(Container->World()->GetBlockData(feet + Vector3i::Down).ItemId());
    });
}

void Boat::AddCreature(LivingCreature& creature) {
    // Refusing a full boat here is what makes the seat changes below safe from overwriting a
    // rider.
    if (!TakesRiders() || Carries(creature) || (_driver && _passenger)) return;
    auto* player = dynamic_cast<PlayerMob*>(&creature);
    if (!player) return Board(_driver ? _passenger : _driver, creature);

    player->EnableFly(false);
    player->PlayerGo()->ResetAnimations();
    player->SetLook(View()->Rotation().EulerAngles().y);
    if (_driver) {
        // A player takes the driver's seat even when it is occupied: whoever sat there becomes the
        // passenger, whose seat is known to be free.
        _passenger = _driver;
        StartBoardingPause();
    }
    Board(_driver, creature);
}

void Boat::RemoveCreature(LivingCreature& creature) {
    if (!Carries(creature)) return;
    Alight(_driver == &creature ? _driver : _passenger);
    // Works only after Alight has emptied the seat it was given. When the passenger was the one to
    // leave, the driver stays and nothing moves.
    if (!_driver && TakesRiders()) _driver = std::exchange(_passenger, nullptr);
    StartBoardingPause();
}

// --- Harm

bool Boat::ProduceImpact(float damage, Engine::Vector3, Item*, DamageType damageType, Cubora::Entity* who) {
    if (damageType == DamageType::Falling || IsCrashed() || Tick() < _harmlessUntil) return false;
    _lastHitType = damageType;
    // A hit at tick 100 sets 111, so ticks 101 to 110 do no harm and 111 counts again.
    _harmlessUntil = Tick() + TicksWithoutHarmAfterAHit + 1;

    const bool isPlayersHit = CountsAsPlayersHit(damageType, who);
    // In creative games even a player's weakest hit costs a full point; hits from elsewhere keep
    // their strength.
    if (isPlayersHit && IsGameType(GameType::Creative)) damage = std::max(damage, 1.0f);
    const auto* attacker = dynamic_cast<PlayerMob*>(who);
    // TakeDamage has to stay first in the condition, or hits that earn no quest credit would do no
    // damage. A pet's hit counts as its owner's above but earns nothing here, because the attacker
    // itself must be a player.
    if (TakeDamage(damage, who) && isPlayersHit && attacker && attacker->PlayerController)
        attacker->PlayerController->QuestsJournal().ProcessKill(EntityId::Boat);
    return false;
}

}  // namespace Vantor::Cubora
