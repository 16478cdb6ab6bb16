/*
 * Counts presses of each key and reports a key that reaches its expected count in time.
 */
#include "player/avatar/input/MultipressDetector.h"

#include "engine/core/Engine.h"
#include "engine/input/Input.h"

namespace Vantor::Cubora {

void KeyData::ProcessKeyDown(float time) {
    // Time runs from the first press, not the last; a press that comes too late starts a new count
    // at 1.
    if (_pressCounter == 0 || time - _firstPressTime > _timeout) {
        _firstPressTime = time;
        _pressCounter = 0;
    }
    if (++_pressCounter < ExpectedPressCount) return;
    // Cleared before the report, so the next press starts afresh.
    Reset();
    _controller->ProcessMultipressDetectorResults(*this);
}

void MultipressDetector::Poll() {
    for (KeyData& key : _keys)
        for (int press = 0; press < Engine::Input::KeyPresses(key.KeyCode); press++)
            key.ProcessKeyDown(Engine::Clock::Now());
}

void MultipressDetector::Reset() {
    for (KeyData& key : _keys) key.Reset();
}

}  // namespace Vantor::Cubora
