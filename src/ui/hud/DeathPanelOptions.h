/*
 * Gives these two-button options their own type, without further fields.
 */
#pragma once
#include "ui/DialogPanelOptions.h"

namespace Vantor::Cubora {

struct DeathPanelOptions : TwoButtonPanelOptions {};

}  // namespace Vantor::Cubora
