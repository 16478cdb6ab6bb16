#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "network/sharing/IDataController.h"
#include "network/sharing/downloads/ContentTransfer.h"
#include "network/sharing/downloads/DownloadQueue.h"
#include "network/sharing/packs/PackController.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;

// The catalogue, as its downloads see it.
template <class T>
class IDownloadControllerClient : public IDataController<T> {
public:
    // Reads what was downloaded for `data`. Throws when that is of no use.
    virtual std::shared_ptr<T> UpdateDataOnDownloaded(const T& data, const typename SharedKind<T>::Info& dataInfo,
                                                      bool caching) = 0;
};

// Brings entries of a catalogue onto the device. One request is started a frame; transfers may overlap. Main thread.
template <class T>
class DownloadControllerBase : public std::enable_shared_from_this<DownloadControllerBase<T>> {
public:
    using Info = typename SharedKind<T>::Info;
    // After a success with the saved record, else with null.
    using Downloaded = std::function<void(Catalogue::DownloadResult, std::shared_ptr<T>)>;
    static constexpr float AvailableSpaceToDataSizeRatio = 5;

    // When the player stops a transfer, and when that has ended.
    Engine::Event<> DownloadCanceled;
    Engine::Event<const std::shared_ptr<T>&> DownloadAborted;
    // After each transfer of a blueprint, with the record that was asked for.
    Engine::Event<Catalogue::DownloadResult, const std::shared_ptr<T>&> DownloadEvent;
    ContentTransfer::Limits Limits;

    virtual ~DownloadControllerBase() = default;
    void Init(IDownloadControllerClient<T>* client, std::shared_ptr<Cubora::PackController<T>> packController);
    // Nobody is called back any more.
    void Dispose();

    // False, and called back at once, when it is refused. Whoever asks for what waits already isn't called back.
    virtual bool Download(IServiceLocator& container, std::shared_ptr<T> data, const Info& dataInfo,
                          Downloaded onComplete, bool caching, DownloadPriority priority);
    // What the player is waiting for; false when there is nothing to stop.
    bool StopDownloading();
    // Transfers are running, all of them for the cache.
    bool DownloadingForCaching() const;

    // Whether a folder of the cache holds the server's version; and noting that it does.
    static bool CheckDataServerVersion(const std::string& dataPath, const Info& dataInfo);
    static void UpdateDataServerVersion(const std::string& dataPath, const Info& dataInfo);

protected:
    struct Kind {
        WebClientHelper Context;
        CancelStrategy StopDownloadStrategy;
        UIElement DownloadingMessage;
        std::string (*FolderOfVolume)(const std::string& pakFileName);
    };
    struct Request {
        IServiceLocator* Container;
        std::shared_ptr<T> Data;
        Info DataInfo;
        Downloaded OnComplete;
        bool Caching;
    };

    explicit DownloadControllerBase(Kind kind) : _kind(kind) {}

    // Saves the record that was made of the entry's files. Throws when it can't.
    virtual void Save(const Request& request, T& downloaded) = 0;
    // Once, at the end of every transfer.
    virtual void DownloadCompleted(Catalogue::DownloadResult result, const Request& request,
                                   std::shared_ptr<T> downloaded) = 0;

    std::shared_ptr<Cubora::PackController<T>> PackController;

private:
    using Self = std::weak_ptr<DownloadControllerBase>;

    static Engine::Routine HandOutRequests(Self self);
    static Engine::Routine DownloadInternal(std::shared_ptr<DownloadControllerBase> self, Request request);
    std::shared_ptr<ContentTransfer> StartTransfer(const Request& request);
    std::shared_ptr<T> Install(ContentTransfer& transfer, const Request& request);

    const Kind _kind;
    IDownloadControllerClient<T>* _client = nullptr;  // null once disposed
    DownloadQueue _downloadQueue;
    bool _handingOut = false;
    std::vector<std::shared_ptr<ContentTransfer>> _transfers;
};

class DownloadWorldController : public DownloadControllerBase<GameData> {
public:
    DownloadWorldController();
    // From the second world on, there is an advertisement.
    bool Download(IServiceLocator& container, std::shared_ptr<GameData> data, const Info& dataInfo,
                  Downloaded onComplete, bool caching, DownloadPriority priority) override;

private:
    void Save(const Request& request, GameData& downloaded) override;
    void DownloadCompleted(Catalogue::DownloadResult result, const Request& request,
                           std::shared_ptr<GameData> downloaded) override;
};

class DownloadBlueprintController : public DownloadControllerBase<Blueprint> {
public:
    DownloadBlueprintController();

private:
    void Save(const Request& request, Blueprint& downloaded) override;
    void DownloadCompleted(Catalogue::DownloadResult result, const Request& request,
                           std::shared_ptr<Blueprint> downloaded) override;
};

}  // namespace Vantor::Cubora
