#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Cubora {

constexpr size_t DefaultDownloadLimit = 64 << 20;

// What a download reports. The caller polls `Completed`, which comes in every case; the rest is read after that.
template <class T>
struct DownloadResult {
    std::atomic<bool> Completed{false};
    bool Cancelled = false;  // stopped by the caller, or not finished
    T Result;                // empty on failure
    std::string Error;
    bool TimeOutReached = false;
    size_t SizeLimit = DefaultDownloadLimit;  // bytes; more is an error

    void Copy(const DownloadResult& other) {
        const bool completed = other.Completed;
        Cancelled = other.Cancelled;
        Result = other.Result;
        Error = other.Error;
        TimeOutReached = other.TimeOutReached;
        Completed = completed;
    }
    std::string ToString() const {
        auto text = [](bool flag) { return std::string(flag ? "True" : "False"); };
        return "Completed: " + text(Completed) + ", Cancelled: " + text(Cancelled) + ", Error: " + Error +
               ", TimeOutReached: " + text(TimeOutReached) + ", Result is null: " + text(Result.empty());
    }
};

using DataDownload = std::shared_ptr<DownloadResult<std::vector<uint8_t>>>;
using StringDownload = std::shared_ptr<DownloadResult<std::string>>;

}  // namespace Vantor::Cubora
