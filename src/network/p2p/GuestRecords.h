#pragma once
#include <map>
#include <string>

#include "network/p2p/SharedContents.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

// What guests own, as the host saves it. Whoever changes the world sends his record right behind, so until that is here
// the world isn't saved: things would be there twice, or nowhere. Main thread.
class GuestRecords {
public:
    using Stacks = SharedContents::Stacks;

    // He changed something: his record is about to tell that he had one in return, but he gets the other.
    void OnDeed(const std::string& guest, Stacks had = {}, Stacks gets = {});
    // It came.
    void OnRecord(const std::string& guest, PlayerData& record);
    void Clear() { _awaited.clear(); }
    // He got it on his own device, whose next record will hold it.
    static void Give(const std::string& guest, const Item& item);
    // Who was killed in between sends none, so this lasts a second at most; after quarrels over one thing, three.
    bool AreAwaited() const;

private:
    struct Awaited {
        double Since;  // on the stopwatch
        Stacks Had, Gets;
    };
    std::map<std::string, Awaited> _awaited;
    // Who took something too late tells of it until he hears so.
    double _quarrelSince = 0, _quarrelUntil = 0;
};

}  // namespace Vantor::Cubora
