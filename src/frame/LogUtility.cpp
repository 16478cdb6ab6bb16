/*
 * Collects log lines from all threads in one shared buffer and appends them to a file of the
 * current world. Lock guards the buffer, the name and the event count.
 */
#include "frame/LogUtility.h"

#include <fmt/chrono.h>

#include <ctime>
#include <mutex>

#include "common/PathHelper.h"
#include "engine/core/Diagnostics.h"
#include "frame/LogBuffer.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

namespace {
constexpr int StringsToWrite = 100;

std::mutex Lock;
LogBuffer SharedBuffer;
std::string NamedId;
int Events = 0;

// Takes Lock itself, so it must not be called with Lock held; the mutex isn't recursive.
void Append(const std::string& kind, const std::string& description, const std::string& place) {
    std::lock_guard lock(Lock);
    SharedBuffer.AddLine(
        fmt::format("{:%Y%m%d%H%M%S};{};{};{};", fmt::gmtime(std::time(nullptr)), kind, description, place));
}
}  // namespace

void LogUtility::InitPath(const std::string&, const std::string& worldId) {
    std::lock_guard lock(Lock);
    NamedId = worldId;
}

void LogUtility::Log(const std::exception& error, const std::string& description) {
    std::string type = Engine::TypeName(typeid(error));
    // Searches back from the first '<', so colons inside template arguments don't count:
    // "a::b<c::d>" becomes "b<c::d>".
    size_t scope = type.rfind(':', type.find('<'));
    Append(scope == std::string::npos ? type : type.substr(scope + 1), description, "");  // exceptions know no place
}

void LogUtility::Log(const std::string& eventName, const std::string& description) {
    std::string trace = Engine::StackTrace(1);
    Append(eventName, description, trace.substr(0, trace.find_first_of("\r\n")));
    WriteToFile(false);
}

void LogUtility::WriteToFile(bool forced) {
    std::lock_guard lock(Lock);
    if (++Events < StringsToWrite && !forced) return;
    const IServiceLocator* locator = IServiceLocator::Instance();
    const GameData* data = locator ? locator->GameData() : nullptr;
    // With no world to write for, the lines and the count stay, and the next event tries again.
    if (!data) return;
    const WorldData& world = data->WorldData;
    std::string name = (NamedId.empty() ? std::to_string(world.WorldId) : NamedId) + ".log";
    SharedBuffer.AppendTo(PathHelper::WorldFilePath(name, world.WorldName, world.WorldId));
    // Reset only after a successful write, so a throw also leaves the next event to retry.
    Events = 0;
}

}  // namespace Vantor::Cubora
