#pragma once
#include <map>
#include <optional>

#include "engine/core/Component.h"
#include "engine/platform/LanBroadcast.h"
#include "network/p2p/lan/LanWorldData.h"

namespace Vantor::Cubora {

// Tells the local network of the world being played, and finds those of others. Main thread.
//
//     auto& worlds = LanWorldsController::Instance();
//     worlds.LanWorldsUpdated.Add(this, &MultiplayerPanel::ShowWorlds);
//     worlds.StartListening();  // while one looks
class LanWorldsController : public Engine::Component {
public:
    enum class UpdateState { Add = 0, Update = 1, Delete = 2 };

    // Tests take others.
    static inline int MulticastWorldPort = Engine::LanBroadcast::Port;
    static inline float Timeout = 10;  // seconds without an announcement until a world is gone

    // Raised with the world's id.
    Engine::Event<const std::string&, UpdateState> LanWorldsUpdated;

    static LanWorldsController& Instance();

    // Announces the world whenever GetCurrentWorld has one, in all worlds played until the stop.
    void StartMulticast();
    void StopMulticast();
    // The world being played, if friends on the network may join it: an open one in creative mode, while its host is in
    // the normal dimension.
    std::optional<LanWorldData> GetCurrentWorld() const;

    void StartListening();
    // Nothing is known any more.
    void StopListening();
    std::vector<LanWorldData> GetAllWorlds() const;
    std::optional<LanWorldData> GetWorld(const std::string& worldId) const;  // for tests

    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Found {
        LanWorldData World;
        double HeardAt;
    };

    void Announce();
    void Hear(const std::string& from, const std::string& text);
    void UpdateMessage(LanWorldData world);
    void Forget(double heardBefore);

    static constexpr const char* MulticastIp = "239.123.123.222";

    Engine::LanBroadcast _server{MulticastWorldPort}, _groupServer{MulticastWorldPort, MulticastIp};
    Engine::LanBroadcast _client{MulticastWorldPort, MulticastIp};
    bool _announces = false;
    std::string _announcement;  // that the server repeats
    std::map<std::string, Found> _worlds;
    double _nextCheck = 0;
};

}  // namespace Vantor::Cubora
