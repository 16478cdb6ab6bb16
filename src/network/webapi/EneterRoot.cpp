/*
 * Chooses the web API server for a player and keeps checking whether the internet can be reached.
 * ReadInfrastructureMap fills the static list of servers, Init turns the player's number into an
 * index into it, and IP answers from both. That order matters: without a list Init counts one
 * server, and the index is 0 for every player. When the list is missing or too short for the
 * index, IP falls back on the default address of the server type.
 */
#include "network/webapi/EneterRoot.h"

#include <nlohmann/json.hpp>

#include "engine/core/SceneObject.h"
#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "network/PlayerCodes.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "network/webapi/ServerAddresses.h"
#include "network/webapi/UserData.h"
#include "services/AdvertisingController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EneterRoot);

// Times are in seconds and sizes in bytes: 64 << 10 is 65,536.
constexpr float MapTimeout = 10, InternetCheckInterval = 15;
constexpr size_t LongestMap = 64 << 10, LongestCheckedPage = 16 << 20;

InfrastructureMap InfrastructureMap::Parse(const std::string& json) {
    // A missing or wrongly typed Balancers throws here. The filter below may remove every entry,
    // so users of the map must expect an empty list.
    InfrastructureMap map{nlohmann::json::parse(json).at("Balancers").get<std::vector<std::string>>()};
    std::erase_if(map.Balancers, std::not_fn(IsPrivateChannel));
    return map;
}

EneterRoot::EneterRoot() = default;
EneterRoot::~EneterRoot() = default;

void EneterRoot::Fields(Engine::FieldList& fields) {
    fields("isRenderOff", _isRenderOff)("connectMode", _connectMode);
    fields("serverType", _serverType)("customServerUrl", _customServerUrl);
}

void EneterRoot::OnCreate() {
    GetObject().KeepAcrossScenes();
    // The map is static and outlives a root, so a new root must not start with an old one.
    _infrastructureMap.reset();
    const std::string& page = ServerAddresses::Get().CheckInternetConnectionUrl;
    if (!page.empty()) StartRoutine(CheckInternetConnection(page));
}

void EneterRoot::Init(IServiceLocator* container) {
    DebugVantor::Log("EneterRoot.Init()");
    _container = container;
    container->ApplicationClosed().Subscribe(this, &EneterRoot::OnApplicationClosed);
    // Each player keeps to one server.
    int64_t number = 0;
    // A key that yields no number counts as 0, which means the first server.
    if (!Helper::CodePlayerId(UserData::Instance().PlayerPublicKey(), number)) number = 0;
    // At least 1, because an empty list would otherwise lead to a division by zero.
    const int64_t count = std::max(BalancersCount(), 1);
    // Adding the count lifts negative remainders: with 3 servers, 7 gives 1, while -7 gives -1 and
    // then 2.
    _serverIndex = size_t((number % count + count) % count);
}

void EneterRoot::OnPause(bool paused) {
    AdvertisingController::Instance().ApllicationPaused(paused);
    // A pause can come before Init or after the application has closed, when there is no
    // container.
    if (!_container || !_container->Network()) return;
    if (auto* minigame = _container->Network()->MultiplayerManager()) minigame->OnApplicationPause(paused);
}

void EneterRoot::OnFocus(bool focused) {
    AdvertisingController::Instance().ApplicationFocused(focused);
}

void EneterRoot::OnApplicationClosed() {
    // The field is emptied first, so a pause during or after the disconnect finds no container.
    std::exchange(_container, nullptr)->Network()->Disconnect();
}

void EneterRoot::UpdateDifficulty(LevelDifficulty difficulty) {
    Engine::Need(_container).GameData()->WorldData.LevelDifficulty = difficulty;
    _container->GameSettings()->SetDifficulty(difficulty);
}

// --- Which server

Engine::Routine EneterRoot::ReadInfrastructureMap() {
    const Cubora::ServerType type = ServerType();
    const std::string& host = ServerAddresses::Get().content;
    if (type == ServerType::Custom || type == ServerType::Localhost) {
        // A list of one, so index 0 gives this address and nothing is downloaded.
        _infrastructureMap.emplace().Balancers.push_back(type == ServerType::Custom ? CustomServerUrl()
                                                                                    : LocalhostServerUrl);
    } else if (type != ServerType::Release && type != ServerType::Develop) {
        DebugVantor::LogError("Infrastructure map uri is empty!");
    } else if (IsPrivateChannel(host)) {
        Engine::Routine download = DownloadMap(
            host + (type == ServerType::Release ? "/webapimap/production.json" : "/webapimap/develop.json"));
        // Waiting for the inner routine lets this one end only after the map has been read or has
        // failed.
        co_yield download;
    }
}

// The address is taken by value because the caller passes a temporary, which a suspended routine
// could outlive.
Engine::Routine EneterRoot::DownloadMap(std::string address) {
    auto request = Engine::WebRequest::Get(address);
    request->timeout = MapTimeout;
    request->sizeLimit = LongestMap;
    request->Send();
    co_yield request;
    const Engine::WebResult& result = request->Result();
    // A failure leaves the map alone; if there was none, IP goes on with the default address.
    if (result.networkError || result.httpError) {
        DebugVantor::LogError(result.error);
        co_return;
    }
    DebugVantor::Log(result.Text());
    try {
        _infrastructureMap = InfrastructureMap::Parse(result.Text());
    } catch (const nlohmann::json::exception&) {
        // Parse threw before the assignment, so a map from an earlier read would still be here.
        _infrastructureMap.reset();
        DebugVantor::LogException();
    }
}

int EneterRoot::BalancersCount() {
    // Without a map the default address counts as one server; a map that lost all its entries to
    // the filter gives 0.
    return _infrastructureMap ? int(_infrastructureMap->Balancers.size()) : 1;
}

std::string EneterRoot::IP() const {
    // The index was computed for the map of that moment, so it is checked against the present one.
    if (_infrastructureMap && _serverIndex < _infrastructureMap->Balancers.size()) {
        return _infrastructureMap->Balancers[_serverIndex];
    }
    switch (_serverType) {
        case ServerType::Release: return ServerAddresses::Get().DefaultProductionServerUrl;
        case ServerType::Develop: return ServerAddresses::Get().DefaultDevelopServerUrl;
        case ServerType::Localhost: return LocalhostServerUrl;
        case ServerType::Custom: return _customServerUrl;
    }
    throw std::out_of_range("There is no such server type");
}

ServerType EneterRoot::ServerType() const {
    const auto& chosen = PrefsManager::I().ServerType;
    // The stored number is cast unchecked, so ReadInfrastructureMap has to expect values outside
    // the enum.
    return chosen.HasKey() ? Cubora::ServerType(chosen.Get()) : _serverType;
}

void EneterRoot::SetServerType(Cubora::ServerType type) {
    // The map belongs to the old type. Setting the same type again keeps it.
    if (std::exchange(_serverType, type) != type) _infrastructureMap.reset();
}

std::string EneterRoot::CustomServerUrl() const {
    const auto& chosen = PrefsManager::I().CustomServerUrl;
    return chosen.HasKey() ? chosen.Get() : _customServerUrl;
}

void EneterRoot::SetCustomServerUrl(const std::string& address) {
    const bool changed = std::exchange(_customServerUrl, address) != address;
    if (changed && _serverType == ServerType::Custom) _infrastructureMap.reset();
}

// --- The connection and the catalogues

Engine::Routine EneterRoot::CheckInternetConnection(std::string address) {
    while (true) {
        auto request = Engine::WebRequest::Get(address);
        request->sizeLimit = LongestCheckedPage;
        request->Send();
        co_yield request;
        const bool reached = !request->Result().networkError && !request->Result().httpError;
        // Raised only on a change. The flag starts as false, so a failing first check is silent
        // and a successful one raises true.
        if (std::exchange(_hasInternetConnection, reached) != reached) InternetConnectionStatusChanged.Raise(reached);
        // The wait begins after the answer, so two checks lie 15 seconds plus the length of a
        // request apart.
        co_yield Engine::Seconds{InternetCheckInterval};
    }
}

PregeneratedWorldsController* EneterRoot::PregeneratedWorlds() {
    // Made on first use and owned here; the plain pointer is good only while this root lives.
    if (!_pregeneratedWorlds) _pregeneratedWorlds = std::make_unique<PregeneratedWorldsController>();
    return _pregeneratedWorlds.get();
}

PregeneratedBlueprintsController* EneterRoot::PregeneratedBlueprints() {
    if (!_pregeneratedBlueprints) _pregeneratedBlueprints = std::make_unique<PregeneratedBlueprintsController>();
    return _pregeneratedBlueprints.get();
}

}  // namespace Vantor::Cubora
