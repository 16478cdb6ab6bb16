/*
 * Announces and hears worlds over a multicast group, and checks that the group can be heard by
 * listening for its own probes. EditorBroadcast hands its port and mode to a MulticastManager,
 * which then either sends or listens; until that exists, its calls do nothing.
 * MulticastUdpStateManager sends a GUID on one channel and waits for it on another, while OnUpdate
 * measures the silence.
 */
#include "network/spare/MulticastManager.h"

#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "shared/types/Guid.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EditorBroadcast);
REGISTER_COMPONENT(MulticastUdpStateManager);

constexpr float SecondsBetweenProbes = 2;
constexpr double LongestSilence = 15;

void EditorBroadcast::OnCreate() {
    GetObject().KeepAcrossScenes();
}

IUdpBroadcast& EditorBroadcast::Init(MulticastMode mode) {
    _mode = mode;
    return *this;
}

// Init(mode) has to come first: the manager takes the mode here for good, and the default is Read,
// in which StartServer sends nothing.
void EditorBroadcast::Init(int port, int, ILanMessageSubscriber<LanWorldData>& subscriber) {
    _multicastWorld = std::make_unique<MulticastManager<LanWorldData>>(port, subscriber, _mode);
}

void EditorBroadcast::StartServer(const LanWorldData& world) {
    if (_multicastWorld) _multicastWorld->SendMessage(world);
}

void EditorBroadcast::StartListening() {
    if (_multicastWorld) _multicastWorld->Start();
}

void EditorBroadcast::StopListening() {
    if (_multicastWorld) _multicastWorld->Stop();
}

void MulticastUdpStateManager::Init(int port, IUdpStateListener& listener, bool disabled) {
    // Leaves _listener null, which makes Start, Stop and OnUpdate return before they touch
    // channels that were never made.
    if (disabled) return;
    _listener = &listener;
    _rawGuid = Orbweave::Guid::NewGuid().ToString();
    _sender = std::make_unique<Engine::LanBroadcast>(port, MulticastIp);
    _receiver = std::make_unique<Engine::LanBroadcast>(port, MulticastIp);
    _receiver->received.Add(this, [this](const std::string&, const std::string& text) {
        if (text == _rawGuid) _lastStateTimestamp = Engine::Clock::Stopwatch();
    });
}

void MulticastUdpStateManager::Start() {
    if (!_listener) return;
    _receiver->StartClient();
    _sender->StartServer(_rawGuid, SecondsBetweenProbes);
    // Counts the silence from now; the old stamp, 0 at first, could report a loss before a probe
    // had time to return.
    _lastStateTimestamp = Engine::Clock::Stopwatch();
}

void MulticastUdpStateManager::Stop() {
    if (!_listener) return;
    _sender->Stop();
    _receiver->Stop();
}

void MulticastUdpStateManager::Restart() {
    Stop();
    Start();
}

void MulticastUdpStateManager::OnUpdate() {
    const double now = Engine::Clock::Stopwatch();
    if (!_listener || !_receiver->Running() || now - _lastStateTimestamp <= LongestSilence) return;
    // Starts the count afresh, so a lasting silence is reported about every fifteen seconds and
    // not on each update.
    _lastStateTimestamp = now;
    _listener->OnUdpStateChanged(false);
}

}  // namespace Vantor::Cubora
