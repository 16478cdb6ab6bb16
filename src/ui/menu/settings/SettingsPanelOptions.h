#pragma once
#include "frame/panels/PanelOptions.h"
#include "frame/panels/PanelType.h"

namespace Vantor::Cubora {

struct SettingsPanelOptions : PanelOptions {
    // The page to show. The panel keeps it up to date.
    Cubora::PanelType PanelType = Cubora::PanelType::GameSettingsSubPanel;
};

}  // namespace Vantor::Cubora
