/*
 * Turns a list of launch arguments into a filled structure. ExtractArguments asks the helpers for
 * one name after another and stops at the first required value that is missing or malformed;
 * IsArgumentsExists is set only at the end, so it tells a full result from a partial one.
 */
#include "frame/spare/CommandLineArguments.h"

#include <arpa/inet.h>

#include <algorithm>
#include <charconv>

#include "engine/platform/Device.h"
#include "engine/text/LowerCase.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

using Extractor = CommandLineArgumentsExtractor;

// The whole text must be a number that fits 32 bits: " 42 " gives 42, while "42x", an empty text
// and 3000000000 give nothing.
static std::optional<int32_t> NumberOf(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    int32_t number = 0;
    auto read = std::from_chars(text.begin(), text.end(), number);
    if (read.ec != std::errc() || read.ptr != text.end()) return std::nullopt;
    return number;
}

std::optional<std::string> Extractor::ExtractCommandLineArgument(const Arguments& arguments, const std::string& name) {
    // Stops one short of the end, because a name in last place has no value. The first match wins.
    for (size_t i = 0; i + 1 < arguments.size(); i++) {
        if (Engine::LowerCase(arguments[i]) == Engine::LowerCase(name)) return Engine::LowerCase(arguments[i + 1]);
    }
    return std::nullopt;
}

int32_t Extractor::ExtractIntCommandLineArgument(const Arguments& arguments, const std::string& name) {
    // A missing argument becomes an empty text, so it is logged and answered like a malformed one.
    auto number = NumberOf(ExtractCommandLineArgument(arguments, name).value_or(""));
    if (!number) DebugVantor::Log("Invalid " + name);
    return number.value_or(0);
}

std::vector<int32_t> Extractor::ExtractIntsCommandLineArgument(const Arguments& arguments, const std::string& name) {
    std::string text = ExtractCommandLineArgument(arguments, name).value_or("");
    std::vector<int32_t> numbers;
    for (size_t start = 0; start <= text.size();) {
        // Without the min, the last piece would give npos, and end + 1 would wrap to 0 and start
        // over. For "7777_7778" start goes 0, 5, 10 and the loop ends.
        size_t end = std::min(text.find('_', start), text.size());
        if (int32_t number = NumberOf(text.substr(start, end - start)).value_or(0)) numbers.push_back(number);
        start = end + 1;
    }
    return numbers;
}

std::string Extractor::ExtractIpCommandLineArgument(const Arguments& arguments, const std::string& name) {
    std::string text = ExtractCommandLineArgument(arguments, name).value_or("");
    for (int family : {AF_INET, AF_INET6}) {
        // The larger of the two address types, so it has room for either family.
        in6_addr address;
        char usual[INET6_ADDRSTRLEN];
        if (inet_pton(family, text.c_str(), &address) == 1) return inet_ntop(family, &address, usual, sizeof usual);
    }
    DebugVantor::Log("Invalid " + name);
    return {};
}

CommandLineArguments Extractor::ExtractArguments() {
    return ExtractArguments(Engine::Device::CommandLine());
}

CommandLineArguments Extractor::ExtractArguments(const Arguments& arguments) {
    for (const std::string& argument : arguments) DebugVantor::Log(argument);
    CommandLineArguments result;
    auto value = [&](const char* name) { return ExtractCommandLineArgument(arguments, name).value_or(""); };
    auto incomplete = [&](const char* reason) {
        DebugVantor::Log(reason);
        // Returns a copy with what was read so far.
        return result;
    };
    if (arguments.empty()) return result;
    result.EngineServerPorts = ExtractIntsCommandLineArgument(arguments, "-server_port");
    if (result.EngineServerPorts.empty()) return incomplete("Invalid port");
    result.EngineServerHost = ExtractIpCommandLineArgument(arguments, "-server_ip");
    if (result.EngineServerHost.empty()) return incomplete("Invalid address");
    result.BridgeHost = value("-bridge_host");
    if (result.BridgeHost.empty()) DebugVantor::Log("No bridge host");
    result.UUID = value("-uuid");
    if (result.UUID.empty()) return incomplete("Invalid uuid");
    // A lower-case comparison is enough, since values arrive in lower case.
    result.IsConsoleIO = value("-io") == "console";
    result.IsArgumentsExists = true;
    return result;
}

}  // namespace Vantor::Cubora
