#pragma once
#include <vector>

#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Watches every change of blocks while a world is played. Changes are told on workers.
class BaseBlockChangeMonitoringManager : public Engine::Subscriber {
public:
    explicit BaseBlockChangeMonitoringManager(IServiceLocator* container);
    virtual ~BaseBlockChangeMonitoringManager() = default;

    virtual void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions,
                                const std::vector<BlockData>& oldData, const std::vector<BlockData>& newData) = 0;

protected:
    IServiceLocator* const _container;

private:
    void OnInjectedGame();
    void OnEjectedGame();
};

}  // namespace Vantor::Cubora
