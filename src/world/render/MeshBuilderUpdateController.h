#pragma once
#include <mutex>
#include <vector>

#include "engine/core/Event.h"
#include "world/render/IMeshBuilderUpdater.h"

namespace Vantor::Cubora {

class Chunklet;
class IServiceLocator;

// The game's own: hands each frame's requests to the mesh builder.
class MeshBuilderUpdateController : public IMeshBuilderUpdater, public Engine::Subscriber {
public:
    explicit MeshBuilderUpdateController(IServiceLocator* container);
    void StopRunning() override;
    void AddChunkletToRender(Chunk* chunk, int chunkletIndex, bool isHighPriority) override;

private:
    struct Request {
        Cubora::Chunklet* Chunklet;
        bool IsHighPriority;
    };
    void OnInjectedGame();
    void OnEjectedGame();
    void OnLateUpdate();
    // Takes all that wait; others may ask again from here on.
    void TakeRequests(std::vector<Request>& requests);

    IServiceLocator* _container;
    std::mutex _lock;  // of the flag and the requests
    bool _stopped = false;
    std::vector<Request> _requests, _taken;
};

}  // namespace Vantor::Cubora
