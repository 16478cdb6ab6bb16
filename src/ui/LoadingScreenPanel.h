#pragma once
#include "ui/LoadingScreenPanelOptions.h"

namespace Vantor::Cubora {

// Covers the screen while long work runs: callers announce units of work and report each that is done.
class LoadingScreenPanel {
public:
    // Any thread.
    void Open(const LoadingScreenPanelOptions& options);
    void OpenBlocker(const std::string& text, CancelStrategy cancelStrategy);
    // One more unit is finished. Main thread.
    void Advance(LoadingScreenType screenType, const std::string& text = {});
};

}  // namespace Vantor::Cubora
