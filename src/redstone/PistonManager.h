#pragma once

#include <atomic>
#include "redstone/pistons/PistonEngine.h"
#include "shared/types/BlockData.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class Chunk;

// The engines of pistons. It sees to it that no block is on its way when the world is saved or a column is unloaded.
class PistonManager : public KindManager<PistonEngine>, public Engine::Subscriber {
public:
    explicit PistonManager(IServiceLocator* container);

    using KindManager::RegisterEntity;
    // For a cell that the world may not show yet.
    bool RegisterEntity(Vector3iD worldPos, const std::string& blockName, const BlockData& data);
    void Dispose() override;

    // Switches the piston there, if there is one. Main thread.
    void Switch(Vector3i worldPos, bool isOn);

    // --- For the engines, with the circuits held still
    void AddMoving(std::shared_ptr<PistonEngine> engine);
    void RemoveMoving(const std::shared_ptr<PistonEngine>& engine) { std::erase(_moving, engine); }
    // It tries its move again after the next change of a block, or when land comes. Main thread.
    void RetryAfterChange(std::shared_ptr<PistonEngine> engine);
    // It follows its switch again in the next game tick.
    void ResumeLater(std::shared_ptr<PistonEngine> engine);

protected:
    std::shared_ptr<PistonEngine> Create(const NewEntity& wanted) override;

private:
    using Engines = std::vector<std::shared_ptr<PistonEngine>>;

    void OnInjectedGame();
    void PreSaveHook();
    void OnChunkDisposed(Chunk* chunk);
    void OnTick(int64_t tick);
    void RetryBlocked();

    Engines _moving, _blocked, _interrupted;
    std::atomic<bool> _awaitsChange{false}, _hasInterrupted{false};
};

}  // namespace Vantor::Cubora
