#pragma once
#include <vector>

namespace Vantor::Cubora {

class KeyData;

class IProcessMultipressDetectorResults {
public:
    virtual ~IProcessMultipressDetectorResults() = default;
    // The key was pressed as often as expected, in time.
    virtual void ProcessMultipressDetectorResults(const KeyData& keyData) = 0;
};

// Counts the presses of one key.
class KeyData {
public:
    // `timeout`: seconds from the first press of a series to its last.
    KeyData(int keyCode, float timeout, IProcessMultipressDetectorResults& controller, int expectedCounts)
        : KeyCode(keyCode), ExpectedPressCount(expectedCounts), _timeout(timeout), _controller(&controller) {}

    int KeyCode, ExpectedPressCount;

    void ProcessKeyDown(float time);
    void Reset() { _pressCounter = 0; }

private:
    float _timeout;
    IProcessMultipressDetectorResults* _controller;
    float _firstPressTime = 0;
    int _pressCounter = 0;  // 0 between series
};

// Tells of keys that are pressed several times in a row.
class MultipressDetector {
public:
    void Register(int keyCode, float timeout, IProcessMultipressDetectorResults& controller, int expectedCounts) {
        _keys.emplace_back(keyCode, timeout, controller, expectedCounts);
    }
    // Once a frame.
    void Poll();
    void Reset();
    void Dispose() { _keys.clear(); }

private:
    std::vector<KeyData> _keys;
};

}  // namespace Vantor::Cubora
