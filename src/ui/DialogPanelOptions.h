/*
 * Holds the texts and actions for dialogs with one button, and with a cancel button added.
 */
#pragma once
#include <functional>
#include <string>

#include "ui/UIManager.h"

namespace Vantor::Cubora {

struct OneButtonPanelOptions : PanelOptions {
    std::string MessageText;
    std::string OkButtonText;
    // Empty until set, and calling an empty std::function throws, so test it first.
    std::function<void()> OkButtonAction;
    bool BackgroundCanClosePanel = false;
    bool Destroys = false;  // then the button is red
};

struct TwoButtonPanelOptions : OneButtonPanelOptions {
    std::string CancelButtonText;
    std::function<void()> CancelButtonAction;
};

}  // namespace Vantor::Cubora
