#pragma once

namespace Vantor::Cubora {

// While one lives, its thread repeats what was done on another device of a hosted world. That device has told everybody
// already, and what fell there lies there: nothing done meanwhile is noted for sending, and nothing is dropped.
class FromOthers {
public:
    explicit FromOthers(bool isSo = true) : _before(_now) { _now = _now || isSo; }
    ~FromOthers() { _now = _before; }
    FromOthers(const FromOthers&) = delete;

    static bool Now() { return _now; }

private:
    static inline thread_local bool _now = false;
    const bool _before;
};

}  // namespace Vantor::Cubora
