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
    virtual ~UIManager() = default;

    static UIManager& Instance();
    // Puts another in the place of the game's own; null goes back to that.
    static void SetInstance(UIManager* manager);

    // Closes the top panel. `bySystemButton`: the device's own key asked for it.
    void RaiseBackClicked(bool bySystemButton);
    virtual void Show(PanelType type, std::shared_ptr<PanelOptions> options);
    // The height of an advertisement, in the canvas's pixels.
    float BannerSizeInCanvasPixels() const;
    Cubora::LoadingScreenPanel& LoadingScreenPanel();
};

}  // namespace Vantor::Cubora
