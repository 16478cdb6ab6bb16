#pragma once
#include "player/avatar/input/InputControllerBase.h"
#include "player/avatar/input/MultipressDetector.h"

namespace Vantor::Cubora {

// The keyboard: W, A, S, D or the arrows walk, Space jumps and rises, Shift sinks. Twice Space flies, twice W runs,
// twice Shift sneaks. Z switches it off and on.
class StandaloneInputController : public InputControllerBase, public IProcessMultipressDetectorResults {
public:
    StandaloneInputController();

    int DigFingerId() const override;
    void UpdateInput() override;
    void ResetInput() override;
    void Dispose(IServiceLocator* container) override { _multipressDetector.Dispose(); }
    void SetPauseState(bool pause) override;
    void ProcessMultipressDetectorResults(const KeyData& keyData) override;

private:
    void MoveVertically();

    MultipressDetector _multipressDetector;
    bool _disabled = false, _paused = false;
};

}  // namespace Vantor::Cubora
