/*
 * Brings a fishing float from the end of its flight to rest, then lets fish bite at it in water. A
 * landing leads from OnFlyFinished to an entity or a cell, and a cell without a rule of its own
 * goes through SinkToGround, Sink and Settle to SetupBobber, which fixes the resting place. From
 * there coroutines on ItemGO take over: idling and waiting, then a bite, then waiting again. They
 * share the view's position and _bobberLocation, so a bite and a lost support each stop the
 * running routines before they start new ones.
 */
#include "items/projectiles/Bobber.h"

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "entities/DamageableEntity.h"
#include "entities/movement/MovementController.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemGO.h"
#include "items/projectiles/ProjectileHelper.h"
#include "world/blocks/Is.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// --- Waiting, in seconds
constexpr int ShortestWait = 5, LongestWait = 45, WaitOffEachLureLevel = 5;
constexpr float ShareOfWaitOffInRain = 0.25f;
constexpr int RoofSearchHeight = 20;

constexpr float BobberSinkSpeed = 5;
// From the top of what carries it.
constexpr float BobberAboveGround = 0.1f;

// One straight move; `rise` is relative to where the float is when the move begins, and negative
// goes down.
struct Dip {
    float seconds, rise;
};
constexpr Dip SplashDown{0.2f, -0.1f}, SplashUp{0.4f, 0.1f};
constexpr Dip IdleDown{1, -0.02f}, IdleUp{1, 0.02f};
constexpr Dip Nibble{0.1f, -0.05f}, AfterNibble{0.1f, 0.05f}, AfterLastNibble{0.8f, 0.05f};
// The fish is on the hook.
constexpr Dip Struggle[]{{0.1f, -0.15f}, {0.2f, 0.05f}, {0.2f, -0.1f}, {0.2f, 0.05f}, {0.3f, -0.2f}};
// The struggle lasts 1 second and its rises add up to -0.35, so the float needs a move of its own
// back to the top.
constexpr float SecondsToSurface = 0.5f;

// Liquids count too, so the search for ground ends at water instead of at its bed.
bool CarriesBobber(const VoxelPtr& cell) {
    return cell.IsCollider() || Is::Liquid(cell.BlockData().ItemId());
}

// Doors and gates open without becoming another kind.
bool IsOtherSupport(const BlockData& old, const BlockData& now) {
    // A door is compared with all its data, so opening it counts as a change. Other blocks count
    // only by their id.
    const bool swings = BlockHelper::IsDoor(old) || BlockHelper::IsTrapdoor(old) || BlockHelper::IsFenceGate(old);
    return swings ? old != now : old.ItemId() != now.ItemId();
}

}  // namespace

Bobber::Bobber(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age)
    : BaseProjectile(container, pos, item, age) {
    // With both liquids as colliders the flight can end at them, and Settle then tells water from
    // lava.
    Movement().SetAdditionalCollider(Orbweave::ItemId::Flowing_Water);
    Movement().SetAdditionalCollider(Orbweave::ItemId::Flowing_Lava);
}

Engine::Vector3 Bobber::ShownPosition() const {
    // The routines move only the view, so that is asked first; without one the projectile's own
    // position has to do.
    return ItemGO && IsInPlay() ? ViewTr().Position() : ItemPosition();
}

int Bobber::GetDurabilityPenalty() const {
    switch (_bobberLocation) {
        case BobberLocation::WaterLoot: return -1;
        case BobberLocation::Ground: return -2;
        case BobberLocation::Entity: return -5;
        default: return 0;
    }
}

void Bobber::OnReturn(Vector3 playerPos) {
    // The cast gives null for no entity as well as for one that can't be damaged, and then nothing
    // is pulled.
    if (auto* hooked = dynamic_cast<DamageableEntity*>(_entity.Get()); hooked && !hooked->IsDisposed())
        hooked->KnockByBobber(playerPos);
}

// --- Coming to rest

void Bobber::OnFlyFinished(bool reachDestination, Entity* entity, Vector3i blockWorldPos) {
    ItemGO->MeshTr().SetLocalRotation(Engine::Quat::Identity);
    RecordPose();
    BaseProjectile::OnFlyFinished(reachDestination, entity, blockWorldPos);
    // Asked after the base call, so a float no longer in play by then starts no routine.
    if (!IsInPlay() || !reachDestination) return;
    if (entity) return Hook(*entity);
    LandAt(blockWorldPos);
}

void Bobber::Hook(Entity& entity) {
    _entity = &entity;
    _bobberLocation = BobberLocation::Entity;
    // The mesh is scaled away, not removed, because ItemGO must go on running FollowHooked, which
    // restores the scale at the end.
    ItemGO->MeshTr().SetLocalScale({});
    ItemGO->StartRoutine(FollowHooked(Shared()));
}

Engine::Routine Bobber::FollowHooked(Self self) {
    while (self->_entity) {
        self->ViewTr().SetPosition(self->_entity->Position());
        co_yield Engine::NextFrame;
    }
    self->ItemGO->MeshTr().SetLocalScale(self->MeshScale());
    self->SinkToGround();
}

void Bobber::LandAt(Vector3i cell) {
    const Vector3 middle = Utils::ToV3(cell);
    // Must be set before SetupBobber, whose WatchSupport takes this cell as the one to watch.
    _support = cell;
    switch (BlockIdAt(cell)) {
        case Orbweave::ItemId::Lily_Pad:
            // Positions of cells are their middles, so half a block less is the bottom of the
            // pad's cell. The float keeps the x and z where it hit.
            return SetupBobber({DestinationPos.x, middle.y - 0.5f, DestinationPos.z}, BobberLocation::Ground);
        case Orbweave::ItemId::Wooden_Button:
            return SetupBobber(middle + Vector3(0.03f, -0.07f, 0.03f), BobberLocation::Ground);
        case Orbweave::ItemId::Painting: return ProjectileHelper::DestroyBlock(Container, cell, nullptr);
        default: SinkToGround();
    }
}

void Bobber::SinkToGround() {
    // While it sinks there is nothing to catch, and StartFishBiteAnimation refuses to begin.
    _bobberLocation = BobberLocation::None;
    // First down to something that carries, then up to the top of that stack. From y 60 in water
    // that reaches up to 62, the first loop stays at 60 and the second climbs to 62. A column with
    // nothing to carry it leaves the float where it is.
    VoxelPtr ground(Container, RoundToV3i(ViewTr().Position()));
    while (ground.HasValue() && !CarriesBobber(ground)) ground.GoDown();
    if (!ground.HasValue()) return;
    while (ground.GetUp().HasValue() && CarriesBobber(ground.GetUp())) ground.GoUp();
    ItemGO->StartRoutine(Sink(Shared(), ground.WorldPos()));
}

Engine::Routine Bobber::Sink(Self self, Vector3i ground) {
    Engine::Transform& view = self->ViewTr();
    // 0.6 above the middle is BobberAboveGround over a full block. A float that is already lower
    // skips the loop, and Settle lifts it.
    while (view.Position().y > float(ground.y) + 0.6f) {
        view.SetPosition(view.Position() + Vector3::Down * (BobberSinkSpeed * Engine::Clock::Delta()));
        co_yield Engine::NextFrame;
    }
    self->Settle(ground);
}

void Bobber::Settle(Vector3i ground) {
    const BlockData block = Container.World()->GetBlockData(ground);
    const Vector3 place = ViewTr().Position();
    // Height counts from the cell's bottom: ground at y 64 with a height of 0.5 has its top at
    // 64.0, and the float lies at 64.1.
    const Vector3 top(place.x, float(ground.y) - 0.5f + block.Height(), place.z);
    _support = ground;
    switch (block.ItemId()) {
        // Disposed before the event, so listeners find the float already gone.
        case Orbweave::ItemId::Flowing_Lava: Dispose(); return FallInLava.Raise();
        case Orbweave::ItemId::Flowing_Water: return SetupBobber(top, BobberLocation::WaterEmpty);
        default: SetupBobber(top + Vector3::Up * BobberAboveGround, BobberLocation::Ground);
    }
}

void Bobber::SetupBobber(Vector3 pos, BobberLocation location) {
    // _topPos stays fixed while the dips move the view; the way back after a bite and the search
    // for a roof both start from it.
    ViewTr().SetPosition(_topPos = pos);
    RecordPose();
    _bobberLocation = location;
    ItemGO->StartRoutine(WatchSupport(Shared()));
    if (location != BobberLocation::WaterEmpty) return;
    ItemGO->StartRoutine(PlayInitialAnimation(Shared()));
    Container.SoundsManager()->PlayBaitLandedSound(pos);
}

Engine::Routine Bobber::WatchSupport(Self self) {
    auto support = [&self] { return self->Container.World()->GetBlockData(self->_support); };
    const BlockData atFirst = support();
    while (!IsOtherSupport(atFirst, support())) co_yield Engine::NextFrame;
    // Stopping must come before SinkToGround, or it would end the new Sink as well. Dips left
    // running would pull the view against it.
    self->ItemGO->StopAllRoutines();
    self->SinkToGround();
}

// --- In water

Engine::Routine Bobber::MoveBobberRoutine(Self self, float time, float yDelta) {
    // Both ends are fixed when the move starts, so moves in a row add up. A time of zero moves
    // nothing.
    const Vector3 from = self->ViewTr().Position(), to = from + Vector3::Up * yDelta;
    for (float t = 0; t < time;) {
        co_yield Engine::NextFrame;
        t += Engine::Clock::Delta();
        self->ViewTr().SetPosition(Engine::Lerp(from, to, t / time));
    }
}

Engine::Routine Bobber::PlayInitialAnimation(Self self) {
    for (Dip dip : {SplashDown, SplashUp}) {
        Engine::Routine move = MoveBobberRoutine(self, dip.seconds, dip.rise);
        // Yielding a routine waits for its end, so the dips follow each other. Down 0.1 and up 0.1
        // end at the resting height.
        co_yield move;
    }
    self->StartFishing();
}

void Bobber::StartFishing() {
    ItemGO->StartRoutine(PlayIdleAnimation(Shared()));
    ItemGO->StartRoutine(WaitForFish(Shared()));
}

Engine::Routine Bobber::PlayIdleAnimation(Self self) {
    // Has no end of its own; it runs beside WaitForFish until StopAllRoutines.
    for (bool sinks = true;; sinks = !sinks) {
        const Dip dip = sinks ? IdleDown : IdleUp;
        Engine::Routine move = MoveBobberRoutine(self, dip.seconds, dip.rise);
        co_yield move;
    }
}

Engine::Routine Bobber::WaitForFish(Self self) {
    co_yield Engine::Seconds{self->DrawWaitingTime()};
    self->StartFishBiteAnimation();
}

float Bobber::DrawWaitingTime() const {
    // Lure III makes the longest wait 45 - 15 = 30. The lower limit keeps the range valid for high
    // levels, where the difference would fall below 5.
    const int longest = std::max(ShortestWait, LongestWait - (Lure ? WaitOffEachLureLevel * Lure->Level : 0));
    const auto wait = float(RandomManager::Next(ShortestWait, longest + 1));
    // Roof and rain both work on the drawn wait, not on each other: 20 seconds under a roof in
    // rain become 20 + 20 - 5 = 35.
    return wait + (IsHiddenFromSun(RoundToV3i(_topPos)) ? wait : 0) - (IsRaining ? ShareOfWaitOffInRain * wait : 0);
}

bool Bobber::IsHiddenFromSun(Vector3i cell) const {
    IWorld& world = *Container.World();
    if (!world.GetChunk(cell)) return false;
    // Starts above the cell itself, and a roof more than 20 cells up doesn't count.
    for (int height = 1; height <= RoofSearchHeight; height++)
        if (!BlockOf(world.GetBlockData(cell + Vector3i(0, height, 0))).IsTransparentForLight()) return true;
    return false;
}

void Bobber::StartFishBiteAnimation() {
    if (!IsInPlay() || _bobberLocation != BobberLocation::WaterEmpty) return;
    ItemGO->StopAllRoutines();
    // StopAllRoutines has ended the watch too. Without a new one the float would stay in the air
    // if its water went away during the bite.
    ItemGO->StartRoutine(WatchSupport(Shared()));
    ItemGO->StartRoutine(PlayFishBiteAnimation(Shared()));
}

Engine::Routine Bobber::PlayFishBiteAnimation(Self self) {
    self->Container.ParticleManager()->ShowFishingBubbles(self->ItemPosition());
    std::vector<Dip> nibbles;
    // The upper bounds are exclusive: two or three phases of one or two bites. Phases of two bites
    // and one bite take 0.1 + 0.1 + 0.1 + 0.8 and 0.1 + 0.8, 2 seconds in all.
    for (int phases = RandomManager::Next(2, 4); phases > 0; phases--) {
        for (int bites = RandomManager::Next(1, 3); bites > 0; bites--) {
            nibbles.push_back(Nibble);
            nibbles.push_back(bites == 1 ? AfterLastNibble : AfterNibble);
        }
    }
    Engine::Routine move;
    for (Dip dip : nibbles) {
        move = MoveBobberRoutine(self, dip.seconds, dip.rise);
        co_yield move;
    }
    // CanCatch holds from here until the struggle is over, about one second.
    self->_bobberLocation = BobberLocation::WaterLoot;
    for (Dip dip : Struggle) {
        move = MoveBobberRoutine(self, dip.seconds, dip.rise);
        co_yield move;
    }
    self->_bobberLocation = BobberLocation::WaterEmpty;
    // Measured from the view, because the bite may have cut an idle dip short and the struggle
    // ends lower than it began.
    move = MoveBobberRoutine(self, SecondsToSurface, self->_topPos.y - self->ViewTr().Position().y);
    co_yield move;
    self->StartFishing();
}

}  // namespace Vantor::Cubora
