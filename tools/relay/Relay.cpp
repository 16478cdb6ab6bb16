// Runs a relay for the hosted worlds of many games: relay PORT. Ends with SIGINT or SIGTERM.
#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "network/transport/relay/Host.h"

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "relay PORT\n");
        return 2;
    }
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    Vantor::Cubora::Relay::Host host(std::make_shared<Vantor::Orbweave::DefaultTcpLogger>());
    if (!host.Start("", std::atoi(arguments[1]))) {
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
