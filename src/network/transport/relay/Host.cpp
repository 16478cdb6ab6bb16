/*
 * Owns at most one Server and passes questions on to it. Without one, the answers are those of a
 * relay that doesn't listen: deserted, port 0, no error and nothing unsent.
 */
#include "network/transport/relay/Host.h"

#include "network/transport/relay/Server.h"

namespace Vantor::Cubora::Relay {

Host::Host(std::shared_ptr<Orbweave::ITcpLogger> log, Limits limits) : _log(std::move(log)), _limits(limits) {}
// Defined here because destroying the `unique_ptr` needs the complete Server, which the header
// only declares.
Host::~Host() = default;

bool Host::Start(const std::string& ip, int32_t port) {
    // The old server must let go of its port first, as the new one may want the same.
    Stop();
    _server = std::make_unique<Server>(_log, _limits, ip, port);
    return IsListening();
}

void Host::Stop() {
    _server.reset();
}

bool Host::IsListening() const {
    return _server && _server->Error().empty();
}

bool Host::IsDeserted() const {
    return !_server || _server->IsDeserted();
}

std::string Host::Error() const {
    return _server ? _server->Error() : "";
}

int32_t Host::Port() const {
    return _server ? _server->Port() : 0;
}

size_t Host::UnsentTo(int64_t userId) const {
    return _server ? _server->UnsentTo(userId) : 0;
}

}  // namespace Vantor::Cubora::Relay
