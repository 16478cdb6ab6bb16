/*
 * Sorts the device into a performance class and remembers it in the preferences. The first call of
 * Instance() gathers the hardware figures, and the constructor either measures or takes over the
 * stored class and memory size. Measuring takes the weakest of graphics, memory and processor,
 * then lets the table of special models overrule the result before it is stored.
 */
#include "frame/settings/DeviceAnalyzer.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "frame/CPUAnalyzer.h"
#include "frame/records/FixedConstants.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace Store = Engine::Preferences;

constexpr const char* PerformanceKey = "DeviceTotalPerformance";
constexpr const char* MemoryKey = "SystemMemorySize";

// Models that report less than they have.
struct SpecialModel {
    const char* name;
    int memory;  // MB
};
// Names are matched as part of the reported model, so "SM-G960F" finds the first entry and gets
// High and 4096 MB, whatever was measured.
constexpr SpecialModel SpecialModels[] = {{"SM-G960", 4096}, {"SM-G965", 6144}};

static std::unique_ptr<DeviceAnalyzer> Analyzer;
// The next run of the engine may have another store.
[[maybe_unused]] static const bool DeviceAnalyzerRegistered =
    Engine::RegisterSystem({Engine::Phase::Events, 1000, nullptr, nullptr, [] { Analyzer = nullptr; }});

DeviceAnalyzer& DeviceAnalyzer::Instance() {
    using namespace Engine::Device;
    if (!Analyzer) {
        Analyzer = std::make_unique<DeviceAnalyzer>(
            Hardware{Model(), GraphicsMegabytes(), SystemMegabytes(), ProcessorCount()});
    }
    return *Analyzer;
}

void DeviceAnalyzer::SetInstance(std::unique_ptr<DeviceAnalyzer> analyzer) {
    // Passing null makes the next Instance() build a new analyzer from the platform's figures.
    Analyzer = std::move(analyzer);
}

DeviceAnalyzer::DeviceAnalyzer(Hardware hardware) : _hardware(std::move(hardware)) {
    // Without this key the stored class and memory size are not read but measured and overwritten.
    if (!Store::Has(Constants::PerformanceAfterTests)) {
        CalculatePerformance("Tests calculated. Your device is defined as ");
        return;
    }
    // Clamped before the cast, so that a stored number outside the range can't become an unknown
    // class: 7 turns into 2.
    _totalPerformance = static_cast<DevicePerformance>(std::clamp(Store::GetInt(PerformanceKey), -1, 2));
    _systemMemorySize = Store::GetInt(MemoryKey);
    _isPerformanceAnalyzed = true;
}

void DeviceAnalyzer::CalculatePerformance(const std::string& message) {
    _systemMemorySize = _hardware.SystemMemorySize;
    _totalPerformance = GetTotalPerformance();
    // Has to come after the two assignments above, which would undo its corrections, and before
    // the storing below.
    RecalculatePerformanceForSpecialCases();
    _isPerformanceAnalyzed = true;
    Store::SetInt(PerformanceKey, static_cast<int>(_totalPerformance));
    Store::SetInt(MemoryKey, _systemMemorySize);
    Engine::Log::Info(message + ToString(_totalPerformance));
    Store::Save();
}

void DeviceAnalyzer::RecalculatePerformanceForSpecialCases() {
    for (const SpecialModel& model : SpecialModels) {
        if (_hardware.Model.find(model.name) == std::string::npos) continue;
        _totalPerformance = DevicePerformance::High;
        _systemMemorySize = model.memory;
        return;
    }
}

DevicePerformance DeviceAnalyzer::GetTotalPerformance() const {
    auto graphics = GetGraphicsPerformance(), memory = GetMemoryPerformance(), processor = GetCPUPerformance();
    // Compares the enumerators by value, so DevicePerformance must keep weaker classes below
    // stronger ones. With 512 MB of graphics memory, 3000 MB of system memory and a High
    // processor, the total is Medium.
    auto total = std::min({graphics, memory, processor});
    Engine::Log::Info(fmt::format("PERFORMANCE TESTS. Graphics: {}. Memory: {}. CPU:{}. Total:{}.", ToString(graphics),
                                  ToString(memory), ToString(processor), ToString(total)));
    return total;
}

DevicePerformance DeviceAnalyzer::GetGraphicsPerformance() const {
    if (_hardware.GraphicsMemorySize <= 256) return DevicePerformance::Low;
    return _hardware.GraphicsMemorySize <= 512 ? DevicePerformance::Medium : DevicePerformance::High;
}

DevicePerformance DeviceAnalyzer::GetMemoryPerformance() const {
    // The first two limits are exclusive and the last is inclusive: 999 gives ExtraLow, 1000 Low,
    // 1500 and 2048 Medium, 2049 High.
    if (_hardware.SystemMemorySize < 1000) return DevicePerformance::ExtraLow;
    if (_hardware.SystemMemorySize < 1500) return DevicePerformance::Low;
    return _hardware.SystemMemorySize <= 2048 ? DevicePerformance::Medium : DevicePerformance::High;
}

DevicePerformance DeviceAnalyzer::GetCPUPerformance() const {
    // Runs the math test at each call, as no result is kept here; many cores can't make up for a
    // slow one.
    return std::min(GetCPUPerformanceBasedOnCoresCount(), GetCPUPerformanceBasedOnMathTest());
}

DevicePerformance DeviceAnalyzer::GetCPUPerformanceBasedOnCoresCount() const {
    // The count alone never gives ExtraLow: two cores are Low, three Medium, four High.
    if (_hardware.ProcessorCount < 3) return DevicePerformance::Low;
    return _hardware.ProcessorCount == 3 ? DevicePerformance::Medium : DevicePerformance::High;
}

DevicePerformance DeviceAnalyzer::GetCPUPerformanceBasedOnMathTest() {
    return CPUAnalyzer::GetCPUPerformanceLevel(CPUTestType::MATH);
}

DevicePerformance DeviceAnalyzer::GetCPUPerformanceBasedOnSortingTest() {
    return CPUAnalyzer::GetCPUPerformanceLevel(CPUTestType::SORTING);
}

}  // namespace Vantor::Cubora
