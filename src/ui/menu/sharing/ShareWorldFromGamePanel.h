#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/RectTransform.h"
#include "ui/menu/sharing/ShareWorldPanel.h"

namespace Vantor::Cubora {

// Publishes the world that is being played, with a picture of what the player sees, taken by daylight.
class ShareWorldFromGamePanel : public ShareWorldPanel {
public:
    ShareWorldFromGamePanel() : ShareWorldPanel(PanelType::ShareWorldFromGamePanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    Engine::Routine TakeScreenshot();
    void OnScreenshotIsReady(const Engine::Ref<Engine::Texture>& texture);
    Engine::Routine ScreenshotAnimationRoutine();
    void OnSharePressed() override;
    Engine::Routine ShareRoutine();

    Engine::Ref<Engine::SceneObject> _loadingAnimation;
    // A copy of the picture flies into its frame, in `_maxT` seconds.
    Engine::Ref<Engine::RawImage> _screenshotAnimated;
    Engine::Ref<Engine::RectTransform> _screenshotAnimatedFrom, _screenshotAnimatedTo;
    float _maxT = 5;
};

}  // namespace Vantor::Cubora
