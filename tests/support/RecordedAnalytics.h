#pragma once
#include <fmt/format.h>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Engine.h"
#include "services/outside/AnalyticsServices.h"

namespace Vantor::Cubora {

// Stands behind both analytics services while it lives, and keeps what reaches them. Make it before StartProgram.
class RecordedAnalytics : public MobileAnalyticsService, public GameAnalyticsService {
public:
    using Lines = std::vector<std::string>;

    RecordedAnalytics() {
        MobileAnalyticsService::Install(this);
        GameAnalyticsService::Install(this);
    }
    ~RecordedAnalytics() override {
        MobileAnalyticsService::Install(nullptr);
        GameAnalyticsService::Install(nullptr);
    }

    // Those of the mobile analytics that begin so, taken off the record: "Quest_Get Game_Type='Survival' Quest_Id=7".
    Lines Events(const std::string& beginning = "") { return Take(_events, beginning); }
    // The same of game analytics: "Quest : Get : 7", and with a value "CustomItems : Build = 12".
    Lines Reports(const std::string& beginning = "") { return Take(_reports, beginning); }

    std::string MissingDependencies;
    int64_t SessionId = -1;  // of the last event

private:
    void CheckAndFixDependencies(std::function<void(const std::string&)> answer) override {
        answer(MissingDependencies);
    }
    void LogEvent(const std::string& name, const AnalyticsParameters& parameters) override {
        std::lock_guard lock(_lock);
        std::string line = name;
        for (const auto& [key, value] : parameters) {
            if (key == "Session_Id") {
                SessionId = std::get<int64_t>(value.held);
            } else if (auto* text = std::get_if<std::string>(&value.held)) {
                line += fmt::format(" {}='{}'", key, *text);
            } else if (auto* number = std::get_if<int64_t>(&value.held)) {
                line += fmt::format(" {}={}", key, *number);
            } else {
                line += fmt::format(" {}={:.1f}", key, std::get<double>(value.held));
            }
        }
        _events.push_back(line);
    }
    void NewDesignEvent(const std::string& id, std::optional<float> value) override {
        Engine::AssertMainThread();
        _reports.push_back(value ? fmt::format("{} = {:.0f}", id, *value) : id);
    }
    Lines Take(Lines& record, const std::string& beginning) {
        Engine::Settle();
        std::lock_guard lock(_lock);
        Lines taken, left;
        for (std::string& line : record) (line.starts_with(beginning) ? taken : left).push_back(std::move(line));
        record = std::move(left);
        return taken;
    }

    std::mutex _lock;
    Lines _events, _reports;
};

}  // namespace Vantor::Cubora
