/*
 * Picks a target by the type of strike, raises it to the surface of any liquid above it, and sends
 * a bolt down on it from a fixed height. Damage, fire and the change of a trader into a witch wait
 * until the bolt arrives some frames later, so they read the world as it is then. Choosing the
 * chunks ahead of the player also stores the axis of the look, which the search for the highest
 * column reads afterwards, so the order of the two matters.
 */
#include "environment/weather/LightningController.h"

#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "environment/weather/Lightning.h"
#include "environment/weather/Weather.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int BoltStartHeight = 127;
// Blocks: a bolt that the player calls doesn't strike less far ahead than the one, and further aside than the other.
constexpr int MaxBoltView = 10, MinBoltView = 6;
constexpr float LightningDamage = 5;
// Squared blocks
constexpr int HurtReach = 1, BewitchReach = 16;

// Of a look's part along one axis, in tenths: whether it leans that way, or follows it.
constexpr int LeaningTenths = 4, FollowingTenths = 8;

// With a least of 8, -9 gives -1 and 7 gives 0.
int SignBeyond(int tenths, int least) {
    return std::abs(tenths) < least ? 0 : tenths < 0 ? -1 : 1;
}

}  // namespace

bool LightningController::ShowLightning(LightningType type, Vector3i position, int layer) {
    Target target = FindTarget(type, position, layer);
    // The zero position counts as no target, also when a caller passes it for LinkToBlock.
    if (!target || target == Vector3i::Zero) return false;
    while (Is::Liquid(_container.World()->GetBlock(*target + Vector3i::Up).ItemId())) target->y++;

    const Vector3i start(target->x, BoltStartHeight, target->z);
    // The callback holds the container and the target but not this controller, since it runs
    // frames later. A bolt that is dropped for want of an idle one still counts as a success here.
    Weather::OfWorldObjects().Lightning->ShowLightning(
        Utils::ToV3(*target), Utils::ToV3(start), [&container = _container, target] { SetFire(container, *target); });
    return true;
}

void LightningController::Dispose() {
    Weather::OfWorldObjects().Lightning->Clear();
}

// --- The target

LightningController::Target LightningController::FindTarget(LightningType type, Vector3i position, int layer) {
    switch (type) {
        case LightningType::Random: return GetTheTarget(_container.World()->GetAllChunks(), type);
        case LightningType::LinkToPlayer: return GetTheTarget(GetVisibleChunksForPlayer(), type);
        case LightningType::LinkToChunk:
            return GetTheTarget(ChunksBetween(position, {-layer, -layer}, {layer, layer}), type);
        case LightningType::LinkToBlock: return position;
        case LightningType::HitEntity: return GetEntityToHit();
        default: return std::nullopt;
    }
}

LightningController::Target LightningController::GetTheTarget(const std::vector<Chunk*>& chunks,
                                                              LightningType type) const {
    Target best;
    for (const Chunk* chunk : chunks) {
        for (int x = 0; x < Chunk::SIZE_X; x++) {
            for (int z = 0; z < Chunk::SIZE_Z; z++) {
                const Vector3i top = Vector3i(x, chunk->GetHeight(x, z), z) + chunk->WorldPos().Pos;
                // A height of 0 or less never counts, and among equals the first found stays.
                if (top.y <= (best ? best->y : 0)) continue;
                if (type != LightningType::LinkToPlayer || !IsBesidePlayer(top)) best = top;
            }
        }
    }
    return best;
}

// Looking along x, a column 4 ahead and 8 aside is left out, while 10 ahead or 6 aside passes. The
// distances have no sign, so the rule holds behind the player too.
bool LightningController::IsBesidePlayer(Vector3i column) const {
    const Vector3i way = column - _container.LocalPlayer()->CurrentPosWorld();
    const int dx = std::abs(way.x), dz = std::abs(way.z);
    return (_playerDir.x != 0 && dx < MaxBoltView && dz > MinBoltView) ||
           (_playerDir.z != 0 && dz < MaxBoltView && dx > MinBoltView);
}

std::vector<Chunk*> LightningController::GetVisibleChunksForPlayer() {
    const IPlayerController& player = *_container.LocalPlayer();
    const Chunk* own = _container.World()->GetChunk(player.CurrentPosWorld());
    if (!own) return {};
    const Vector3i origin = Vector3i::Zero + own->WorldPos().Pos;
    const Vector3i tenths = RoundToV3i(player.TrForward() * 10);

    // Rounded to tenths, at most one part of a unit vector can reach 8, so the look follows one
    // axis or none.
    const int aheadZ = SignBeyond(tenths.z, FollowingTenths);
    const Vector2i ahead(aheadZ ? 0 : SignBeyond(tenths.x, FollowingTenths), aheadZ);
    // Diagonal and steep looks follow neither axis and get a single chunk: (0.7, 0.7) gives the
    // diagonal neighbour, (0.3, 0.3) the player's own. _playerDir keeps its former value here.
    if (ahead == Vector2i::Zero) {
        const Vector3i step = RoundToV3i(player.TrForward());
        return ChunksBetween(origin, {step.x, step.z}, {step.x, step.z});
    }
    _playerDir = ahead;
    // A look of (0.9, 0.4) gives near (1, 1) and far (2, 1): two chunks in a row, the first one
    // ahead and one aside.
    const Vector2i near(SignBeyond(tenths.x, LeaningTenths), SignBeyond(tenths.z, LeaningTenths));
    const Vector2i far = near + ahead;
    // ChunksBetween needs the lower bound first. Looking towards -z, near is (0, -1) and far (0,
    // -2), so they swap.
    return ahead.x + ahead.z > 0 ? ChunksBetween(origin, near, far) : ChunksBetween(origin, far, near);
}

// Both bounds are included: -1 to 1 on each axis visits 9 chunks. Bounds that run backwards yield
// none.
std::vector<Chunk*> LightningController::ChunksBetween(Vector3i origin, Vector2i first, Vector2i last) const {
    std::vector<Chunk*> chunks;
    for (int x = first.x; x <= last.x; x++) {
        for (int z = first.z; z <= last.z; z++) {
            const Vector2i corner(origin.x + x * Chunk::SIZE_X, origin.z + z * Chunk::SIZE_Z);
            if (Chunk* chunk = _container.World()->GetChunk(corner)) chunks.push_back(chunk);
        }
    }
    return chunks;
}

// Takes the first entity of the player's chunk, of whatever kind; no chunk or no entity means no
// strike.
LightningController::Target LightningController::GetEntityToHit() const {
    Chunk* chunk = _container.World()->GetChunk(_container.LocalPlayer()->CurrentPosWorld());
    if (!chunk) return std::nullopt;
    const std::vector<Entity*> entities = SpawnManagerBase::GetChunkEntities(chunk);
    return entities.empty() ? Target() : entities.front()->VoxelPosition();
}

// --- The strike

void LightningController::SetFire(IServiceLocator& container, Vector3i position) {
    const BlockDataPosition struck = container.World()->GetBlockDataPosition(position, false);
    const BlockDataPosition above = struck.Chunk ? struck.Up() : BlockDataPosition{};
    const BlockData block = struck.BlockData(), upper = above.BlockData();
    // A blueprint at or above the struck block calls off the whole strike, damage included.
    if (block.IsBlueprint() || upper.IsBlueprint()) return;

    const bool isTnt = block.ItemId() == ItemId::TNT;
    if (isTnt) Block::IgniteTNT(position, container, nullptr);
    // Each result goes into a variable of its own, so a hit on one doesn't spare the others. Only
    // a strike that hit nothing may set a fire.
    const bool hitPlayer = StrikePlayer(container, position);
    const bool hitCreature = struck.Chunk && StrikeCreatures(container, struck);
    if (isTnt || hitPlayer || hitCreature) return;

    // A bolt that was raised to the surface of a liquid ends here, as does one with anything but
    // air above its block.
    if (!above.Chunk || Is::Liquid(block.ItemId()) || upper.ItemId() != ItemId::Air) return;
    above.SetBlock(BlockData(ItemId::Fire, 0), {.Render = true});
    container.WeatherController()->AddFireToProcess(above);
}

bool LightningController::StrikePlayer(IServiceLocator& container, Vector3i position) {
    const IPlayerController& player = *container.LocalPlayer();
    // Only the very cell of the struck block counts; a player next to it isn't hit.
    if (player.CurrentPosWorld() != position) return false;
    player.PlayerMob().ProduceImpact(LightningDamage, Engine::Vector3::Up, nullptr, DamageType::Lightning, nullptr);
    return true;
}

bool LightningController::StrikeCreatures(IServiceLocator& container, const BlockDataPosition& struck) {
    bool hit = false;
    // Only the struck chunk is searched, so a creature across its border isn't reached, however
    // near.
    for (Entity* entity : SpawnManagerBase::GetChunkEntities(struck.Chunk)) {
        auto* creature = dynamic_cast<LivingCreature*>(entity);
        if (!creature) continue;
        // Squared, so HurtReach takes the struck cell and the six that share a face with it, while
        // a diagonal neighbour at 2 escapes. BewitchReach is four blocks in a straight line.
        const int distance = (creature->VoxelPosition() - struck.WorldPos).sqrMagnitude();
        // A peaceful world takes no witch, and so it keeps its villager.
        if (distance <= BewitchReach && SpawnManagerExtentions::IsTrader(creature->Id()) &&
            container.SpawnManager()->SpawnEntity(struck.Chunk, {.Id = EntityId::Witch, .Pos = struck.WorldPos})) {
            // The trader goes only once its witch exists. If none spawned, a trader within
            // HurtReach is hurt like the rest.
            container.SpawnManager()->DisposeEntity(struck.Chunk, creature);
            hit = true;
        } else if (distance <= HurtReach) {
            creature->ProduceImpact(LightningDamage, Engine::Vector3::Up, nullptr, DamageType::Lightning, nullptr);
            hit = true;
        }
    }
    return hit;
}

}  // namespace Vantor::Cubora
