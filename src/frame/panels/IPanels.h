#pragma once
#include <string>

#include "frame/panels/LoadingScreenPanelOptions.h"
#include "frame/panels/PanelOptions.h"
#include "frame/panels/PanelType.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;

// What covers the screen while long work runs: LoadingScreenPanel.
class ILoadingScreen {
public:
    virtual ~ILoadingScreen() = default;

    // Any thread.
    virtual void Open(const LoadingScreenPanelOptions& options) = 0;
    // Forgets all work. Any thread.
    virtual void Close(bool bySystemButton) = 0;
    // One unit, until it is reported or a request removes it. Without a text it asks to wait.
    virtual void OpenBlocker(const std::string& text = {}, CancelStrategy cancelStrategy = CancelStrategy::None) = 0;
    // One more unit is finished.
    virtual void Advance(LoadingScreenType screenType, const std::string& text = {}) = 0;
    // All announced work is done, the last of it of this kind, and the screen only waits for more.
    virtual bool HasFinished(LoadingScreenType type) const = 0;
    // Nothing more will come: it needn't wait. Main thread.
    virtual void CloseIfFinished() = 0;
};

// How the world and its creatures show something to the player, without knowing the interface: UIManager.
class IPanels {
public:
    // Where the game runs without a screen, one that shows nothing.
    static IPanels& Current();
    virtual ~IPanels() = default;

    virtual void Show(PanelType type, PanelOptionsPtr options = nullptr) = 0;
    // A line of text for two seconds.
    virtual void ShowAlert(const std::string& message) = 0;
    // One that slides in from the top.
    virtual void ShowPopUp(UIElement message) = 0;
    // Any thread.
    virtual ILoadingScreen& LoadingScreen() = 0;
};

}  // namespace Vantor::Cubora
