#pragma once
#include <mutex>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/particles/ParticleRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"
#include "shared/util/NamedEnum.h"
#include "world/storage/LightController.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;

NAMED_ENUM(BlockParticleType, int32_t, Dig = 0, Hit = 1, Put = 2)

// Stands on an effect that throws pieces of a block. All renderers below its object show the block.
class BlockParticlesContainer : public Engine::Component {
public:
    // The main system; one whose pieces fall to the ground; one that shrinks a copy of the block. Only a dig has all.
    Engine::Ref<Engine::ParticleSystem> Main, DigWithCollision, DigCubeDecreaser;
    Engine::Ref<Engine::Transform> CollisionPlane;
    BlockParticleType Type = BlockParticleType::Dig;
    Vector3i WorldPos;

    void Fields(Engine::FieldList& fields) override;
    void Show(const Engine::Ref<Engine::Mesh>& mesh, const Engine::Ref<Engine::Material>& material);
};

// Throws small copies of a block when it is dug out, hit or placed. Main thread, but for PlayPut.
class BlockParticlesController : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;

    // In the next frame, when the light has followed the change.
    void PlayDig(Vector3i worldPos, const BlockData& blockData, bool withSizeReducerAnim);
    void PlayHit(Vector3i worldPos, const BlockData& blockData);
    void StopHit(Vector3i worldPos);
    // As soon as the block stands in the world.
    void PlayPut(Vector3i worldPos, const BlockData& blockData);

private:
    void OnInjectedGame();
    void OnEjectedGame();
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions, const std::vector<BlockData>& oldData,
                        const std::vector<BlockData>& newData);
    void Dig(Vector3i worldPos, const BlockData& blockData, bool withSizeReducerAnim);
    BlockParticlesContainer& Prepare(BlockParticleType type, Vector3i worldPos, const BlockData& blockData,
                                     LightController::RR light);
    BlockParticlesContainer& Find(BlockParticleType type);
    void PlaceCollisionPlane(BlockParticlesContainer& effect) const;

    float _digCubeDecreaserDelay = 0.2f;
    Engine::Ref<Engine::SceneObject> _blockDigTemplate, _blockHitTemplate, _blockPutTemplate;
    std::vector<Engine::Ref<BlockParticlesContainer>> _allBlockParticles;

    std::mutex _lock;  // of the block that was placed but isn't in the world yet
    bool _isWaiting = false;
    Vector3i _awaitedPos;
    ItemId _awaitedId = ItemId::Air;
};

}  // namespace Vantor::Cubora
