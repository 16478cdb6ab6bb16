#pragma once

#include <functional>

#include "engine/core/Object.h"
#include "frame/tasks/ThreadTask.h"
#include "shared/types/Chunk2i.h"
#include "world/storage/IShowLoadingScreen.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;

// Follows a full save: drops the chunks that are far from where the player goes, and has the world built there.
class DestroyAllChunksTask : public ThreadTask, public IShowLoadingScreen {
public:
    DestroyAllChunksTask(IServiceLocator& container, ClientPlayerController& player, Orbweave::Chunk2i respawnPos,
                         std::function<void()> onComplete);

    bool ShowLoadingScreen() const override { return true; }
    void Execute() override;
    void Complete() override;

private:
    IServiceLocator& _container;
    Engine::Ref<ClientPlayerController> _player;
    Orbweave::Chunk2i _respawnPos;
    std::function<void()> _onComplete;
};

}  // namespace Vantor::Cubora
