#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "frame/records/Constants.h"
#include "network/webapi/DownloadHelper.h"

namespace Vantor::Cubora {

enum class CancelStrategy;
class PackControllerBase;
class SignalHandler;

// One entry's way from the content server: the listing, its files, and their unpacking. All of it happens in a folder
// of its own, so that nothing on the device is touched, and nothing half done is ever taken for a world or a
// blueprint. Main thread; the disk is left to a worker.
class ContentTransfer : public std::enable_shared_from_this<ContentTransfer> {
public:
    struct Limits {
        float ListingSeconds = Constants::PregenControllerHeaderDownloadTimeout,
              FileSeconds = Constants::PregenControllerDataDownloadTimeout;
        size_t ListingBytes = 4 << 20, FileBytes = 32 << 20, EntryBytes = 512 << 20;
        size_t Files = 20'000;
    };
    struct Order {
        std::string Url;
        int64_t Size = 0;      // as the catalogue tells it
        bool Caching = false;  // the player neither sees nor stops it
        std::string Message;
        CancelStrategy StopStrategy;
        WebClientHelper Context;
        ContentTransfer::Limits Limits;
        std::shared_ptr<PackControllerBase> Packs;
        // The sub-folder for a volume's files; mostly none.
        std::function<std::string(const std::string& pakFileName)> FolderOfVolume;
    };

    explicit ContentTransfer(Order order);
    // Takes what is left of its folder along.
    ~ContentTransfer();

    // To be stepped by hand, once a frame, while the transfer is held. Throws FailedOperationException.
    Engine::Routine Run();
    // False for the cache, and once the files are written.
    bool Stop();
    bool IsCaching() const { return _order.Caching; }

    // Moves the entry to `dataPath`, and lets `accept` read it there. When that throws, all is as it was. An earlier
    // copy is kept under a number, but not in the cache.
    void Install(const std::filesystem::path& dataPath, const std::function<void()>& accept);

    // The links of a listing page that begin like a file's name, each once.
    static std::vector<std::string> FindFileNames(const std::string& page);

private:
    struct File {
        std::string Name;
        DataDownload Download;
    };

    Engine::Routine FetchListing();
    Engine::Routine FetchFiles();
    void TakeFinished(std::vector<File>& inFlight);
    Engine::Routine WriteFiles();
    Engine::Routine Unpack();
    void ThrowIfStopped() const;
    std::filesystem::path EntryFolder() const { return _folder / "entry"; }

    const Order _order;
    const std::filesystem::path _folder;
    const std::shared_ptr<SignalHandler> _forceStop;
    bool _canForceStop = true;
    std::vector<std::string> _names;
    std::vector<File> _finished;
    size_t _receivedBytes = 0;
};

}  // namespace Vantor::Cubora
