/*
 * Lets the age question also switch on a chat that is off.
 */
#pragma once
#include "ui/DialogPanelOptions.h"

namespace Vantor::Cubora {

struct SetAgePanelOptions : OneButtonPanelOptions {
    bool CanChangeChatStatus = false;
};

}  // namespace Vantor::Cubora
