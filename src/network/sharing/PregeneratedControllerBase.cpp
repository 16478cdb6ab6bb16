#include "network/sharing/PregeneratedControllerBase.h"

#include "blueprints/Blueprint.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/webapi/RestApiClient.h"

namespace Vantor::Cubora {

template <class T>
PregeneratedControllerBase<T>::PregeneratedControllerBase(Orbweave::DataType dataType,
                                                          std::shared_ptr<Cubora::PackController<T>> packs,
                                                          std::shared_ptr<DownloadControllerBase<T>> downloads,
                                                          std::shared_ptr<IconsControllerBase<T>> icons)
    : _packController(std::move(packs)),
      _dataType(dataType),
      _downloadController(std::move(downloads)),
      _iconController(std::move(icons)) {}

template <class T>
PregeneratedControllerBase<T>::~PregeneratedControllerBase() {
    PregeneratedControllerBase::OnApplicationClosed();  // routines may hold the parts for longer
}

template <class T>
void PregeneratedControllerBase<T>::Init(IServiceLocator* container) {
    Container = container;
    container->ApplicationClosed().Subscribe(this, [this] { OnApplicationClosed(); });
    _packController->Init(container);
    _iconController->Init(this, _packController);
    _downloadController->Init(this, _packController);
}

template <class T>
void PregeneratedControllerBase<T>::OnApplicationClosed() {
    DropSubscriptions();
    _packController->Dispose();
    _downloadController->Dispose();
    _iconController->Dispose();
    Container = nullptr;
}

template <class T>
std::shared_ptr<IRESTApiRequest> PregeneratedControllerBase<T>::GetList(int pageStartIndex, int pageEndIndex,
                                                                        bool isMultiplayer, const SortingData& sorting,
                                                                        Listed onComplete, Failed onFail) {
    return SendRequest({sorting.Category, sorting.SearchString, pageStartIndex, pageEndIndex}, {sorting, isMultiplayer},
                       std::move(onComplete), std::move(onFail));
}

template <class T>
bool PregeneratedControllerBase<T>::Download(IServiceLocator& container, std::shared_ptr<T> data, const Info& dataInfo,
                                             Downloaded onComplete, bool caching, DownloadPriority priority) {
    return _downloadController->Download(container, std::move(data), dataInfo, std::move(onComplete), caching,
                                         priority);
}

template <class T>
std::string PregeneratedControllerBase<T>::GetUniqueId(const T& data) const {
    return this->GetDataInfo(data).UniqeId;
}

template <class T>
SharedWorldSortType PregeneratedControllerBase<T>::GetDataSharingType(const T& data) const {
    return this->GetDataInfo(data).SharingType;
}

template class PregeneratedControllerBase<GameData>;
template class PregeneratedControllerBase<Blueprint>;

}  // namespace Vantor::Cubora
