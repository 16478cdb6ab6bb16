#pragma once
#include <string>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

enum class LoadingScreenState { None, Show, Update };
enum class LoadingScreenType {
    Any,
    DestroyChunk,
    Blocker,
    DeleteFile,
    DownloadFile,
    SaveChunk,
    RenderChunk,
    RenderChunkNearPlayer,
    LoadMenu,
    PackFile,
    SendFile,
    CopyFile,
    DownloadBlueprint
};
enum class HintType { None, FirstGeneration, Any };
// What the cancel button does; None hides it.
enum class CancelStrategy {
    None,
    StopDownloadWorld,
    StopDownloadBlueprint,
    StopUploadWorld,
    StopUploadBlueprint,
    StopUnpackingWorld,
    StopUnpackingBlueprint,
    StopGameSceneLoading,
    UnexpectedFreezingDownloadingBlueprint,
    Peer2PeerConnect,
    Peer2PeerReconnect,
    LeaveWorld
};

// Announces work, or reports that a unit of it is done.
struct LoadingScreenPanelOptions {
    LoadingScreenState ScreenState = LoadingScreenState::None;
    LoadingScreenType ScreenType = LoadingScreenType::Any;
    int Count = 0;
    std::string Text;
    Chunk2i WorldPos;         // that a report on chunks is about
    bool RemoveSame = false;  // first drops what was announced of the same kind
    HintType ShowHint = HintType::None;
    Cubora::CancelStrategy CancelStrategy = Cubora::CancelStrategy::None;
    bool RemoveBlocker = false;  // first drops one announced blocker
};

}  // namespace Vantor::Cubora
