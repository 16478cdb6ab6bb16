/*
 * Carries an explosion through two stages. The first casts the rays, turns the TNT in reach into
 * primed entities and waits for these to appear, for a limited number of frames. The second deals
 * the damage, removes the blocks, may set fires and reports the changes. The pending blast is kept
 * in _blast between the stages, and its presence marks the controller as taken. Carving a dome is
 * a single step that shares the removal of blocks but leaves the reporting to its caller.
 */
#include "world/processes/explosions/ExplosionController.h"

#include "common/Utils.h"
#include "entities/Entity.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Task.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/IBuildManager.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/TileContents.h"
#include "world/blocks/Is.h"
#include "world/processes/ExplosionManager.h"
#include "world/processes/explosions/BlastDamage.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int MostFramesToWaitForTNT = 30;
constexpr float DomePower = 5;
constexpr CellWrite BlastWrite{.Render = true, .Deferred = true};

// Writes the cell and records the change; the record is what Announce or the caller of a dome
// works from.
void Replace(const BlockDataPosition& place, const BlockData& old, const BlockData& block, EvolvedBlocks& changes) {
    place.SetBlock(block, BlastWrite);
    IWorld::AddUpdatedBlock(changes, place.Chunk, place.WorldPos, old, block);
}

}  // namespace

void ExplosionController::Explosion(Engine::Vector3 position, float power, ExplosionOptions options) {
    // A caller may have kept this one since its last explosion.
    if (_blast) return _container.ExplosionManager()->ActivateController().Explosion(position, power, options);
    IWorld& world = *_container.World();
    // Without a chunk at the centre or with no power, the controller stays free and nothing
    // happens.
    IsBusy = world.GetChunk(Utils::ToV3i(position)) && power > 0;
    if (!IsBusy) return;

    _container.SoundsManager()->PlayExplosionSound(position);
    _container.ParticleManager()->ShowTNT(position);
    BlastReach reach = BlastRays::Cast(world, position, power, BlastRays::Shape::Sphere);
    const bool isByLocalPlayer = dynamic_cast<IClientPlayerController*>(options.Causer);
    _blast = {position, power, options.IsFlammable, isByLocalPlayer, options.Source, std::move(reach.Blocks)};
    // Subscribed before any TNT is primed, so that an entity which appears at once is noticed too.
    _container.SpawnManager()->Inited.Add(this, &ExplosionController::OnEntityInited);
    LightTNT(reach.TNT);
    // The routine gets a weak pointer and doesn't keep the controller alive. The controller must
    // be owned by a shared_ptr, or that pointer is empty and the second stage never comes.
    Task continuation(CheckPrimedTNTs(weak_from_this()));
}

void ExplosionController::LightTNT(const std::vector<Vector3i>& cells) {
    EvolvedBlocks changes;
    for (Vector3i cell : cells) {
        const BlockDataPosition place = _container.World()->GetBlockDataPosition(cell, false);
        if (place.BlockData().ItemId() != ItemId::TNT) continue;
        // The upper bound is exclusive, so 1 is added to let the longest fuse occur.
        const int fuse = Engine::Random::Range(ExplosionManager::TNTFuseMin, ExplosionManager::TNTFuseMax + 1);
        const EntityData primed{
            .Id = EntityId::PrimedTNT, .Pos = cell, .AdditionalData = {fuse}, .Guid = Guid::NewGuid()};
        Replace(place, BlockDatas::TNTBlock, BlockDatas::AirBlock, changes);
        // Must come before PrimeTNT: if the entity appeared during that call, its Guid would be
        // added too late and be waited for in vain.
        _awaitedTNT.insert(primed.Guid);
        ExplosionManager::PrimeTNT(place, primed, _container);
    }
    Announce(changes);
}

// Hears of TNT from other sources as well; erasing a Guid that isn't awaited does nothing.
void ExplosionController::OnEntityInited(Entity& entity) {
    if (entity.Id() == EntityId::PrimedTNT) _awaitedTNT.erase(entity.Guid());
}

// Static, with the pointer by value, so the routine's own frame holds all it needs when the
// controller goes away between frames.
Engine::Routine ExplosionController::CheckPrimedTNTs(std::weak_ptr<ExplosionController> controller) {
    auto isWaiting = [&] { return !controller.expired() && !controller.lock()->_awaitedTNT.empty(); };
    // Ends early once no TNT is awaited. After 30 frames the blast goes on without the rest.
    for (int frame = 0; frame < MostFramesToWaitForTNT && isWaiting(); frame++) co_yield Engine::NextFrame;
    if (const auto self = controller.lock()) self->ContinueExplosion();
}

void ExplosionController::ContinueExplosion() {
    // Needs a pending blast. It is moved to a local and the controller freed first, so an
    // explosion set off by the damage or the changes below can't overwrite the data in use.
    const Blast blast = *std::exchange(_blast, std::nullopt);
    _container.SpawnManager()->Inited.Remove(this, &ExplosionController::OnEntityInited);
    // Guids may be left over when the wait ran out, and they would delay the next explosion.
    _awaitedTNT.clear();
    IsBusy = false;

    Entity* attacker = blast.IsByLocalPlayer ? &_container.LocalPlayer()->PlayerMob() : blast.Source.Get();
    // Comes before the crater, because the blocks still standing are what shields a body.
    DealBlastDamage(_container, blast.Position, blast.Power, attacker);

    // The crater takes three passes. The first detaches blocks while their neighbours still stand,
    // the second clears the cells, and the third sets fires. Fire in the second pass could land on
    // a block that is about to vanish.
    std::vector<std::pair<BlockDataPosition, BlockData>> crater;
    EvolvedBlocks changes;
    for (Vector3i cell : blast.Blocks) {
        const BlockDataPosition place = _container.World()->GetBlockDataPosition(cell, false);
        const BlockData block = place.BlockData();
        if (block.ItemId() == ItemId::Air) continue;  // another blast was quicker
        MayDrop(cell, block, blast.Power);
        Detach(place, block, changes);
        crater.emplace_back(place, block);
    }
    for (const auto& [place, block] : crater) Replace(place, block, BlockDatas::AirBlock, changes);
    // About half of the cells over a floor that is solid on top catch fire.
    for (const auto& [place, block] : crater)
        if (blast.IsFlammable && BlockOf(place.Down().BlockData()).IsSolid(Direction::Up) && RandomManager::Next(2))
            Replace(place, block, BlockDatas::FireBlock, changes);
    Announce(changes);
}

void ExplosionController::ExcavateSemisphere(Engine::Vector3 position, EvolvedBlocks& updated) {
    IWorld& world = *_container.World();
    // A dome is finished on return, so only a waiting explosion keeps the controller busy.
    IsBusy = _blast.has_value();
    const BlastReach reach = BlastRays::Cast(world, position, DomePower, BlastRays::Shape::Dome);
    for (Vector3i cell : reach.Blocks) {
        const BlockDataPosition place = world.GetBlockDataPosition(cell, false);
        const BlockData block = place.BlockData();
        if (!place.Chunk) continue;
        // Detach comes first, while the block is still in its cell.
        Detach(place, block, updated);
        Replace(place, block, BlockDatas::AirBlock, updated);
    }
}

void ExplosionController::Detach(const BlockDataPosition& place, const BlockData& block, EvolvedBlocks& updated) const {
    IBuildManager& builder = *_container.GeneralBuildManager();
    const ItemId id = block.ItemId();
    ITileEntityManager& tiles = *_container.TileEntityManager();
    // The contents are spilled before the tile entity is unregistered, since afterwards they
    // couldn't be looked up by place.
    TileContents::Spill(tiles.GetTileEntity(place), place.WorldPos, _container);
    tiles.UnregisterTileEntity(block, place.WorldPos);
    if (id == ItemId::Painting) builder.RemovePainting(place, block);
    if (Is::FenceWall(id)) builder.RemoveFence(place.WorldPos);
    if (id == ItemId::Piston_Head || id == ItemId::Piston_Extension)
        builder.ProcessDestroy(place, block, nullptr, updated, {});
}

void ExplosionController::MayDrop(Vector3i cell, const BlockData& block, float power) const {
    using enum ItemId;
    // The chance is 1 / power, about one block in four at power 4, so larger blasts leave a
    // smaller share. Snow and leaves drop nothing.
    if (Engine::Random::Value() > 1 / power || Is::OneOf(block.ItemId(), Snow, Snow_Block, Leaves)) return;
    // Copied now, because the cell may already be air when the drop is made.
    const BrokenBlock broken{
        .ItemId = block.ItemId(), .DecorId = block.DecorId(), .AdditionalData = block.AdditionalData()};
    // The drop manager is looked up when the task runs and may be gone by then.
    ScheduleToMainThread([&container = _container, cell, broken] {
        if (container.DropManager()) container.DropManager()->DropItem(cell, broken);
    });
}

// And lets fall what stood on the cells.
void ExplosionController::Announce(const EvolvedBlocks& changes) const {
    // Runs after the writes of a batch, so the check for falling blocks sees the finished hole.
    for (Chunk* chunk : changes.Chunks) {
        const UpdatedBlocks* blocks = changes.BlocksOf(*chunk);
        if (!blocks) continue;
        _container.World()->RiseOnBlockChanged(chunk, blocks->WorldPositions, blocks->OldBlocks, blocks->NewBlocks,
                                               {.Considered = false});
        for (Vector3i cell : blocks->WorldPositions)
            _container.GeneralBuildManager()->CheckFallingBlock(cell + Vector3i::Up, true);
    }
}

}  // namespace Vantor::Cubora
