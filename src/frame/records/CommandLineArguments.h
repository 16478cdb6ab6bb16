#pragma once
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
    static CommandLineArguments ExtractArguments(const std::vector<std::string>& arguments);
    static std::optional<std::string> ExtractCommandLineArgument(const std::vector<std::string>& arguments,
                                                                 const std::string& name);
};

}  // namespace Vantor::Cubora
