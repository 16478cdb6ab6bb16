#pragma once
#include <atomic>
#include <string>
#include <thread>

#include "engine/core/Event.h"

namespace Engine {

// Finds other devices on the local network: one side repeats a short text, the other reports what it hears.
class LanBroadcast {
public:
    static constexpr int Port = 7227;
    static constexpr float RepeatSeconds = 5;
    static constexpr size_t LongestText = 1024;

    explicit LanBroadcast(int port = Port, std::string target = "255.255.255.255")
        : _port(port), _target(std::move(target)) {}
    ~LanBroadcast() { Stop(); }

    bool StartServer(const std::string& text);
    bool StartClient();
    void Stop();
    bool Running() const { return _thread.joinable(); }

    // The sender's address and the text. Main thread.
    Event<const std::string&, const std::string&> received;

    // This device's address on its network, from the interfaces; "127.0.0.1" without one.
    static std::string OwnAddress();

private:
    bool Open();
    int _port;
    std::string _target;
    int _socket = -1;
    int _wake[2] = {-1, -1};
    std::thread _thread;
};

}  // namespace Engine
