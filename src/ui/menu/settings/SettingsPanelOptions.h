#pragma once
#include "ui/PanelOptions.h"
#include "ui/PanelType.h"

namespace Vantor::Cubora {

struct SettingsPanelOptions : PanelOptions {
    // The page to show. The panel keeps it up to date.
    Cubora::PanelType PanelType = Cubora::PanelType::GameSettingsSubPanel;
};

}  // namespace Vantor::Cubora
