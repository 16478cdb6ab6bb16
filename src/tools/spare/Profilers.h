#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

namespace Vantor::Cubora {

// Marks stretches of work for a profiler. This build records nothing: the markers cost nothing on any thread.
struct CuboraProfiler {
    static void BeginSample(std::string_view name) {}
    static void EndSample(std::string_view name = {}) {}
};

enum class SampleOrder : int32_t { None, Time, AvgTime, MaxTime, Name };

// A table of samples and its report. This build records nothing, so the table stays empty.
class CustomProfiler : public CuboraProfiler {
public:
    struct Sample {
        std::string Name;
        int64_t Start = 0;
        double Time = 0;  // in milliseconds, like Max
        int32_t Count = 0;
        double Max = 0;
    };

    static CustomProfiler& I();

    void ResetSample(const std::string& name);
    void ResetAllSamples() {}
    std::optional<std::string> PrintSample(std::string_view name) const { return std::nullopt; }
    void PrintAllSamples(SampleOrder order, SampleOrder order2 = SampleOrder::None) const {}
    std::string GetSampleString(const Sample& sample) const;

    // What reports are sorted by.
    static double PredicateSelectorTime(const Sample& sample) { return sample.Time; }
    static double PredicateSelectorAvgTime(const Sample& sample) {
        return sample.Count < 1 ? 0 : sample.Time / sample.Count;
    }
    static double PredicateSelectorMaxTime(const Sample& sample) { return sample.Max; }
    static std::string PredicateSelectorName(const Sample& sample) {
        return sample.Name.substr(0, sample.Name.find(':'));
    }

private:
    std::mutex _lock;
    std::map<std::string, Sample> _samples;
    int64_t _startTime = 0;  // in the clock's ticks
};

}  // namespace Vantor::Cubora
