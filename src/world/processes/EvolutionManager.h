#pragma once

#include <atomic>
#include <memory>

#include "engine/core/Event.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class EvolutionPass;
struct EvolutionScene;
class IServiceLocator;

// The random ticks of plants, fire, snow and the like: each game tick queues one pass for a worker.
class EvolutionManager : public Engine::Subscriber {
public:
    explicit EvolutionManager(IServiceLocator& container);
    ~EvolutionManager();

    // Both return whether it ran before. Any thread.
    bool Start() { return _isRunning.exchange(true); }
    bool Stop() { return _isRunning.exchange(false); }  // spare
    bool IsRunning() const { return _isRunning && _holds == 0; }
    // No pass runs until each hold is released, whatever is started meanwhile.
    void Hold() { _holds++; }
    void Release() { _holds--; }
    bool IsEvolutionInProgress() const { return _isInProgress; }
    // Lets go of the world until that is built again.
    void Unsubscribe();

    // Whether the cell takes part in random ticks.
    static bool CanEvolve(const BlockData& blockData, const Chunk* chunk, int x, int y, int z);
    static bool CanEvolve(const BlockData& blockData, const BlockData& blockDataUp);
    static bool CheckGrowingItems(ItemId itemId);

private:
    class EvolutionTickTask;

    void AttachWorldEvents();
    void DetachWorldEvents();
    void OnTick(int64_t time);
    void EvolutionTick(const EvolutionScene& scene);

    IServiceLocator& _container;
    std::unique_ptr<EvolutionPass> _pass;  // null while switched off for debugging
    std::atomic<bool> _isRunning{false}, _isInProgress{false};
    std::atomic<int> _holds{0};
    bool _evolutionIsPaused = false;  // the workers are far behind
};

}  // namespace Vantor::Cubora
