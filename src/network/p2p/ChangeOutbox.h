#pragma once
#include <atomic>
#include <mutex>
#include <optional>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/Event.h"
#include "network/p2p/SharedBlocks.h"
#include "shared/types/BlockData.h"
#include "shared/types/GlobalTargets.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class IServiceLocator;
struct WorldChangeEvent;

// The cells that changed on this device of a hosted world since the last tick. Whoever writes one notes where, under
// whatever lock he holds; the tick sends what stands there by then. So twenty changes of a cell are one.
//
// A host also repeats what stands in the cells that others changed. Whoever finds another kind of block there, and
// hears nothing more of the cell for a moment, takes the host's.
class ChangeOutbox : public Engine::Subscriber {
public:
    // Of the session that is under way; null outside of one. Any thread.
    static ChangeOutbox* Current() { return _current.load(std::memory_order_acquire); }

    explicit ChangeOutbox(IServiceLocator* container) : _container(container) {}
    ~ChangeOutbox() { Close(); }

    // Main thread.
    void Open();
    void Close();
    // What is noted so far, before the tick. Otherwise the text of a new sign would overtake the sign.
    void SendChanges();
    // What this device did with the cells, until that comes back. Each of its events does, in the one order that holds
    // for all.
    SharedBlocks& Blocks() { return _blocks; }
    void OnOwnHeard(const WorldChangeEvent& event);
    void OnOthers(const WorldChangeEvent& event);
    // On the host: whether what that guest told last of the cell never happened.
    bool WasSecond(int64_t guest, Vector3iD cell) const;
    // Whatever he has just done with one of these, which he never had, is as before. Returns what else it brought him
    // and cost.
    std::optional<SharedBlocks::Deed> Undo(const Item& wanted);
    // The host keeps the world: as he leaves or loses his line, whatever he hasn't heard by then comes later.
    void SettleOwn();
    // A new line: nothing will come back from the old one.
    void ForgetSent();

    // --- What this player's changes cost and bring. He gives it back where somebody else was first. Main thread, also
    // where nobody plays along.

    static void NoteGot(Vector3iD cell, const SharedBlocks::Stacks& loot);
    static void NoteGot(Vector3iD cell, ItemId one);
    // One of the stack, for cells that change together or not at all; null where it cost nothing.
    static void NotePaid(const std::vector<Vector3iD>& cells, const Item* paid);
    // For what can't be taken back: once it is sure that nobody was first.
    static void OnceItHolds(Vector3iD cell, std::function<void()> then);

    // Any thread.
    void Note(Vector3iD cell, const BlockData& before);

    // While one lives, this thread changes the cell as every device does by itself. Nobody is told of that.
    class Untold {
    public:
        explicit Untold(Vector3iD cell) { _cell = cell; }
        ~Untold() { _cell.reset(); }
        Untold(const Untold&) = delete;

        static bool Is(Vector3iD cell) { return _cell == cell; }

    private:
        static inline thread_local std::optional<Vector3iD> _cell;
    };

private:
    struct Word {
        BlockData Block;
        int64_t Holds;  // from that tick on
    };

    void SettleOldest();  // of this device's events, which stands in the common order now
    void Repeat(Vector3iD cell);
    void SendRepetitions();
    void Tell(std::vector<SharedBlocks::Deed> news, GlobalTargets targets, bool comesBack);
    void BelieveHost();
    // What others made of cells, or the common order. What this player does to containers there follows.
    void Write(const std::vector<SharedBlocks::Cell>& writes);

    static inline std::atomic<ChangeOutbox*> _current{nullptr};

    IServiceLocator* const _container;
    int64_t _tick = 0;
    SharedBlocks _blocks;
    std::unordered_map<Vector3iD, Word> _hostsWords;              // where this device knows another kind of block
    std::unordered_map<int64_t, std::vector<Vector3iD>> _second;  // where a guest was, with his last event
    std::mutex _lock;
    std::unordered_set<Vector3iD> _repeated;  // since the last tick
};

}  // namespace Vantor::Cubora
