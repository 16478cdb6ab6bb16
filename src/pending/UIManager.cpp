/*
 * Takes panel and back-button requests, and supplies one loading screen panel shared by its
 * callers.
 */
#include "ui/UIManager.h"

#include "pending/Pending.h"
#include "ui/LoadingScreenPanel.h"

namespace Vantor::Cubora {

void UIManager::RaiseBackClicked(bool) {
    Pending("UIManager::RaiseBackClicked");
}
void UIManager::Show(PanelType, std::shared_ptr<PanelOptions>) {
    Pending("UIManager::Show");
}
float UIManager::BannerSizeInCanvasPixels() const {
    Pending("UIManager::BannerSizeInCanvasPixels");
    return 0;
}
LoadingScreenPanel& UIManager::LoadingScreenPanel() {
    // The Cubora qualifier is needed because the plain name finds this member function instead of
    // the class.
    static Cubora::LoadingScreenPanel panel;
    return panel;
}

}  // namespace Vantor::Cubora
