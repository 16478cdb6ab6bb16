// Runs a relay for the hosted worlds of many games: relay PORT. Ends with SIGINT or SIGTERM.
#include <charconv>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "network/transport/relay/Host.h"

int main(int count, char** arguments) {
    int port = 0;
    const std::string_view given = count == 2 ? arguments[1] : "";
    const auto [end, error] = std::from_chars(given.begin(), given.end(), port);
    if (error != std::errc() || end != given.end()) {
        std::fputs("relay PORT\nPasses on what players in open worlds tell each other, until it is stopped.\n", stderr);
        return 2;
    }
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    Vantor::Cubora::Relay::Host host(std::make_shared<Vantor::Orbweave::DefaultTcpLogger>());
    if (!host.Start("", port)) {
        std::fprintf(stderr, "%s\n", host.Error().c_str());
        return 1;
    }
    std::printf("Listening on port %d\n", host.Port());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    // Without goodbyes: the players find the line broken, not their host gone, and come back to the next relay.
    std::_Exit(0);
}
