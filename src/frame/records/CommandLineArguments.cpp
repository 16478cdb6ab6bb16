/*
 * Turns a flat list of launch arguments into a checked record. ExtractArguments looks up each name
 * through ExtractCommandLineArgument, then passes ports and address through the two parsers. It
 * returns early at the first required value that is absent or malformed, which leaves
 * IsArgumentsExists false and the later fields at their defaults.
 */
#include "frame/records/CommandLineArguments.h"

#include <arpa/inet.h>

#include <algorithm>
#include <charconv>

#include "engine/text/LowerCase.h"

namespace Vantor::Cubora {

// "7777_7778"; what isn't a port is left out.
static std::vector<int32_t> PortsOf(const std::string& text) {
    std::vector<int32_t> ports;
    for (size_t start = 0; start <= text.size();) {
        // Without a further '_' find gives npos, which min cuts to the text's length; the last
        // part then ends the loop, as start becomes size + 1.
        size_t end = std::min(text.find('_', start), text.size());
        std::string part = text.substr(start, end - start);
        part.erase(std::remove(part.begin(), part.end(), ' '), part.end());
        int32_t port = 0;
        auto read = std::from_chars(part.data(), part.data() + part.size(), port);
        // The whole part must be consumed, so "7777x" is dropped although from_chars reads 7777
        // from it.
        if (read.ec == std::errc() && read.ptr == part.data() + part.size() && port != 0) ports.push_back(port);
        start = end + 1;
    }
    return ports;
}

// In its usual form; empty when it isn't an address.
static std::string AddressOf(const std::string& text) {
    for (int family : {AF_INET, AF_INET6}) {
        // An in6_addr has room for the address of either family.
        in6_addr address;
        char usual[INET6_ADDRSTRLEN];
        if (inet_pton(family, text.c_str(), &address) == 1) return inet_ntop(family, &address, usual, sizeof usual);
    }
    return {};
}

std::optional<std::string> CommandLineArgumentsExtractor::ExtractCommandLineArgument(
    const std::vector<std::string>& arguments, const std::string& name) {
    // Stops one short of the end: a name in last place has no value. The first match wins.
    for (size_t i = 0; i + 1 < arguments.size(); i++) {
        if (Engine::LowerCase(arguments[i]) == Engine::LowerCase(name)) return Engine::LowerCase(arguments[i + 1]);
    }
    return std::nullopt;
}

CommandLineArguments CommandLineArgumentsExtractor::ExtractArguments(const std::vector<std::string>& arguments) {
    auto value = [&](const char* name) { return ExtractCommandLineArgument(arguments, name).value_or(""); };
    CommandLineArguments result;
    result.EngineServerPorts = PortsOf(value("-server_port"));
    if (result.EngineServerPorts.empty()) return result;
    result.EngineServerHost = AddressOf(value("-server_ip"));
    if (result.EngineServerHost.empty()) return result;
    result.BridgeHost = value("-bridge_host");
    result.UUID = value("-uuid");
    if (result.UUID.empty()) return result;
    result.IsConsoleIO = value("-io") == "console";
    result.IsArgumentsExists = true;
    return result;
}

}  // namespace Vantor::Cubora
