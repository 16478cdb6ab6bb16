#include "frame/settings/DeviceAnalyzer.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "frame/CPUAnalyzer.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

constexpr const char* PerformanceKey = "DeviceTotalPerformance";
constexpr const char* MemoryKey = "SystemMemorySize";
constexpr const char* ChosenKey = "PerformanceAfterTests";  // the player has chosen a class

// Models that report less than they have.
struct SpecialModel {
    const char* name;
    int memory;  // MB
};
constexpr SpecialModel SpecialModels[] = {{"SM-G960", 4096}, {"SM-G965", 6144}};

static std::unique_ptr<DeviceAnalyzer> Analyzer;
// The next run of the engine may have another store.
[[maybe_unused]] static const bool Registered =
    Engine::RegisterSystem({Engine::Phase::Events, 1000, nullptr, nullptr, [] { Analyzer = nullptr; }});

DeviceAnalyzer& DeviceAnalyzer::Instance() {
    if (!Analyzer) Analyzer.reset(new DeviceAnalyzer);
    return *Analyzer;
}

DeviceAnalyzer::DeviceAnalyzer() {
    namespace Store = Engine::Preferences;
    if (!Store::Has(ChosenKey)) {
        CalculatePerformance("Tests calculated. Your device is defined as ");
        return;
    }
    int stored = Store::GetInt(PerformanceKey);
    _totalPerformance = static_cast<DevicePerformance>(std::clamp(stored, -1, 2));
    _systemMemorySize = Store::GetInt(MemoryKey);
}

void DeviceAnalyzer::CalculatePerformance(const std::string& message) {
    _systemMemorySize = Engine::Device::SystemMegabytes();
    auto graphics = RateGraphics(Engine::Device::GraphicsMegabytes());
    auto memory = RateMemory(_systemMemorySize);
    auto processor =
        std::min(RateCores(Engine::Device::ProcessorCount()), CPUAnalyzer::GetCPUPerformanceLevel(CPUTestType::MATH));
    _totalPerformance = std::min({graphics, memory, processor});
    Engine::Log::Info(fmt::format("PERFORMANCE TESTS. Graphics: {}. Memory: {}. CPU:{}. Total:{}.", ToString(graphics),
                                  ToString(memory), ToString(processor), ToString(_totalPerformance)));
    for (const SpecialModel& model : SpecialModels) {
        if (Engine::Device::Model().find(model.name) == std::string::npos) continue;
        _totalPerformance = DevicePerformance::High;
        _systemMemorySize = model.memory;
    }
    Engine::Preferences::SetInt(PerformanceKey, static_cast<int>(_totalPerformance));
    Engine::Preferences::SetInt(MemoryKey, _systemMemorySize);
    Engine::Preferences::Save();
    Engine::Log::Info(message + ToString(_totalPerformance));
}

DevicePerformance DeviceAnalyzer::RateGraphics(int megabytes) {
    if (megabytes < 257) return DevicePerformance::Low;
    return megabytes <= 512 ? DevicePerformance::Medium : DevicePerformance::High;
}

DevicePerformance DeviceAnalyzer::RateMemory(int megabytes) {
    if (megabytes < 1000) return DevicePerformance::ExtraLow;
    if (megabytes < 1500) return DevicePerformance::Low;
    return megabytes <= 2048 ? DevicePerformance::Medium : DevicePerformance::High;
}

DevicePerformance DeviceAnalyzer::RateCores(int count) {
    if (count < 3) return DevicePerformance::Low;
    return count == 3 ? DevicePerformance::Medium : DevicePerformance::High;
}

}  // namespace Vantor::Cubora
