// Runs the stand-ins of the game's servers by hand, so that people can play the minigames: gameserver [ADDRESS]
//
// They are small, and good for an afternoon among friends: coins are shared by all, and every start makes new accounts.
#include <csignal>
#include <cstdio>
#include <fstream>
#include <thread>

#include "engine/core/Engine.h"
#include "shared/types/Guid.h"
#include "support/MinigameServers.h"

using namespace Vantor::Cubora;

constexpr uint16_t ApiPort = 7780;
static volatile std::sig_atomic_t isAskedToEnd = 0;

// What a player's game needs to find them.
static void WriteAddresses(const MinigameServers& servers) {
    std::ofstream file("ServerAddresses.json");
    file << "{\n  \"api\": \"" << servers.SecureUrl() << "\",\n  \"developApi\": \"" << servers.SecureUrl()
         << "\",\n  \"apiKey\": \"" << StandInServer::Key() << "\",\n  \"clientId\": \"ironholm\"\n}\n";
}

int main(int count, char** arguments) {
    if (count > 1) StandInServer::Host = arguments[1];
    StandInServer::WantedPort = ApiPort;
    StandInServer::KeyFile = "gameserver-key.pem";
    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isAskedToEnd = 1; });
    Engine::Options options;
    options.assets = SOURCE_ASSETS;
    options.data = std::filesystem::temp_directory_path() / "ironholm-gameserver";
    Engine::Start(options);
    {
        MinigameServers servers;
        // An account of an earlier start must not pass for one of this.
        servers.LoginStart = "p" + Guid::NewGuid().ToString("N").substr(0, 5);
        for (const char* name : {"Rowan", "Hazel", "Bramble", "Fern", "Linden", "Sorrel", "Alder", "Clover"})
            servers.Names.push_back(name);
        WriteAddresses(servers);
        std::printf("The servers run at %s.\nGive each player's game the file ServerAddresses.json from this folder.\n",
                    StandInServer::Host.c_str());
        std::fflush(stdout);
        constexpr float Frame = 0.01f;
        for (auto next = std::chrono::steady_clock::now(); !isAskedToEnd;) {
            Engine::Step(Frame);
            next += std::chrono::milliseconds(10);
            std::this_thread::sleep_until(next);
        }
    }
    Engine::Stop();
}
