/*
 * Keeps waiting downloads in queues by priority, serves the smallest value first and drops
 * repeated requests together with their callbacks.
 */
#include "network/sharing/downloads/DownloadQueue.h"

#include <algorithm>

namespace Vantor::Cubora {

void DownloadQueue::Add(DowloadData request, DownloadPriority priority) {
    auto isSame = [&](const DowloadData& waiting) { return waiting.Id == request.Id; };
    bool waits = false;
    for (auto& [level, queue] : _queues) {
        // An id waiting at Caching and asked for at InfoViewer moves up to 20; the other way
        // round, the new request is dropped.
        const bool bothInBackground = std::min(level, priority) > DownloadPriority::Player;
        if (bothInBackground && level > priority) std::erase_if(queue, isSame);
        if (bothInBackground || level == priority) waits |= std::ranges::any_of(queue, isSame);
    }
    std::erase_if(_queues, [](const auto& level) { return level.second.empty(); });
    if (!waits) _queues[priority].push_back(std::move(request));
}

DowloadData DownloadQueue::TakeNext() {
    // Needs a waiting request; callers check IsEmpty first.
    std::deque<DowloadData>& queue = _queues.begin()->second;
    DowloadData next = std::move(queue.front());
    queue.pop_front();
    if (queue.empty()) _queues.erase(_queues.begin());
    return next;
}

}  // namespace Vantor::Cubora
