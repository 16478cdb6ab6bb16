/*
 * Supplies the catalogue of shared blueprints: it requests pages from the server, turns the
 * entries into Blueprint records, and rebuilds a record from its file after a download. A list
 * record comes from Convert and carries only what the server's entry tells; UpdateDataOnDownloaded
 * later makes a fuller one from the disk. Init also starts the filling of the blueprint cache,
 * which runs on its own beside the lists.
 */
#include "network/sharing/PregeneratedBlueprintsController.h"

#include <algorithm>

#include "blueprints/Blueprint.h"
#include "blueprints/files/BlueprintFile.h"
#include "common/WholeNumber.h"
#include "engine/text/Language.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/sharing/BlueprintCacheArchive.h"
#include "network/webapi/RestApiClient.h"

namespace Vantor::Cubora {

PregeneratedBlueprintsController::PregeneratedBlueprintsController()
    : PregeneratedControllerBase(DataType::Blueprints, std::make_shared<PackControllerBlueprint>(),
                                 std::make_shared<DownloadBlueprintController>(),
                                 std::make_shared<IconsControllerBlueprints>()),
      _cacheArchive(std::make_shared<BlueprintCacheArchive>()) {}

PregeneratedBlueprintsController::~PregeneratedBlueprintsController() = default;

void PregeneratedBlueprintsController::Init(IServiceLocator* container) {
    PregeneratedControllerBase::Init(container);
    // Leaving a game drops the cached icons and stops a running archive download, upon which the
    // cache falls back to a local archive.
    container->EjectedGame().Subscribe(this, [this] {
        ClearIconCache();
        _cacheArchive->AbortDownload();
    });
    _cacheArchive->InitCache();
}

const Cubora::CacheInfo& PregeneratedBlueprintsController::CacheInfo() const {
    return _cacheArchive->Info();
}

// --- Lists

std::shared_ptr<IRESTApiRequest> PregeneratedBlueprintsController::SendRequest(const SharedEditModel& page,
                                                                               const UserRequest& request,
                                                                               Listed onComplete, Failed onFail) {
    // On the weakest devices nothing is requested and neither callback runs, so callers must be
    // ready for null.
    if (Engine::Need(Container).GameSettings()->Performance() == DevicePerformance::ExtraLow) return nullptr;
    auto onAnswer = [=](int status, const SharedViewModel<Info>& answer) {
        // Filtering and sorting see one answer at a time, so the order holds within a page and a
        // page may come out shorter than the server sent it.
        onComplete(ToData(answer.Infos, request.SortingData), status);
    };
    return RestApiClient::Instance().RequestBlueprints(page, onAnswer, std::move(onFail), false);
}

// The id names the blueprint's folder, and is the number by which it is bought.
static bool HasUsableId(const SharedBlueprintInfo& info) {
    // Both tests must pass: "abc" fails as a number even if it would do as a folder's name.
    return BlueprintFile::IsSafeId(info.UniqeId) && ParseWholeNumber<int64_t>(info.UniqeId);
}

static void SortBlueprints(std::vector<SharedBlueprintInfo>& infos, OrderByType order) {
    auto has = [order](OrderByType flag) { return (order & flag) == flag; };
    auto sortBy = [&](auto key) { std::ranges::stable_sort(infos, {}, key); };
    // The flags are tried in this order and the first match decides, so Downloads together with
    // Name sorts by downloads. Without a match, the place in the category counts.
    if (has(OrderByType::Downloads)) {
        sortBy(&SharedBlueprintInfo::Downloads);
    } else if (has(OrderByType::Likes)) {
        sortBy(&SharedBlueprintInfo::Likes);
    } else if (has(OrderByType::Name)) {
        sortBy(&SharedBlueprintInfo::Name);
    } else if (has(OrderByType::BlocksCount)) {
        sortBy(&SharedBlueprintInfo::BlocksCount);
    } else {
        sortBy(&SharedBlueprintInfo::CategorySortingIndex);
    }
    // Reversing also turns round the entries that are equal: likes of A 5, B 5, C 9 are sorted to
    // A, B, C and end as C, B, A.
    if (has(OrderByType::Descending)) std::ranges::reverse(infos);
}

PregeneratedBlueprintsController::Records PregeneratedBlueprintsController::ToData(std::vector<Info> infos,
                                                                                   const SortingData& sorting) {
    // The list is taken by value, so it can be thinned out and sorted here without touching the
    // answer. The search key is made once for all entries.
    std::erase_if(infos, [search = Engine::SearchKey(sorting.SearchString)](const Info& info) {
        return !HasUsableId(info) || !Engine::HasWords(Engine::SearchKey(info.Name), search);
    });
    SortBlueprints(infos, sorting.OrderBy);
    Records blueprints;
    for (const Info& info : infos) blueprints.push_back(Convert(info, sorting.Category));
    return blueprints;
}

std::shared_ptr<Blueprint> PregeneratedBlueprintsController::Convert(const Info& info, const std::string& category) {
    auto blueprint = std::make_shared<Blueprint>();
    blueprint->SetName(info.Name);
    blueprint->IconDigest = info.ServerIconDigest;
    // No blueprint file is read here, so the count comes from the server's entry.
    blueprint->CachedBlocksCount = info.BlocksCount;
    blueprint->IsBought = info.IsPurchased;
    blueprint->SharedInfo = ClientSharedBlueprintInfo(info);
    // Has to follow the assignment of SharedInfo, which would overwrite it. The mark depends on
    // the category that was asked for, not on the entry.
    if (category == "EditorsChoice") blueprint->SharedInfo.SharingType = SharedWorldSortType::EditorsChoice;
    return blueprint;
}

// --- One blueprint

std::shared_ptr<IRESTApiRequest> PregeneratedBlueprintsController::UnlockBlueprint(
    const std::string& category, std::function<void(std::shared_ptr<Blueprint>, int)> onComplete) {
    auto onAnswer = [=](int status, const UnlockBlueprintViewModel& answer) {
        // An answer without a usable blueprint is dropped, and no failure handler is passed on, so
        // onComplete hears of success only. Callers can't wait for it as a sign that the request
        // has ended.
        if (answer.Blueprint && HasUsableId(*answer.Blueprint) && onComplete)
            onComplete(Convert(*answer.Blueprint, category), status);
    };
    return RestApiClient::Instance().UnlockBlueprint(category, onAnswer, nullptr);
}

std::string PregeneratedBlueprintsController::GetIconDigest(const Blueprint& data) const {
    return data.IconDigest;
}

std::string PregeneratedBlueprintsController::GetDataName(const Blueprint& data) const {
    return data.Name();
}

const ClientSharedBlueprintInfo& PregeneratedBlueprintsController::GetDataInfo(const Blueprint& data) const {
    return data.SharedInfo;
}

std::shared_ptr<Blueprint> PregeneratedBlueprintsController::UpdateDataOnDownloaded(const Blueprint& data,
                                                                                    const Info& dataInfo,
                                                                                    bool caching) {
    // Makes a new record and leaves data as it was. The same caching flag chooses the path and the
    // way of reading, so the two agree.
    auto blueprint = std::make_shared<Blueprint>(_packController->GetDataPath(data, caching),
                                                 Blueprint::Reading{.skipSavingToDisk = true, .caching = caching});
    // Stops an empty result from being passed on as a downloaded blueprint; the caller has to
    // expect the exception.
    if (blueprint->Items.empty()) throw BlueprintSerializeException("The download holds no blueprint");
    blueprint->SharedInfo = ClientSharedBlueprintInfo(dataInfo);
    // Set after SharedInfo is replaced by the server's entry, or it would be lost. The name and
    // the icon's digest are then taken from the list's record rather than from the file.
    blueprint->SharedInfo.IsDownloaded = true;
    blueprint->SetName(data.Name());
    blueprint->IconDigest = data.IconDigest;
    return blueprint;
}

}  // namespace Vantor::Cubora
