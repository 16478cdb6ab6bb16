#pragma once
#include <atomic>
#include <string>
#include <thread>
#include <vector>

#include "engine/core/Event.h"

namespace Engine {

// Finds other devices on the local network: one side repeats a short text, the other reports what it hears.
class LanBroadcast {
public:
    static constexpr int Port = 7227;
    static constexpr float RepeatSeconds = 5;
    static constexpr size_t LongestText = 10'003;

    // With a multicast group, texts go only there, and are heard from there too: some networks drop broadcasts.
    explicit LanBroadcast(int port = Port, std::string group = "") : _port(port), _group(std::move(group)) {}
    ~LanBroadcast() { Stop(); }

    // Goes to each network that the device is in. Programs on this device hear it too, also without a network.
    bool StartServer(const std::string& text, float repeatSeconds = RepeatSeconds);
    bool StartClient();
    void Stop();
    bool Running() const { return _thread.joinable(); }

    // The sender's address and the text. Main thread.
    Event<const std::string&, const std::string&> received;

    // This device's address for others: where its way out begins, else the likeliest; "127.0.0.1" without a network.
    static std::string OwnAddress();
    static std::vector<std::string> OwnAddresses();
    // The one that looks most like a home's network.
    static std::string HomeAddress(const std::vector<std::string>& addresses);

private:
    bool Open();
    void Send(const std::string& text, const std::string& target, const std::string& own) const;
    int _port;
    std::string _group;
    int _socket = -1;
    int _wake[2] = {-1, -1};
    std::thread _thread;
};

}  // namespace Engine
