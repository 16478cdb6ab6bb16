#pragma once
#include <functional>

namespace Vantor::Cubora {

// The one lock over what tile entities hold. The main thread changes contents under it and workers save and load them
// under it, so a saved column never shows half a move. Re-entrant, and taken before the lock of any manager.
class ContentsLock {
public:
    ContentsLock();
    ~ContentsLock();
    ContentsLock(const ContentsLock&) = delete;
    ContentsLock& operator=(const ContentsLock&) = delete;

    // For what takes locks of its own, as writing a cell does: runs once this thread has let go, or at once.
    static void Afterwards(std::function<void()> action);
};

}  // namespace Vantor::Cubora
