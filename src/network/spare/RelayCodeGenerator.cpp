/*
 * Writes C++ source as text: listener fields, a function that registers a listener and one that
 * dispatches a message. The event classes are found by making an event for each number and asking
 * for its type name. GenerateEventListeners adds each class to all three parts in one pass with
 * the same identifiers, so the parts agree.
 */
#include "network/spare/RelayCodeGenerator.h"

#include <fmt/format.h>

#include "common/TypeName.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

std::vector<std::string> RelayCodeGenerator::FindAllDerivedTypes() {
    constexpr int64_t MostKinds = 256;
    std::vector<std::string> types;
    // Numbers that yield no event are skipped; one numbered 256 or more would be missed.
    for (int64_t kind = 0; kind < MostKinds; kind++)
        if (const auto event = NewRelayEvent(kind)) {
            const std::string name = TypeName(typeid(*event));
            // Cuts off the namespaces; without a colon rfind gives npos, and npos + 1 wraps to 0,
            // which keeps the whole name.
            types.push_back(name.substr(name.rfind(':') + 1));
        }
    return types;
}

std::string RelayCodeGenerator::GetTypedLocalValiable(const std::string& type) {
    std::string name = type;
    if (!name.empty()) name[0] = char(std::tolower(static_cast<unsigned char>(name[0])));
    return name;
}

std::string RelayCodeGenerator::GetTypedPrivateValiable(const std::string& type) {
    return "_" + GetTypedLocalValiable(type);
}

std::string RelayCodeGenerator::GetTypedMessageValiable(const std::string& type) {
    constexpr std::string_view Ending = "Event";
    std::string name = GetTypedLocalValiable(type);
    // Case matters: "EventLogEvent" arrives as "eventLogEvent" and ends as "eventLog".
    for (size_t at; (at = name.find(Ending)) != std::string::npos;) name.erase(at, Ending.size());
    return name;
}

std::string RelayCodeGenerator::GenerateEventListeners() {
    std::string fields, registration, dispatcher;
    for (const std::string& type : FindAllDerivedTypes()) {
        const std::string field = GetTypedPrivateValiable(type) + "Listener";
        const std::string message = GetTypedMessageValiable(type);
        fields += fmt::format("static IRelayMessageListener<{}>* {} = nullptr;\n", type, field);
        registration +=
            fmt::format("    if constexpr (std::is_same_v<T, {0}>) {{ {1} = listener; return; }}\n", type, field);
        // In the generated code, a match without a registered listener falls through to the later
        // tests and at last to the log line.
        dispatcher += fmt::format(
            "    if (auto* {0} = dynamic_cast<const {1}*>(&message); {0} && {2}) return {2}->OnEvent(*{0});\n", message,
            type, field);
    }
    // These literals don't pass through fmt here, so their braces are single and {0} is left for
    // the generated code to fill.
    return fields + "\ntemplate <class T>\nvoid RegisterEventListener(IRelayMessageListener<T>* listener) {\n" +
           registration + "}\n\nvoid OnMessageReceived(const RelayMessageEvent& message) {\n" + dispatcher +
           "    DebugVantor::Log(fmt::format(\"Can't find listener of type {0}\", TypeName(typeid(message))));\n}\n";
}

}  // namespace Vantor::Cubora
