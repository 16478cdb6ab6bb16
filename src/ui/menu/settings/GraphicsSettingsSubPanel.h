#pragma once
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/menu/settings/SettingsSubPanel.h"
#include "ui/widgets/AdvancedSlider.h"

namespace Vantor::Cubora {

// How far and how finely the world is drawn.
class GraphicsSettingsSubPanel : public SettingsSubPanel {
public:
    // Quick toggling of the frame counter raises it, to 2 at most; each step doubles the frame rate. Not stored.
    static inline int ExtremeProfileMode = 0;

    GraphicsSettingsSubPanel() : SettingsSubPanel(PanelType::GraphicsSettingsSubPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void SetUpRenderDistance();
    void SetRenderDistanceRange(bool whole);
    void ShowRenderDistance(float chunks);
    void OnRenderDistanceChanged(float val, bool tempVal);
    void OnPerformanceChanged(float val);
    void ShowBrightness();
    void TryShowPerformanceWarning();
    void CountFpsToggle();

    Engine::Ref<AdvancedSlider> _renderDistance;
    Engine::Ref<Engine::Text> _renderDistanceText;
    Engine::Ref<Engine::Slider> _fieldOfView, _performance, _brightness, _bobbing, _fpsIndicator,
        _blockDistactionIndicator;
    Engine::Ref<Engine::SceneObject> _performanceContainer, _blockDistactionIndicatorContainer;
    int _fpsTogglesCounter = 0;
    float _fpsTogglesCounterLastToggled = 0;
    bool _showPerformanceWarning = false;  // once an opening, on a weak device
};

}  // namespace Vantor::Cubora
