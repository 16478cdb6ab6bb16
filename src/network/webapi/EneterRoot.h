#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "network/webapi/INetRoot.h"
#include "shared/types/LevelDifficulty.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The servers of the web API.
struct InfrastructureMap {
    std::vector<std::string> Balancers;

    // Leaves out servers that would get the player's keys unencrypted. Throws for a text that is no such map.
    static InfrastructureMap Parse(const std::string& json);
};

// The network's root in the start scene; stays until the application ends. It picks the player's web API server and
// watches the connection to the internet.
class EneterRoot : public Engine::Component, public INetRoot {
public:
    static constexpr const char* LocalhostServerUrl = "https://localhost:44344";

    EneterRoot();
    ~EneterRoot() override;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnPause(bool paused) override;
    void OnFocus(bool focused) override;

    // Runs before the services are made.
    Engine::Routine ReadInfrastructureMap();
    void Init(IServiceLocator* container);
    static int BalancersCount();
    // For the world being played and for later ones.
    void UpdateDifficulty(Orbweave::LevelDifficulty difficulty);  // spare

    std::string IP() const override;
    Cubora::ServerType ServerType() const override;
    void SetServerType(Cubora::ServerType type) override;
    std::string CustomServerUrl() const override;
    void SetCustomServerUrl(const std::string& address) override;
    bool HasInternetConnection() const override { return _hasInternetConnection; }
    bool IsRenderOff() const override { return _isRenderOff; }
    Peer2PeerConnectMode ConnectMode() const override { return _connectMode; }
    PregeneratedWorldsController* PregeneratedWorlds() override;
    PregeneratedBlueprintsController* PregeneratedBlueprints() override;

private:
    static Engine::Routine DownloadMap(std::string address);
    Engine::Routine CheckInternetConnection(std::string address);
    void OnApplicationClosed();

    static inline std::optional<InfrastructureMap> _infrastructureMap;

    bool _isRenderOff = true;
    Peer2PeerConnectMode _connectMode = Peer2PeerConnectMode::Udp;
    Cubora::ServerType _serverType = Cubora::ServerType::Develop;
    std::string _customServerUrl;

    IServiceLocator* _container = nullptr;
    size_t _serverIndex = 0;
    bool _hasInternetConnection = false;
    std::unique_ptr<PregeneratedWorldsController> _pregeneratedWorlds;
    std::unique_ptr<PregeneratedBlueprintsController> _pregeneratedBlueprints;
};

}  // namespace Vantor::Cubora
