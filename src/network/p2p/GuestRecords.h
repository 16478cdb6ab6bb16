#pragma once
#include <map>
#include <optional>
#include <string>

#include "network/p2p/SharedContents.h"
#include "shared/types/ItemData.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

// What guests own, as the host saves it. Whoever changes the world sends his record right behind, so until that is here
// the world isn't saved: things would be there twice, or nowhere. And until a guest has heard who was first at a
// container, his records tell what he thought that he had, and are put right here. Main thread.
class GuestRecords {
public:
    using Stacks = SharedContents::Stacks;
    // Seconds. Who was killed in between sends nothing.
    static constexpr double LongestWait = 1;

    // He moved this between himself and a container. His record follows at once: he may be killed before he tells more.
    static void Move(std::vector<ItemData>& inventory, const Stacks& gave, const Stacks& got);
    // He changed something.
    void OnChange(const std::string& guest);
    // The same in a container: he thinks that he had one in return, but he gets the other. Or more, of which he has yet
    // to hear.
    void OnDeed(const std::string& guest, Stacks had, Stacks gets, bool getsMore = false);
    // Whether what his records say may have to be put right.
    bool HasDeeds(const std::string& guest) const;
    // His record came, in which the last so many of his deeds are as he thinks; without a number, those since the one
    // before.
    void OnRecord(const std::string& guest, PlayerData& record, std::optional<size_t> unsettled);
    void Forget(const std::string& guest) { _guests.erase(guest); }
    void Clear() { _guests.clear(); }
    // Or somebody thinks that he has what another took before him.
    bool AreAwaited() const;

private:
    struct Deed {
        double At;  // on the stopwatch
        Stacks Had, Gets;
        bool IsQuarrel;  // what he took too late, he may have put away elsewhere before he hears so
    };
    struct Guest {
        std::optional<double> AwaitedSince;  // on the stopwatch
        std::vector<Deed> Deeds;             // that he may not know the end of
        size_t NewDeeds = 0;                 // since his last record
    };
    std::map<std::string, Guest> _guests;
};

}  // namespace Vantor::Cubora
