/*
 * Runs an archer that avoids open sky by day. OnTick leaves a chase alone, lets the skeleton roam
 * where CheckPosition approves of its cell, and otherwise sends it off with WalkToShelter.
 * FindShelter fills _positions from the surface of nearby chunks and from the cells close by, then
 * picks the nearest one that passes the same check. ConfirmMove applies that check to single
 * steps, so roaming doesn't lead back into the sun.
 */
#include "entities/catalogue/monsters/Skeleton.h"

#include <algorithm>

#include "common/Vector3Extension.h"
#include "engine/graphics/Renderer.h"
#include "entities/Boxes.h"
#include "entities/ai/CreatureActions.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/catalogue/monsters/Missiles.h"
#include "environment/DayNightTimeManager.h"
#include "frame/RandomManager.h"
#include "frame/records/FixedConstants.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "items/projectiles/Arrow.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

namespace {

constexpr int TicksUntilStuck = 21;
constexpr size_t NearestChunksToCheck = 4;
constexpr Vector3i ShelterSearchBox{9, 3, 9};

}  // namespace

void Skeleton::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // Left over from an earlier life of the object, these would spoil the first walk to shelter.
    _lastPosition.reset();
    _samePositionCount = 0;
    Fighter::Init(chunk, entityData, loaded);
}

void Skeleton::InitView() {
    // Either part may be missing; LightPart then does nothing.
    _bowRenderer = FindPart("bow");
    _arrowRenderer = FindPart("arrow");
    Fighter::InitView();
}

void Skeleton::SetLight(const ModelLight& light) {
    if (!View()) return;
    LightPart(_bowRenderer, light);
    LightPart(_arrowRenderer, light);
}

bool Skeleton::WillAttack(const LivingCreature& who) const {
    return Fighter::WillAttack(who) || who.Id() == EntityId::IronGolem;
}

void Skeleton::Attack(LivingCreature& target) {
    // Skips Fighter::Attack on purpose, since that would also land a direct blow from afar.
    CreatureBrains::Attack(target);
    const auto arrow = ItemSet::GetItemClone(ItemId::Arrow, 0, 1);
    LobMissile(*this, std::make_shared<Arrow>(*Container, Position() + Vector3::Up, *arrow, 0), target,
               DamageType::Skeleton);
}

void Skeleton::PlanAction() {
    if (IsBoatPassenger()) return CreatureActions::PlayIdle(*this);
    CreatureAction::Get<RoamSkeletonCreatureAction>().Play(*this);
}

// --- Keeping out of the sun

bool Skeleton::CheckPosition(Vector3i pos) const {
    // At night any cell will do, even one it couldn't stand in, so the tests below matter by day
    // alone.
    if (Container->DayNightTime()->IsNight()) return true;
    const BlockDataPosition cell = Container->World()->GetBlockDataPosition(pos, false);
    if (!cell.Chunk || !Container->SpawnManager()->EntityCanStand(Id(), *cell.Chunk, cell.InChunkPos)) return false;
    // Anything short of full sky light means some cover overhead; flowing water serves as well.
    return cell.Chunk->GetLightData(cell.InChunkPos).SkyLight() < Constants::MaxSkyLight ||
           cell.BlockData().ItemId() == ItemId::Flowing_Water;
}

// Returns false to forbid a step. A roaming skeleton is also put to rest, so that it doesn't keep
// pushing against the same edge.
bool Skeleton::ConfirmMove(bool willMove, Vector3 newPos) {
    constexpr int EnoughMovesToRest = 5;
    if (!willMove || CheckPosition(RoundToV3i(newPos))) return true;
    if (auto* roam = Doing<RoamSkeletonCreatureAction>()) roam->StartIdle(EnoughMovesToRest);
    return false;
}

void Skeleton::OnTick(int64_t tick) {
    Fighter::OnTick(tick);
    if (!Rules::CreaturesHaveHabits(*Container->GameData())) return;
    if (!Doing<ChaseAndAttackCreatureAction>()) {
        if (CheckPosition(VoxelPosition())) {
            if (!Doing<RoamSkeletonCreatureAction>()) PlanAction();
        } else if (!Doing<DelegateCreatureAction>()) {
            // Returns past the reset below, so that _lastPosition is still known if the walk has
            // to start again on the next tick.
            return WalkToShelter();
        }
    }
    _lastPosition.reset();
}

void Skeleton::WalkToShelter() {
    // The search is costly, so a walk restarted from the same cell keeps its old target.
    if (_lastPosition != VoxelPosition()) _targetPos = FindShelter();
    _lastPosition = VoxelPosition();
    CreatureActions::PlayDelegateAction(
        *this,
        [this] {
            // The stuck check stands first so that its counter runs on each call; the distance is
            // squared, so 1 means within one cell.
            const bool isOver = UpdateStuckState() || SquareDistanceTo(Position(), Utils::ToV3(_targetPos)) <= 1;
            return isOver ? CreatureAction::TickResult::Break : CreatureAction::TickResult::Yield;
        },
        [this] { Body().MoveOnTarget(_targetPos, {}); });
}

// Counts calls made in the same cell and returns true on the 21st in a row, then starts over. Any
// change of cell sets the count back to 0.
bool Skeleton::UpdateStuckState() {
    const bool hasMoved = std::exchange(_prevPosition, VoxelPosition()) != VoxelPosition();
    if (!hasMoved && ++_samePositionCount < TicksUntilStuck) return false;
    _samePositionCount = 0;
    return !hasMoved;
}

// The nearest safe place; without one, any place.
Vector3i Skeleton::FindShelter() {
    const Vector3i own = VoxelPosition();
    // A buffer kept between searches. The pointer to the nearest place leads into it, so it must
    // not grow once the choosing has begun.
    _positions.clear();
    CollectSurface(own);
    CollectSurroundings(own);
    if (_positions.empty()) return own;

    const SearchDistanceData* nearest = nullptr;
    // The comparison comes first, which spares the world lookups of CheckPosition for places that
    // are no nearer.
    for (const SearchDistanceData& place : _positions)
        if ((!nearest || place < *nearest) && CheckPosition(place.WorldPos)) nearest = &place;
    return nearest ? nearest->WorldPos : _positions[RandomManager::Next(int(_positions.size()))].WorldPos;
}

void Skeleton::CollectSurface(Vector3i own) {
    constexpr int Side = Cubora::Chunk::SIZE_X;
    std::vector<const Cubora::Chunk*> chunks;
    for (const int x : {-Side, 0, Side})
        for (const int z : {-Side, 0, Side})
            if (const auto* chunk = Container->World()->GetChunk(own + Vector3i(x, 0, z)); IsStable(chunk))
                chunks.push_back(chunk);
    // Sorted by the distance from the middle of the chunk to the skeleton; the skeleton's own
    // height is used for the middle, so that the level axes decide.
    std::ranges::stable_sort(chunks, {}, [own](const Cubora::Chunk* chunk) {
        return Vector3i::SqrDistance(Vector3i(Side / 2, own.y, Side / 2) + chunk->WorldPos().Pos, own);
    });
    // Fewer may be left if neighbours aren't stable; resizing to the smaller count never adds null
    // entries.
    chunks.resize(std::min(chunks.size(), NearestChunksToCheck));

    for (const Cubora::Chunk* chunk : chunks) {
        for (int column = 0; column < Cubora::Chunk::COLUMNS_COUNT; column++) {
            // Unfolds the column index: with a side of 16, column 35 would be x 2 and z 3.
            const int x = column / Side, z = column % Side;
            const Vector3i top = Vector3i(x, chunk->GetHeight(x, z), z) + chunk->WorldPos().Pos;
            const int distance = int(Vector3i::SqrDistance(top, own));
            // Both sides of this test are squared distances.
            if (distance <= MaxDistanceToSearchForShelter) _positions.push_back({top, distance});
        }
    }
}

// Adds standing room under roofs and in caves, which the surface heights can't show.
void Skeleton::CollectSurroundings(Vector3i own) {
    // Built once and shared by all skeletons, as the offsets don't depend on where one stands.
    static const std::vector<Vector3i> offsets = Helper::GetBox(Vector3i::Zero, ShelterSearchBox);
    for (const Vector3i offset : offsets) {
        // The offset's squared length equals the distance CollectSurface works out for the same
        // cell, so duplicates compare equal.
        const SearchDistanceData place{own + offset, int(Vector3i::SqrDistance(offset, Vector3i::Zero))};
        const VoxelPtr cell(*Container, place.WorldPos);
        // Needs a solid floor and room for the body. The search for duplicates comes last because
        // it walks the whole list.
        if (IsStable(cell.Chunk()) && cell.GetDown().IsCollider() &&
            Container->SpawnManager()->EntityCanFit(Id(), place.WorldPos) && !std::ranges::count(_positions, place))
            _positions.push_back(place);
    }
}

}  // namespace Vantor::Cubora
