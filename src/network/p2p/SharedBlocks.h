#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

#include "world/storage/CellChanges.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Item;

// Settles who was first where several players change the same cells. Each sees at once what he did, and tells what he
// found there and what he made of it. Everybody, he too, then makes the change in the one order that holds for all, but
// only where the kind of block that he found still stands. Else it never happened: he gives back what fell out, or gets
// back what he paid. So all end with the same, and each thing is had by one.
class SharedBlocks {
public:
    using Stacks = std::vector<std::shared_ptr<Item>>;
    using Cell = CellChange;
    // Cells that are changed together or not at all, as a door's halves are, or both ends of a fall.
    struct Deed {
        std::vector<Cell> Cells;
        Stacks Got = {}, Paid = {};
        std::vector<std::function<void()>> Then = {};  // what comes of it
    };

    struct Stake {
        Vector3iD Place;
        Stacks Got = {}, Paid = {};
        std::function<void()> Then = {};
    };

    // While one lives, what this thread changes belongs to a block that fell from that cell.
    class Landing {
    public:
        Landing(SharedBlocks& blocks, Vector3iD from);
        ~Landing();
        Landing(const Landing&) = delete;

    private:
        SharedBlocks& _blocks;
    };

    // --- What this device does. Any thread.

    void OnChanged(Vector3iD place, const BlockData& before);

    // --- Main thread, like all that follows.

    // A block leaves its cell and is on its way. That is told as it lands, so it is never gone when this device is.
    void Hold(Vector3iD from, const BlockData& block);
    // False when somebody else has taken it out of that cell since, as only those can who knew of it.
    bool IsStillThere(Vector3iD from, const BlockData& block) const;
    void OnGot(Vector3iD place, const Stacks& loot);
    void OnPaid(const std::vector<Vector3iD>& places, std::shared_ptr<Item> paid);
    // Of a cell where he is ahead.
    void OnceItHolds(Vector3iD place, std::function<void()> then);

    // What changed since the last call, to be told. `comesBack`: in events that this device will hear again.
    std::vector<Deed> TakeNews(bool comesBack);
    // They were told in one event.
    void OnSent(std::vector<Deed> deeds) { _sent.push_back(std::move(deeds)); }
    // Events that haven't come back.
    size_t Unheard() const { return _sent.size(); }
    int64_t Heard() const { return _heard; }
    // What he got and paid for changes that aren't told yet, as something is still falling.
    const std::vector<Stake>& Untold() const { return _stakes; }
    // What he has just done with one of these, as far as it still stands. It counts as never done, and that one as not
    // paid.
    std::optional<Deed> TakePaid(const Item& wanted);
    // What stands there by the common order; nothing where the column isn't loaded.
    std::optional<BlockData> Ordered(Vector3iD place) const;
    // What others made of the cell while this device was ahead; nothing if they left it alone.
    std::optional<BlockData> MadeByOthers(Vector3iD place) const;
    // Done to what others made of the cell while this device was ahead: it waits until that stands here, and is dropped
    // with it. False where nothing has to wait.
    bool OnceItStands(Vector3iD place, std::function<void()> then);
    // Whether this device changed the cell, and hasn't heard that again: what is told of it until then came before.
    bool IsAhead(Vector3iD place) const;
    // Whether what this player thinks that he has may be somebody else's.
    bool MayBeSecond() const;
    // Nothing will come back.
    void Clear();

    // --- What is heard, in its order. Both add to `writes` what cells of this device become.

    // Somebody else's; false when it never happened.
    bool OnOthers(const Deed& deed, std::vector<Cell>& writes);
    // The oldest of this device's events. Returns those of its deeds that never happened.
    std::vector<Deed> OnOwnHeard(std::vector<Cell>& writes);
    // The others of that event.
    const std::vector<Deed>& Made() const { return _made; }
    // What can be done once the `writes` are written.
    std::vector<std::function<void()>> TakeAwaited() { return std::exchange(_awaited, {}); }

private:
    struct Own {
        BlockData Ordered;      // what stands there by the common order
        BlockData Told;         // what this device told last, or found
        int OnTheWay = 0;       // how often it told the cell without hearing it again
        int Falling = 0;        // blocks that left it and haven't landed
        bool IsNew = false;     // it changed since it was told
        bool IsOthers = false;  // they decided last what stands there
        // Once that stands here.
        std::vector<std::function<void()>> Awaited = {};
    };
    using Places = std::vector<Vector3iD>;

    std::vector<Places> TakeNewGroups();
    void PlaceStakes(std::vector<Deed>& news);
    bool Holds(const Deed& deed) const;
    void Make(const Deed& deed, bool isOwn, std::vector<Cell>& writes);

    mutable std::mutex _lock;
    std::unordered_map<Vector3iD, Own> _own;
    std::vector<std::pair<Vector3iD, Vector3iD>> _bonds;  // of cells that changed together
    std::optional<Vector3iD> _landing;

    // Main thread.
    std::vector<Stake> _stakes;
    std::deque<std::vector<Deed>> _sent;  // an entry for each event
    std::vector<Deed> _made;              // in the one that was heard last
    int64_t _heard = 0;                   // events that have come back
    std::vector<std::function<void()>> _awaited;
};

}  // namespace Vantor::Cubora
