#pragma once
#include <atomic>
#include <mutex>
#include <optional>
#include <unordered_map>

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
// whatever lock he holds; the tick sends what stands there by then. So two writers of a cell can't be told in the wrong
// order, and twenty changes of it are one. A host also notes what his guests changed: then all end with the same.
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
    // What this player did with the cells, until that comes back.
    SharedBlocks& Deeds() { return _deeds; }
    // One of the sent events came back. Each does, in the one order that holds for all.
    void OnOwnHeard(const WorldChangeEvent& event);
    // Whether what comes in about the cell is older than what this player did to it. A guest also waits a moment for
    // the host to repeat what players did: another block in a repetition may be older, and holds only if nothing
    // follows.
    bool KeepsBack(Vector3iD cell, const BlockData& block, bool isRepetition);
    // Whether this player changed the cell, and hasn't heard that again: what is told of it until then came before.
    bool IsAhead(Vector3iD cell);
    // A new line: nothing will come back from the old one.
    void ForgetSent();

    // What a host tells only to repeat it.
    static constexpr GlobalTargets Repetition = GlobalTargets::AllClients;

    // Any thread.
    void Note(Vector3iD cell);
    // Every device makes that change by itself.
    void Forget(Vector3iD cell);

    // A block left the cell and is on its way: both ends are told as it lands, so it is never gone when this device is.
    void Hold(Vector3iD cell);
    // False when somebody else has taken the block out of the cell since.
    bool Release(Vector3iD cell);

private:
    struct Sent {
        BlockData Block;
        int64_t Event;
        int64_t Until = 0;  // the tick in which a guest no longer waits for the host, from its coming back on
        std::optional<BlockData> Repeated = {};
    };

    void ApplyRepeated();
    bool IsAheadLocked(Vector3iD cell) const;

    static inline std::atomic<ChangeOutbox*> _current{nullptr};

    IServiceLocator* const _container;
    int64_t _tick = 0;
    int64_t _eventsSent = 0, _eventsHeard = 0;  // of this player's own changes
    SharedBlocks _deeds;
    std::mutex _lock;
    std::unordered_map<Vector3iD, bool> _cells;  // whether this device changed them itself
    std::unordered_map<Vector3iD, bool> _held;   // whether others changed them since
    std::unordered_map<Vector3iD, Sent> _sent;   // of these and others', until the host has them too
};

}  // namespace Vantor::Cubora
