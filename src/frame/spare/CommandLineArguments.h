#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// The launch arguments of a server without a screen.
struct CommandLineArguments {
    bool IsArgumentsExists = false;  // all that are needed, and well-formed
    std::string EngineServerHost;
    std::vector<int32_t> EngineServerPorts;
    std::string BridgeHost;
    std::string UUID;
    bool IsConsoleIO = false;
};

// Names count in either case; values come in lower case.
//
//     -server_port 7777_7778 -server_ip 10.0.0.5 -uuid 4711 [-bridge_host NAME] [-io console]
class CommandLineArgumentsExtractor {
public:
    using Arguments = std::vector<std::string>;

    // Of this process.
    static CommandLineArguments ExtractArguments();
    static CommandLineArguments ExtractArguments(const Arguments& arguments);

    // What follows the name.
    static std::optional<std::string> ExtractCommandLineArgument(const Arguments& arguments, const std::string& name);
    // 0 for what isn't a number.
    static int32_t ExtractIntCommandLineArgument(const Arguments& arguments, const std::string& name);
    // Of "7777_7778"; zeros and what isn't a number are left out.
    static std::vector<int32_t> ExtractIntsCommandLineArgument(const Arguments& arguments, const std::string& name);
    // In its usual form; empty when it isn't an address.
    static std::string ExtractIpCommandLineArgument(const Arguments& arguments, const std::string& name);
};

}  // namespace Vantor::Cubora
