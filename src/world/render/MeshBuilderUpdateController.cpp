/*
 * Gathers requests for section meshes and passes them to MeshBuilder once in each late update. A
 * chunklet's MeshRequest holds its place in the waiting list plus one, or 0 when it isn't waiting,
 * so asking twice leads to one build. The lock covers the list and these numbers, but not the
 * calls to the builder.
 */
#include "world/render/MeshBuilderUpdateController.h"

#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "world/render/MeshBuilder.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

MeshBuilderUpdateController::MeshBuilderUpdateController(IServiceLocator* container) : _container(container) {
    _container->InjectedGame().Subscribe(this, &MeshBuilderUpdateController::OnInjectedGame);
    _container->EjectedGame().Subscribe(this, &MeshBuilderUpdateController::OnEjectedGame);
}

void MeshBuilderUpdateController::OnInjectedGame() {
    _container->EngineEvents()->OnLateUpdate().Add(this, &MeshBuilderUpdateController::OnLateUpdate);
    // Otherwise another injection would add the late update a second time.
    _container->InjectedGame().Unsubscribe(this, &MeshBuilderUpdateController::OnInjectedGame);
}

void MeshBuilderUpdateController::OnEjectedGame() {
    StopRunning();
}

void MeshBuilderUpdateController::StopRunning() {
    DropSubscriptions();
    {
        std::lock_guard lock(_lock);
        // Set under the lock and before the list is emptied, so no request can slip in afterwards.
        _stopped = true;
    }
    TakeRequests(_taken);
}

void MeshBuilderUpdateController::AddChunkletToRender(Chunk* chunk, int chunkletIndex, bool isHighPriority) {
    Chunklet* chunklet = chunk->Chunklets().at(size_t(chunkletIndex)).get();
    std::lock_guard lock(_lock);
    if (_stopped) return;
    if (chunklet->MeshRequest) {
        // The third request has MeshRequest 3 and lies at index 2. High priority, once asked for,
        // stays.
        _requests[size_t(chunklet->MeshRequest - 1)].IsHighPriority |= isHighPriority;
    } else {
        _requests.push_back({chunklet, isHighPriority});
        chunklet->MeshRequest = int(_requests.size());
    }
}

void MeshBuilderUpdateController::TakeRequests(std::vector<Request>& requests) {
    requests.clear();
    std::lock_guard lock(_lock);
    // The cleared list becomes the waiting one, so both keep their storage from frame to frame.
    requests.swap(_requests);
    for (const Request& request : requests) request.Chunklet->MeshRequest = 0;
}

void MeshBuilderUpdateController::OnLateUpdate() {
    TakeRequests(_taken);
    for (const auto& [chunklet, isHighPriority] : _taken)
        LogErrorsOf(
            [&] { MeshBuilder::CreateAndRenderChunkletMesh(chunklet->Chunk, chunklet->Index, isHighPriority); });
}

}  // namespace Vantor::Cubora
