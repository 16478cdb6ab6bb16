#pragma once
#include <atomic>
#include <mutex>
#include <optional>
#include <unordered_map>

#include "engine/core/Event.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class IServiceLocator;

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

    // Any thread.
    void Note(Vector3iD cell);
    // Whether what comes in about the cell is older than what this player did to it. That comes back after a moment:
    // the relay tells a host what he sent, and a host repeats what his guests did. Until then a guest keeps what others
    // did, and applies the last of it if his own doesn't come back.
    bool KeepsBack(Vector3iD cell, const BlockData& block);
    // Every device makes that change by itself.
    void Forget(Vector3iD cell);

private:
    struct Sent {
        BlockData Block;
        int64_t Tick;
        std::optional<BlockData> Others = {};
    };

    void ApplyOthers();

    static inline std::atomic<ChangeOutbox*> _current{nullptr};

    IServiceLocator* const _container;
    int64_t _tick = 0;
    std::mutex _lock;
    std::unordered_map<Vector3iD, bool> _cells;  // whether this device changed them itself
    std::unordered_map<Vector3iD, Sent> _sent;   // of these, until they come back
};

}  // namespace Vantor::Cubora
