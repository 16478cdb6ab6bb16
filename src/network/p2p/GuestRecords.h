#pragma once
#include <map>
#include <optional>
#include <string>
#include <unordered_map>

#include "network/p2p/SharedContents.h"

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

    // He changed something.
    void OnChange(const std::string& guest);
    // The same in a container: he thinks that he had one in return, but he gets the other.
    void OnDeed(const std::string& guest, Stacks had, Stacks gets);
    // Whether what his records say may have to be put right.
    bool HasDeeds(const std::string& guest) const;
    // His record came, in which the last so many of his deeds are as he thinks; without a number, those since the one
    // before.
    void OnRecord(const std::string& guest, PlayerData& record, std::optional<size_t> unsettled);
    // A guest changed a container in land that the host hasn't loaded, and is asked what it holds now.
    void OnAsked(Vector3i container);
    void OnAnswered(Vector3i container) { _asked.erase(container); }
    void Forget(const std::string& guest) { _guests.erase(guest); }
    void Clear();
    // Or somebody thinks that he has what another took before him. Who was killed in between sends nothing, so this
    // lasts a second at most.
    bool AreAwaited() const;

private:
    struct Deed {
        double At;  // on the stopwatch
        Stacks Had, Gets;
    };
    struct Guest {
        std::optional<double> AwaitedSince;  // on the stopwatch
        std::vector<Deed> Deeds;             // that he may not know the end of
        size_t NewDeeds = 0;                 // since his last record
    };
    std::map<std::string, Guest> _guests;
    std::unordered_map<Vector3i, double> _asked;  // since then, on the stopwatch
};

}  // namespace Vantor::Cubora
