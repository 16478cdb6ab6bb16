#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "network/sharing/downloads/DownloadController.h"
#include "network/sharing/icons/IconsController.h"
#include "shared/types/OrderByType.h"

namespace Vantor::Cubora {

class IRESTApiRequest;
struct SharedEditModel;

struct SortingData {
    std::string Category, SearchString;
    OrderByType OrderBy = OrderByType::None;  // of blueprints
};

// A catalogue of what players have published: lists its entries as records of the game, and owns the parts that act on
// one. Main thread.
template <class T>
class PregeneratedControllerBase : public IDownloadControllerClient<T>, public Engine::Subscriber {
public:
    using Info = typename SharedKind<T>::Info;
    using Records = std::vector<std::shared_ptr<T>>;
    using Downloaded = typename DownloadControllerBase<T>::Downloaded;
    // Both are told the status.
    using Listed = std::function<void(Records, int)>;
    using Failed = std::function<void(int)>;

    ~PregeneratedControllerBase() override;
    virtual void Init(IServiceLocator* container);

    Cubora::PackController<T>& PackController() { return *_packController; }
    DownloadControllerBase<T>& DownloadController() { return *_downloadController; }
    IconsControllerBase<T>& IconController() { return *_iconController; }
    void ClearIconCache() { _iconController->ClearIconCache(); }

    // One page, counted from 1 with both ends. Null, and nobody is called back, when nothing is sent.
    std::shared_ptr<IRESTApiRequest> GetList(int pageStartIndex, int pageEndIndex, bool isMultiplayer,
                                             const SortingData& sorting, Listed onComplete, Failed onFail);
    // Into the folder of the record's id. False when it is refused.
    bool Download(IServiceLocator& container, std::shared_ptr<T> data, const Info& dataInfo, Downloaded onComplete,
                  bool caching, DownloadPriority priority);

    // For the loading screen's cancel button.
    bool StopDownloading() { return _downloadController->StopDownloading(); }
    bool StopUnpacking() { return !_downloadController->DownloadingForCaching() && _packController->StopUnpacking(); }
    virtual void StopUploading() {}

    Orbweave::DataType DataType() const override { return _dataType; }
    std::string GetUniqueId(const T& data) const override;
    SharedWorldSortType GetDataSharingType(const T& data) const override;

protected:
    struct UserRequest {
        Cubora::SortingData SortingData;
        bool IsMultiplayer = false;
    };

    PregeneratedControllerBase(Orbweave::DataType dataType, std::shared_ptr<Cubora::PackController<T>> packs,
                               std::shared_ptr<DownloadControllerBase<T>> downloads,
                               std::shared_ptr<IconsControllerBase<T>> icons);

    virtual std::shared_ptr<IRESTApiRequest> SendRequest(const SharedEditModel& page, const UserRequest& request,
                                                         Listed onComplete, Failed onFail) = 0;
    virtual void OnApplicationClosed();

    IServiceLocator* Container = nullptr;
    const std::shared_ptr<Cubora::PackController<T>> _packController;

private:
    const Orbweave::DataType _dataType;
    const std::shared_ptr<DownloadControllerBase<T>> _downloadController;
    const std::shared_ptr<IconsControllerBase<T>> _iconController;
};

}  // namespace Vantor::Cubora
