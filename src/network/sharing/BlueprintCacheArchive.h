#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "engine/core/Routine.h"
#include "network/webapi/records/CacheInfo.h"

namespace Vantor::Cubora {

struct CacheInfoViewModel;
class SignalHandler;

// Fills the cache of blueprints from a ZIP archive: the server's current one, else the last one on the device, else
// the one that came with the game, if any. Nobody waits for it. Main thread; the disk is left to a worker.
class BlueprintCacheArchive : public std::enable_shared_from_this<BlueprintCacheArchive> {
public:
    static constexpr const char* Prefix = "bpcachearchive";  // then the digest and ".zip"
    static constexpr size_t MaxArchiveBytes = 128 << 20, MaxUnpackedBytes = 512 << 20, MaxFiles = 100'000;
    float TimeoutSeconds = 15;

    BlueprintCacheArchive();

    void InitCache();
    // The fallback takes over.
    void AbortDownload();
    bool IsResolving() const { return _resolving; }
    const CacheInfo& Info() const { return _cacheInfo; }

    // Entries that would lead out of the folder are left out. Throws for damage, and for too much content.
    static void Unzip(const std::string& archive, const std::filesystem::path& folder, const std::string& password);

private:
    using Self = std::shared_ptr<BlueprintCacheArchive>;

    void CacheInfoResponse(const CacheInfoViewModel& answer);
    void CacheInfoResponseError();
    static Engine::Routine DownloadCache(Self self);
    // One that was just `downloaded` takes the place of the older ones.
    static Engine::Routine ApplyNewCacheInfo(Self self, bool downloaded);
    void OnApplyCacheFinished(bool success);

    CacheInfo _cacheInfo;
    const std::shared_ptr<SignalHandler> _abortSignal;
    bool _resolving = false;
};

}  // namespace Vantor::Cubora
