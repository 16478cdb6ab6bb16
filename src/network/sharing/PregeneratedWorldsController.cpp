#include "network/sharing/PregeneratedWorldsController.h"

#include <algorithm>

#include "engine/text/Language.h"
#include "engine/text/UpperCase.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/sharing/ContentHelper.h"
#include "network/webapi/RestApiClient.h"
#include "shared/util/EnumNames.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

using Engine::UpperCase;

PregeneratedWorldsController::PregeneratedWorldsController()
    : PregeneratedControllerBase(DataType::Worlds, std::make_shared<PackControllerWorld>(),
                                 std::make_shared<DownloadWorldController>(),
                                 std::make_shared<IconsControllerWorlds>()),
      _uploadController(std::make_shared<UploadSharedWorldController>()) {}

PregeneratedWorldsController::~PregeneratedWorldsController() = default;

void PregeneratedWorldsController::Init(IServiceLocator* container) {
    PregeneratedControllerBase::Init(container);
    _uploadController->Init(container, std::static_pointer_cast<PackControllerWorld>(_packController));
    container->EjectedMenu().Subscribe(this, [this] { ClearIconCache(); });
}

void PregeneratedWorldsController::OnApplicationClosed() {
    _uploadController->Dispose();
    PregeneratedControllerBase::OnApplicationClosed();
}

// --- Lists

std::shared_ptr<IRESTApiRequest> PregeneratedWorldsController::SendRequest(const SharedEditModel& page,
                                                                           const UserRequest& request,
                                                                           Listed onComplete, Failed onFail) {
    auto onAnswer = [=](int status, const SharedViewModel<Info>& answer) {
        onComplete(ToData(answer.Infos, request.IsMultiplayer, request.SortingData), status);
    };
    return RestApiClient::Instance().RequestWorlds(page, onAnswer, std::move(onFail), false);
}

static SharedWorldSortType SortTypeNamed(const std::string& category) {
    for (const SharedWorldSortType type : ValuesOf<SharedWorldSortType>())
        if (UpperCase(ToString(type)) == UpperCase(category)) return type;
    throw std::invalid_argument("There is no category of worlds named " + category);
}

static MultiplayerType MultiplayerTypeOf(SharedWorldSortType sortType) {
    switch (sortType) {
        case SharedWorldSortType::EditorsChoice: return MultiplayerType::Spectator;
        case SharedWorldSortType::SnowballFight: return MultiplayerType::SnowballFight;
        case SharedWorldSortType::EggWars: return MultiplayerType::EggWars;
        case SharedWorldSortType::BedWars: return MultiplayerType::BedWars;
        default: return MultiplayerType::None;
    }
}

PregeneratedWorldsController::Records PregeneratedWorldsController::ToData(std::vector<Info> infos, bool isMultiplayer,
                                                                           const SortingData& sorting) {
    const SharedWorldSortType sortType = SortTypeNamed(sorting.Category);
    const std::string search = Engine::SearchKey(sorting.SearchString);
    std::ranges::stable_sort(infos, {}, &Info::Index);

    Records worlds;
    for (const Info& info : infos) {
        // The id names picture files, and without one the world would pass for the player's own.
        if (!ContentHelper::IsPlainName(info.UniqeId)) continue;
        if (UpperCase(info.UniqeId) != search && !Engine::HasWords(Engine::SearchKey(info.Name), search)) continue;
        WorldData& world = worlds.emplace_back(std::make_shared<GameData>())->WorldData;
        world.WorldName = info.Name;
        world.GameType = GameType::Creative;
        world.IconDigest = info.ServerIconDigest;
        world.MultiplayerType = isMultiplayer ? MultiplayerTypeOf(sortType) : MultiplayerType::None;
        world.SharedInfo = ClientSharedWorldInfo(info);
        world.SharedInfo.SharingType = sortType;
    }
    return worlds;
}

// --- One world

void PregeneratedWorldsController::Upload(IServiceLocator& container, std::shared_ptr<GameData> data, bool needSave,
                                          UploadSharedWorldController::Progress onComplete) {
    _uploadController->Upload(container, std::move(data), needSave, std::move(onComplete));
}

void PregeneratedWorldsController::ErrorFromServer(bool preventShowMessage) {
    _uploadController->AbandonSending({.RiseErrorEvent = true, .PreventShowMessage = preventShowMessage});
}

std::string PregeneratedWorldsController::GetIconDigest(const GameData& data) const {
    return data.WorldData.IconDigest;
}

std::string PregeneratedWorldsController::GetDataName(const GameData& data) const {
    return data.WorldData.WorldName;
}

const ClientSharedWorldInfo& PregeneratedWorldsController::GetDataInfo(const GameData& data) const {
    return data.WorldData.SharedInfo;
}

std::shared_ptr<GameData> PregeneratedWorldsController::UpdateDataOnDownloaded(const GameData& data,
                                                                               const Info& dataInfo, bool) {
    return WorldHelper::UpdateDownloadedGameData(data, dataInfo);
}

}  // namespace Vantor::Cubora
