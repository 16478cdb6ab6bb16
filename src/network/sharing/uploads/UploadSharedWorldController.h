#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "shared/types/UploadSharedWorldPhase.h"

namespace Engine {
class WebRequest;
}

namespace Vantor::Cubora {

using namespace Orbweave;

struct GameData;
class IServiceLocator;
class PackControllerWorld;

struct AbandonSendingData {
    bool RiseErrorEvent = false;      // tells the caller of a failure
    bool PreventShowMessage = false;  // asks the caller to keep it from the player
    bool SkipAnalytics = false;
    bool Canceled = false;  // by the player
};

struct FileToSend {
    std::string FileName;
    std::vector<uint8_t> Data;

    // The form post that puts it into a folder of an upload server, whose address ends in "/". Sent already.
    std::shared_ptr<Engine::WebRequest> Post(const std::string& serverUrl, const std::string& folder) const;
};

// Publishes a world: packs it, announces it to the web API, posts its files to the upload server that this names, the
// picture last, and tells the API that it is complete. One upload at a time, behind the loading screen. Main thread.
class UploadSharedWorldController : public std::enable_shared_from_this<UploadSharedWorldController> {
public:
    // After each step; the upload has ended with the phase Final, or without success.
    using Progress = std::function<void(UploadSharedWorldPhase phase, bool success, bool preventMessage)>;
    static constexpr float TimeoutSeconds = 30;  // for each file, and for the final message

    void Init(IServiceLocator* container, std::shared_ptr<PackControllerWorld> packController);
    void Dispose();

    // `needSave` for the world that is being played.
    void Upload(IServiceLocator& container, std::shared_ptr<GameData> data, bool needSave, Progress onComplete);
    // The player's cancel.
    void StopUploading();
    void AbandonSending(AbandonSendingData data);

private:
    struct UploadState;
    class UploadTask;
    using State = std::shared_ptr<UploadState>;

    void UploadInternal(const GameData& data, Progress onComplete);
    static Engine::Routine Run(std::shared_ptr<UploadSharedWorldController> self, State state);
    // The stages, stepped by hand. They throw when they fail.
    Engine::Routine Pack(State state);
    Engine::Routine Initialize(State state);
    Engine::Routine SendFiles(State state);
    Engine::Routine SendFinalMessage(State state);

    IServiceLocator* _container = nullptr;
    std::shared_ptr<PackControllerWorld> _packController;
    State _uploadState;  // null while idle
};

}  // namespace Vantor::Cubora
