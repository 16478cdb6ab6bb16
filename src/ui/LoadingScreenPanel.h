#pragma once
#include "shared/types/Chunk2i.h"
#include "shared/util/NamedEnum.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {
using namespace Orbweave;

NAMED_ENUM(LoadingScreenState, int32_t, None = 0, Show = 1, Update = 2)
NAMED_ENUM(LoadingScreenType, int32_t, Any = 0, DestroyChunk = 1, Blocker = 2, DeleteFile = 3, DownloadFile = 4,
           SaveChunk = 5, RenderChunk = 6, RenderChunkNearPlayer = 7, LoadMenu = 8, PackFile = 9, SendFile = 10,
           CopyFile = 11, DownloadBlueprint = 12)
NAMED_ENUM(HintType, int32_t, None = 0, FirstGeneration = 1, Any = 2)
NAMED_ENUM(CancelStrategy, int32_t, None = 0, StopDownloadWorld = 1, StopDownloadBlueprint = 2, StopUploadWorld = 3,
           StopUploadBlueprint = 4, StopUnpackingWorld = 5, StopUnpackingBlueprint = 6, StopGameSceneLoading = 7,
           UnexpectedFreezingDownloadingBlueprint = 8, Peer2PeerConnect = 9, Peer2PeerReconnect = 10)

struct LoadingScreenPanelOptions : PanelOptions {
    // Show announces units of work, Update reports one as finished.
    LoadingScreenState ScreenState = LoadingScreenState::None;
    LoadingScreenType ScreenType = LoadingScreenType::Any;
    int32_t Count = 0;
    std::string Text;
    Chunk2i WorldPos;  // of a report about a chunk
    bool RemoveSame = false;
    HintType ShowHint = HintType::None;
    Cubora::CancelStrategy CancelStrategy = Cubora::CancelStrategy::None;
    bool RemoveBlocker = false;
};

// Shows how far the work has come that the player waits for.
class LoadingScreenPanel {
public:
    // Any thread.
    void Open(const LoadingScreenPanelOptions& options);
    // One more unit is finished. Main thread.
    void Advance(LoadingScreenType screenType, const std::string& text = {});
};

}  // namespace Vantor::Cubora
