#pragma once
#include "ui/PanelOptions.h"

namespace Vantor::Cubora {

struct GameData;

struct ShareWorldPanelOptions : PanelOptions {
    std::shared_ptr<Cubora::GameData> GameData;  // the world to publish
};

}  // namespace Vantor::Cubora
