#pragma once
#include <unordered_map>
#include <unordered_set>

#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Furnaces, brewing stands and campfires work on each device of a hosted world by themselves, and what a player does
// meets every one of them at another moment of its work. So the host's counts: a while after the last change he sends
// it to everybody, and once more when that came back. The second holds whatever was done before the first; with nothing
// heard in between it is the truth, and guests take it. In the same way he tells of any container whose contents he
// learned late. All of it in the normal world. Main thread.
class SharedMachines {
public:
    void Clear();
    // What somebody did to the block there was heard, or the host's has finished something. Void: whatever stands
    // there.
    void OnChange(Vector3i place, ItemId block);
    // Whether the host is about to tell what it holds.
    bool IsPending(Vector3i place) const { return _records.contains(place); }
    // The host's was heard. True when a guest is to take it over.
    bool OnRecord(Vector3i place);
    // Of the host: sends what is due.
    void Step();

private:
    struct Record {
        ItemId Block;
        double Due = 0;     // on the stopwatch
        int TimesSent = 0;  // since the last change
        bool IsUnderway = false;
    };

    static bool Send(Vector3i place, Record& record);

    std::unordered_map<Vector3i, Record> _records;  // of the host
    std::unordered_set<Vector3i> _unchanged;        // of a guest: since the host's last record
};

}  // namespace Vantor::Cubora
