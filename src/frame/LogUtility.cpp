#include "frame/LogUtility.h"

#include <cxxabi.h>
#include <fmt/chrono.h>

#include <ctime>
#include <fstream>
#include <memory>
#include <mutex>

#include "common/PathHelper.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

namespace {
constexpr int StringsToWrite = 100;
constexpr size_t MostBytes = 1 << 20;  // while there is no world to write to

std::mutex Lock;
std::string Gathered;
int Events = 0;

void Append(const std::string& name, const std::string& description) {
    std::lock_guard lock(Lock);
    if (Gathered.size() > MostBytes) return;
    Gathered += fmt::format("{:%Y%m%d%H%M%S};{};{};\n", fmt::gmtime(std::time(nullptr)), name, description);
}
}  // namespace

void LogUtility::Log(const std::exception& error, const std::string& description) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> type(abi::__cxa_demangle(typeid(error).name(), nullptr, nullptr, &status),
                                                std::free);
    Append(type ? type.get() : "exception", description);
}

void LogUtility::Log(const std::string& eventName, const std::string& description) {
    Append(eventName, description);
    WriteToFile(false);
}

void LogUtility::WriteToFile(bool forced) {
    std::lock_guard lock(Lock);
    if (++Events < StringsToWrite && !forced) return;
    const IServiceLocator* locator = IServiceLocator::Instance();
    const GameData* data = locator ? locator->GameData() : nullptr;
    if (!data || Gathered.empty()) return;
    const WorldData& world = data->WorldData;
    std::ofstream file(PathHelper::WorldPath(world.WorldName, world.WorldId) + fmt::format("/{}.log", world.WorldId),
                       std::ios::app);
    if (!(file << Gathered << std::flush)) return;  // the next call tries again
    Gathered.clear();
    Events = 0;
}

}  // namespace Vantor::Cubora
