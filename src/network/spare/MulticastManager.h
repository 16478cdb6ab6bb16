#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Component.h"
#include "engine/platform/LanBroadcast.h"
#include "frame/DebugVantor.h"
#include "network/p2p/lan/LanWorldData.h"
#include "network/spare/UdpMulticastSerializers.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(MulticastMode, int32_t, Read = 0, Send = 1)

constexpr const char* MulticastIp = "239.123.123.222";

// Others on the network may say anything.
template <>
inline LanWorldData UdpMulticastMessageStringSerializer<LanWorldData>::Deserialize(const std::string& text) {
    return LanWorldData::FromAnnouncement(text);
}

template <class T>
class ILanMessageSubscriber {
public:
    virtual ~ILanMessageSubscriber() = default;
    virtual void UpdateMessage(const T& message, const std::string& id) = 0;
};

// Carries records over a multicast group, in one direction. Main thread.
template <class T>
class MulticastManager : public Engine::Subscriber {
public:
    MulticastManager(int port, ILanMessageSubscriber<T>& subscriber, MulticastMode mode)
        : _channel(port, MulticastIp), _subscriber(subscriber), _mode(mode) {
        _channel.received.Add(this, &MulticastManager::Hear);
    }

    void Start() {
        if (_mode == MulticastMode::Read) _channel.StartClient();
    }
    void Stop() { _channel.Stop(); }
    // Once.
    void SendMessage(const T& message) {
        constexpr float Never = 1e6f;
        if (_mode == MulticastMode::Send)
            _channel.StartServer(UdpMulticastMessageStringSerializer<T>::Serialize(message), Never);
    }

private:
    void Hear(const std::string& from, const std::string& text) {
        try {
            T message = UdpMulticastMessageStringSerializer<T>::Deserialize(text);
            message.HeardFrom = from;
            _subscriber.UpdateMessage(message, message.WorldId);
        } catch (const std::exception& error) {
            DebugVantor::LogWarning("From " + from + ": " + error.what());
        }
    }

    Engine::LanBroadcast _channel;
    ILanMessageSubscriber<T>& _subscriber;
    const MulticastMode _mode;
};

// How worlds on the local network are told and heard.
class IUdpBroadcast {
public:
    virtual ~IUdpBroadcast() = default;
    virtual void Init(int port, int intervalMs, ILanMessageSubscriber<LanWorldData>& subscriber) = 0;
    virtual void StartServer(const LanWorldData& world) = 0;
    virtual void StopServer() = 0;
    virtual void StartClient() = 0;
    virtual void StartListening() = 0;
    virtual void StopListening() = 0;
};

// By the multicast group alone; each StartServer tells the world once.
class EditorBroadcast : public Engine::Component, public IUdpBroadcast {
public:
    void OnCreate() override;
    IUdpBroadcast& Init(MulticastMode mode);
    void Init(int port, int intervalMs, ILanMessageSubscriber<LanWorldData>& subscriber) override;
    void StartServer(const LanWorldData& world) override;
    void StopServer() override {}
    void StartClient() override {}
    void StartListening() override;
    void StopListening() override;

private:
    MulticastMode _mode = MulticastMode::Read;
    std::unique_ptr<MulticastManager<LanWorldData>> _multicastWorld;
};

class IUdpStateListener {
public:
    virtual ~IUdpStateListener() = default;
    virtual void OnUdpStateChanged(bool connected) = 0;
};

// Calls into the group every two seconds, and tells its listener when it hasn't heard itself for fifteen.
class MulticastUdpStateManager : public Engine::Component {
public:
    void Init(int port, IUdpStateListener& listener, bool disabled = false);
    void Start();
    void Stop();
    void Restart();
    void OnUpdate() override;

private:
    std::unique_ptr<Engine::LanBroadcast> _sender, _receiver;
    IUdpStateListener* _listener = nullptr;
    std::string _rawGuid;
    double _lastStateTimestamp = 0;
};

}  // namespace Vantor::Cubora
