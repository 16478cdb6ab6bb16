#pragma once
#include <deque>
#include <functional>
#include <map>
#include <string>

#include "network/sharing/downloads/DownloadOutcome.h"

namespace Vantor::Cubora {

struct DowloadData {
    std::string Id;
    std::function<void()> Action;  // starts the transfer
};

// The downloads that wait: by priority, and within one in the order of asking.
class DownloadQueue {
public:
    // An entry waits once at a priority. In the background it waits once altogether, at the best one asked for.
    void Add(DowloadData request, DownloadPriority priority);
    DowloadData TakeNext();
    bool IsEmpty() const { return _queues.empty(); }
    void Clear() { _queues.clear(); }

private:
    std::map<DownloadPriority, std::deque<DowloadData>> _queues;  // none is empty
};

}  // namespace Vantor::Cubora
