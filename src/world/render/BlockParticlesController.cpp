/*
 * Shows pieces of a block when it is dug, hit or placed. Each kind goes through Prepare, which
 * takes an effect from Find, moves it to the block and gives it a small mesh coloured by the light
 * there. Digging is put off to the main thread and hitting plays at once. Placing only notes the
 * block; OnBlockChanged plays the effect once the world reports it. That note is shared between
 * threads and guarded by the lock.
 */
#include "world/render/BlockParticlesController.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockSet.h"
#include "world/render/MeshBuilder.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlockParticlesContainer);
REGISTER_COMPONENT(BlockParticlesController);

namespace {

// Dereferences without a check, so the deferred calls ask whether there is a world before they get
// here.
IWorld& World() {
    return *IServiceLocator::Current().World();
}

bool IsLiquid(ItemId id) {
    return id == ItemId::Flowing_Water || id == ItemId::Flowing_Lava;
}

bool IsGlass(const BlockData& cell) {
    const ItemId id = cell.InnerItemId();
    return id == ItemId::Glass || id == ItemId::Glass_Pane || id == ItemId::SlopeGlass;
}

LightController::RR LightOf(Vector3i worldPos) {
    const VoxelPtr cell(IServiceLocator::Current(), worldPos);
    // A place without a cell counts as fully lit rather than dark.
    if (!cell.HasValue()) return LightController::RR::One;
    return LightController::GetLightIntensity(cell.GetLightData(), Direction::None, cell.LocalPos(), cell.Chunk(), {},
                                              {}, IServiceLocator::Current());
}

// A block's surface is lit by the open cells around it: by all of them together, or by the first that is open.
LightController::RR SampleLight(Vector3i worldPos, bool onlyFirst) {
    int block = 0, sky = 0, count = 0;
    for (Vector3i step : Vector3i::Directions6) {
        const BlockData cell = World().GetBlockData(worldPos + step);
        // Liquids count as open even where they aren't transparent for light.
        if (!BlockOf(cell).IsTransparentForLight() && !IsLiquid(cell.ItemId())) continue;
        const LightController::RR light = LightOf(worldPos + step);
        block += light.Block;
        sky += light.Sky;
        count++;
        if (onlyFirst) break;
    }
    // A block closed in on all sides falls back to the light of its own cell, which also avoids
    // dividing by zero.
    if (!count) return LightOf(worldPos);
    // An average for each channel: two open cells with sky light 200 and 100 give 150.
    return {uint8_t(block / count), uint8_t(sky / count)};
}

// Builds the block alone as a 1 by 1 by 1 volume and writes the light into its vertex colours.
// Returns null when the builder has no mesh for it.
Engine::Ref<Engine::Mesh> BlockMesh(const BlockData& blockData, LightController::RR light) {
    MeshData* data = MeshBuilder::CreateMesh({blockData}, Vector3i(1, 1, 1));
    if (!data) return nullptr;
    for (int i = 0; i < data->VertexCount(); i++) {
        Engine::Color32& colour = data->Colors.GetArray()[i];
        // Read before blue is overwritten. Green then carries the block light and blue the sky
        // light, both scaled by the shade: a shade of 200 with light 128 gives 100.
        const int shade = colour.b;
        colour.g = uint8_t(shade * light.Block / 255);
        colour.b = uint8_t(shade * light.Sky / 255);
    }
    auto mesh = data->ToMesh();
    // Only after ToMesh, which still needs the data.
    data->Dispose();
    return mesh;
}

// Blueprints, liquids, glass and irregular blocks get no effect. The others need something that
// collides below them, unless they can levitate.
bool IsPutAnimationRequired(Vector3i worldPos, const BlockData& blockData) {
    const Block& block = InnerBlockOf(blockData);
    if (blockData.IsBlueprint() || block.BlockType() != BlockType::Regular) return false;
    if (IsLiquid(blockData.InnerItemId()) || IsGlass(blockData)) return false;
    return block.CanLevitate() || BlockOf(World().GetBlockData(worldPos + Vector3i::Down)).IsCollider();
}

}  // namespace

void BlockParticlesContainer::Fields(Engine::FieldList& fields) {
    // Main isn't optional, because Find and the play methods use it without a check.
    fields("Type", Type)("Main", Main)
        .Optional("DigWithCollision", DigWithCollision)
        .Optional("DigCubeDecreaser", DigCubeDecreaser)
        .Optional("CollisionPlane", CollisionPlane);
}

void BlockParticlesContainer::Show(const Engine::Ref<Engine::Mesh>& mesh,
                                   const Engine::Ref<Engine::Material>& material) {
    for (const auto& renderer : GetObject().GetComponentsInChildren<Engine::ParticleRenderer>(true)) {
        renderer->SetMesh(mesh);
        renderer->SetMaterial(material);
    }
}

void BlockParticlesController::Fields(Engine::FieldList& fields) {
    fields("digCubeDecreaserDelay", _digCubeDecreaserDelay)("blockDigTemplate", _blockDigTemplate)(
        "blockHitTemplate", _blockHitTemplate)("blockPutTemplate", _blockPutTemplate);
}

void BlockParticlesController::OnStart() {
    IServiceLocator* locator = IServiceLocator::Instance();
    if (!locator) return;
    locator->EjectedGame().Subscribe(this, &BlockParticlesController::OnEjectedGame);
    locator->InjectedGame().Subscribe(this, &BlockParticlesController::OnInjectedGame);
}

void BlockParticlesController::OnInjectedGame() {
    // Unsubscribes itself first, so that a later injection doesn't subscribe to BlockChanged
    // twice.
    IServiceLocator::Current().InjectedGame().Unsubscribe(this, &BlockParticlesController::OnInjectedGame);
    World().BlockChanged.Subscribe(this, &BlockParticlesController::OnBlockChanged);
}

void BlockParticlesController::OnEjectedGame() {
    DropSubscriptions();
}

// --- What is shown

// A hit goes on in the effect that runs; others take one that is over.
BlockParticlesContainer& BlockParticlesController::Find(BlockParticleType type) {
    BlockParticlesContainer* found = nullptr;
    for (const auto& effect : _allBlockParticles) {
        if (effect->Type != type) continue;
        const bool isAlive = effect->Main->IsAlive();
        // A running hit matches, and so does a finished dig or put. A finished hit is only
        // remembered, in case a running one comes later in the list.
        if (isAlive == (type == BlockParticleType::Hit)) return *effect;
        if (type == BlockParticleType::Hit && !found) found = effect.Get();
    }
    if (found) return *found;
    const auto& source = type == BlockParticleType::Dig   ? _blockDigTemplate
                         : type == BlockParticleType::Hit ? _blockHitTemplate
                                                          : _blockPutTemplate;
    if (!source) throw std::logic_error("No Template for " + ToString(type));
    // The template's own Type must equal the kind asked for, or the new effect wouldn't be found
    // again.
    _allBlockParticles.push_back(
        Engine::Instantiate(*source, &GetTransform())->GetComponent<BlockParticlesContainer>());
    // The reference outlives growth of the list, since that holds references to components and not
    // the components.
    return *_allBlockParticles.back();
}

// Leaves the effect ready but not started, so callers can still set delays and the collision
// plane.
BlockParticlesContainer& BlockParticlesController::Prepare(BlockParticleType type, Vector3i worldPos,
                                                           const BlockData& blockData, LightController::RR light) {
    BlockParticlesContainer& effect = Find(type);
    effect.WorldPos = worldPos;
    effect.GetTransform().SetPosition(Utils::ToV3(worldPos));
    // Glass needs the transparent material; all else uses the one for solid blocks.
    const int layer = int(IsGlass(blockData) ? SubmeshID::BlocksTranspert : SubmeshID::Blocks);
    effect.Show(BlockMesh(blockData, light), IServiceLocator::Current().WorldObjects()->ChunkletMaterial(layer, false));
    return effect;
}

void BlockParticlesController::PlaceCollisionPlane(BlockParticlesContainer& effect) const {
    constexpr float OutOfReach = 2;
    if (!effect.CollisionPlane) return;
    const Vector3i below = effect.WorldPos + Vector3i::Down;
    const BlockData ground = World().GetBlockData(below);
    Engine::Vector3 place = Utils::ToV3(below) - Engine::Vector3{0, 0.5f, 0};
    // Half a block below the centre is the cell's bottom, and the ground's height goes on top.
    // With the cell below at y 10, a ground of height 1 puts the plane at 10.5. Without ground it
    // lies at 7.5, where pieces fall past the block.
    place.y += BlockOf(ground).IsCollider() ? ground.Height() : -OutOfReach;
    effect.CollisionPlane->SetPosition(place);
}

void BlockParticlesController::PlayDig(Vector3i worldPos, const BlockData& blockData, bool withSizeReducerAnim) {
    // The call may run after the controller or the world is gone, so both are checked then. The
    // block is captured as a copy, because the world may no longer hold it.
    Engine::RunOnMain([self = Engine::Ref(this), worldPos, blockData, withSizeReducerAnim] {
        if (self && IServiceLocator::Current().World()) self->Dig(worldPos, blockData, withSizeReducerAnim);
    });
}

void BlockParticlesController::Dig(Vector3i worldPos, const BlockData& blockData, bool withSizeReducerAnim) {
    BlockParticlesContainer& effect =
        Prepare(BlockParticleType::Dig, worldPos, blockData, SampleLight(worldPos, false));
    PlaceCollisionPlane(effect);
    // Only regular blocks shrink, even if the caller asks for it.
    const bool isShrinking = withSizeReducerAnim && InnerBlockOf(blockData).BlockType() == BlockType::Regular;
    // The copy shrinks first, then the pieces fly.
    effect.Main->startDelay = isShrinking ? _digCubeDecreaserDelay : 0;
    if (effect.DigWithCollision) effect.DigWithCollision->startDelay = effect.Main->startDelay;
    // When nothing shrinks, the two systems with pieces are started one by one instead, and
    // DigCubeDecreaser isn't started here.
    if (isShrinking) return effect.Main->Play();
    effect.Main->Play(false);
    if (effect.DigWithCollision) effect.DigWithCollision->Play(false);
}

void BlockParticlesController::PlayHit(Vector3i worldPos, const BlockData& blockData) {
    // The first open neighbour is enough for the light here, which saves lookups as hits repeat.
    Prepare(BlockParticleType::Hit, worldPos, blockData, SampleLight(worldPos, true)).Main->Play();
}

void BlockParticlesController::StopHit(Vector3i worldPos) {
    // The position has to match, so a late stop for one block doesn't end the hits on another.
    for (const auto& effect : _allBlockParticles)
        if (effect->Type == BlockParticleType::Hit && effect->WorldPos == worldPos && effect->Main->IsAlive())
            return effect->Main->Stop();
}

void BlockParticlesController::PlayPut(Vector3i worldPos, const BlockData& blockData) {
    // Checked before waiting, so a block that gets no effect doesn't replace the one awaited.
    if (!IsPutAnimationRequired(worldPos, blockData)) return;
    std::lock_guard lock(_lock);
    // There is room for one block only: a second call before the first block arrives takes its
    // place.
    _isWaiting = true;
    _awaitedPos = worldPos;
    _awaitedId = blockData.InnerItemId();
}

void BlockParticlesController::OnBlockChanged(Chunk*, const std::vector<Vector3i>& positions,
                                              const std::vector<BlockData>&, const std::vector<BlockData>& newData) {
    std::lock_guard lock(_lock);
    if (!_isWaiting) return;
    for (size_t i = 0; i < positions.size(); i++) {
        // Position and item must both match, so another change in the same cell leaves the wait in
        // force. The index is shared by positions and newData.
        if (positions[i] != _awaitedPos || newData[i].InnerItemId() != _awaitedId) continue;
        // Cleared before scheduling, so that further changes of the same block don't play the
        // effect again.
        _isWaiting = false;
        return ScheduleToMainThread([self = Engine::Ref(this), worldPos = positions[i], blockData = newData[i]] {
            // Runs later and without the lock, on captured copies. The conditions are asked again
            // because the ground below may have changed in between.
            if (!self || !IServiceLocator::Current().World() || !IsPutAnimationRequired(worldPos, blockData)) return;
            self->Prepare(BlockParticleType::Put, worldPos, blockData, SampleLight(worldPos, false)).Main->Play();
        });
    }
}

}  // namespace Vantor::Cubora
