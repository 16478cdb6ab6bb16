/*
 * Carries the message of an alert, which must be given when the options are made.
 */
#pragma once

#include <string>

#include "ui/UIManager.h"

namespace Vantor::Cubora {

struct AlertPanelOptions : PanelOptions {
    std::string Message;
    explicit AlertPanelOptions(std::string message) : Message(std::move(message)) {}
};

}  // namespace Vantor::Cubora
