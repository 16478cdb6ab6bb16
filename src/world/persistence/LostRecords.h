#pragma once

namespace Vantor::Cubora {

// What the readers of a file had to leave out, however deep inside it stood. Who reads a file that the next save will
// replace holds one meanwhile, and keeps the file aside when something is lost. Counts for its own thread.
class LostRecords {
public:
    LostRecords() : _outer(_current) { _current = this; }
    ~LostRecords() { _current = _outer; }
    LostRecords(const LostRecords&) = delete;

    // By whoever leaves something out. Does nothing when nobody asks.
    static void Note() {
        if (_current) _current->_count++;
    }
    int Count() const { return _count; }

private:
    static inline thread_local LostRecords* _current = nullptr;

    LostRecords* const _outer;
    int _count = 0;
};

}  // namespace Vantor::Cubora
