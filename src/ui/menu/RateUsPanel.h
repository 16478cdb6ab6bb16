#pragma once
#include <functional>

#include "ui/PanelOptions.h"

namespace Vantor::Cubora {

struct RateUsPanelOptions : PanelOptions {
    std::function<void()> OnRateUsClosed;
};

// Asks for a rating after some starts of the game.
class RateUsPanel {
public:
    static int StartedTimes();
    static void SetStartedTimes(int times);
    static bool CanShow();
};

}  // namespace Vantor::Cubora
