#pragma once
#include <mutex>
#include <vector>

#include "engine/core/Event.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class Chunk;
class IServiceLocator;

// Knows the fires of the upper world, and puts out those that the rain reaches. Any thread reports.
class FireExtinguishController : public Engine::Subscriber {
public:
    explicit FireExtinguishController(IServiceLocator* container) : _container(container) {}

    void Init();
    void UnInit() { DropSubscriptions(); }

    void AddFireToProcess(const BlockDataPosition& position);
    void RemoveFireFromProcess(Vector3i position);
    // Its chunk may still be loading.
    void DeserializeFireToProcess(Vector3i position);

private:
    void OnTick(int64_t tick);
    // Draws the lot; forgets what is no fire any more.
    bool GoesOut(const BlockDataPosition& fire);
    void PutOut(const std::vector<BlockDataPosition>& fires);

    IServiceLocator* _container;
    std::mutex _lock;
    std::vector<Vector3i> _fires;  // positions only: chunks come and go
};

}  // namespace Vantor::Cubora
