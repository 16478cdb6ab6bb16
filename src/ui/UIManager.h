#pragma once

#include <memory>

#include "ui/PanelType.h"

namespace Vantor::Cubora {

// What a panel is opened with. Each kind has a record of its own.
struct PanelOptions {
    virtual ~PanelOptions() = default;
};

class LoadingScreenPanel;

// Opens and closes every panel.
class UIManager {
public:
    static UIManager& Instance();

    void Show(PanelType type, std::shared_ptr<PanelOptions> options);
    Cubora::LoadingScreenPanel& LoadingScreenPanel();
};

}  // namespace Vantor::Cubora
