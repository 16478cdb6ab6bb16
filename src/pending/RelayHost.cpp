/*
 * Keeps the logger and limits in a Host that does not listen: Start returns false, and the state
 * queries return matching constants without calling Pending.
 */
#include "network/transport/relay/Host.h"
#include "pending/Pending.h"

namespace Vantor::Cubora::Relay {

// Gives Server a complete, empty definition ahead of Host's constructor and destructor.
class Server {};

Host::Host(std::shared_ptr<Orbweave::ITcpLogger> log, Limits limits) : _log(std::move(log)), _limits(limits) {}
Host::~Host() = default;

bool Host::Start(const std::string&, int32_t) {
    Pending("Relay::Host::Start");
    return false;
}
void Host::Stop() {
    Pending("Relay::Host::Stop");
}
bool Host::IsListening() const {
    return false;
}
std::string Host::Error() const {
    return "";
}
int32_t Host::Port() const {
    return 0;
}

}  // namespace Vantor::Cubora::Relay
