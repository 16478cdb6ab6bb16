#pragma once
#include "engine/graphics/Texture.h"
#include "engine/ui/Graphic.h"
#include "ui/Panel.h"
#include "ui/UICamera.h"

namespace Vantor::Cubora {

struct BackgroundPanelOptions : PanelOptions {
    Engine::Ref<Cubora::Panel> Panel;  // whose background is wanted
    Engine::Ref<Cubora::UICamera> UICamera;

    BackgroundPanelOptions(Engine::Ref<Cubora::Panel> panel, Engine::Ref<Cubora::UICamera> camera)
        : Panel(std::move(panel)), UICamera(std::move(camera)) {}
};

// What lies behind the active panel: a picture, a veil or nothing, and a blurred snapshot of the screen.
class BackgroundPanel : public Panel {
public:
    BackgroundPanel() : Panel(PanelType::BackgroundPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

    // Takes a new snapshot, if the panel is open and wants one.
    void SetBackgroundEffect(Panel& panel);
    void ResetBlur();
    Engine::RawImage& BluredBackground();

private:
    void SetBackground(Cubora::BackgroundType type);
    void OnRenderTextureReady(const Engine::Ref<Engine::RenderTarget>& blurred);
    void ShowSnapshot(const Engine::RenderTarget& blurred);
    void RestoreLayer();
    void OnParentSizeChanged(Engine::RectTransform& parent);

    Engine::Ref<Engine::RawImage> _rawImage, _bluredBackgroundTemplate, _bluredBackground;
    Engine::Ref<Engine::Texture> _background;
    Engine::Ref<UICamera> _camera;
    Cubora::BackgroundType _lastBackgroundType = Cubora::BackgroundType::None;
    Engine::Ref<Panel> _shownFor, _blurredFor;
    int _blurredPanelLayer = 0;
};

}  // namespace Vantor::Cubora
