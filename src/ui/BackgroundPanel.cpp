/*
 * Fills the space behind a panel and switches the world's camera to suit. Open sets the picture or
 * veil, and for a newly shown panel asks the UI camera for a blurred image. That arrives later in
 * OnRenderTextureReady, which copies it into a texture and puts it behind the panel's contents.
 * From the request until ResetBlur, _blurredFor and _blurredPanelLayer remember whose snapshot it
 * is and which layer the panel must go back to.
 */
#include "ui/BackgroundPanel.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "ui/ColoursDatabase.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BackgroundPanel);

constexpr Engine::Color VeilColor{0, 0, 0, 0.25f};

// Behind a full picture the world needn't be drawn.
static void DrawWorld(bool drawn) {
    // There may be no game, player or camera yet, in which case there is nothing to switch.
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.GameInjected()) return;
    auto player = locator.LocalPlayer();
    CameraController* view = player ? player->Camera() : nullptr;
    if (view && view->MainCamera()) view->MainCamera()->SetEnabled(drawn);
}

void BackgroundPanel::Fields(Engine::FieldList& fields) {
    fields("rawImage", _rawImage)("background", _background)("bluredBackgroundTemplate", _bluredBackgroundTemplate);
}

void BackgroundPanel::OnCreate() {
    UIManager::Instance().ParentSizeChanged.Add(this, &BackgroundPanel::OnParentSizeChanged);
}

void BackgroundPanel::Open(PanelOptionsPtr options) {
    auto wanted = OptionsAs<BackgroundPanelOptions>(options);
    if (!wanted) return;
    Panel::Open(std::move(options));
    _camera = wanted->UICamera;
    SetBackground(wanted->Panel->BackgroundType());
    DrawWorld(wanted->Panel->BackgroundType() != BackgroundType::Image);
    // Opening again for the same panel keeps the snapshot it has.
    if (std::exchange(_shownFor, wanted->Panel) != wanted->Panel) SetBackgroundEffect(*wanted->Panel);
}

void BackgroundPanel::SetBackground(Cubora::BackgroundType type) {
    // None is tested first, so it leaves both the present background and the remembered type
    // alone.
    if (type == BackgroundType::None || std::exchange(_lastBackgroundType, type) == type) return;
    const bool veil = type == BackgroundType::Transparent;
    _rawImage->SetEnabled(type != BackgroundType::Empty);
    _rawImage->SetTexture(veil ? nullptr : _background);
    _rawImage->SetColor(veil ? VeilColor : IServiceLocator::Current().ColoursDatabase()->Find(ColourType::Background));
}

// --- The snapshot

Engine::RawImage& BackgroundPanel::BluredBackground() {
    // Made on first use, then lent to one panel after another.
    if (!_bluredBackground) _bluredBackground = Engine::Instantiate(_bluredBackgroundTemplate, &GetTransform());
    return *_bluredBackground;
}

void BackgroundPanel::SetBackgroundEffect(Panel& panel) {
    // Must come before the layer is read: a panel still waiting for its snapshot is on
    // NonBluredUI, and that would be saved as the layer to go back to.
    ResetBlur();
    if (!_camera || !panel.IsOpen() || panel.BackgroundEffectType() != BackgroundEffectType::Blur) return;
    _blurredFor = &panel;
    _blurredPanelLayer = panel.GetObject().RenderLayer();
    panel.GetObject().SetRenderLayerOfTree(Engine::Layer::NonBluredUI);
    Engine::Canvas::RepaintAll();
    // The end of an earlier snapshot switched the world off, so it is switched on again for the
    // new one, unless a full picture hides it.
    DrawWorld(_lastBackgroundType != BackgroundType::Image);
    // The image comes later, when this panel may be gone, so the callback holds a reference and
    // tests it.
    _camera->EnableBlur([self = Engine::Ref(this)](const Engine::Ref<Engine::RenderTarget>& blurred) {
        if (self) self->OnRenderTextureReady(blurred);
    });
}

void BackgroundPanel::ResetBlur() {
    // Needs _blurredFor, so it runs before that is cleared.
    RestoreLayer();
    _blurredFor = nullptr;
    if (_bluredBackground) {
        _bluredBackground->SetTexture(nullptr);
        _bluredBackground->SetEnabled(false);
        // Takes the widget home, so that it isn't left among the children of the panel it was lent
        // to.
        _bluredBackground->GetTransform().SetParent(&GetTransform(), false);
    }
    if (_camera) _camera->DisableBlur();
}

void BackgroundPanel::RestoreLayer() {
    if (!_blurredFor || _blurredFor->GetObject().RenderLayer() == _blurredPanelLayer) return;
    _blurredFor->GetObject().SetRenderLayerOfTree(_blurredPanelLayer);
    Engine::Canvas::RepaintAll();
}

// Any failure on the way ends in the catch block, which undoes the blur and shows the world again,
// so the screen isn't left without a background.
void BackgroundPanel::OnRenderTextureReady(const Engine::Ref<Engine::RenderTarget>& blurred) {
    try {
        if (!blurred) throw std::runtime_error("renderTexture is null!");
        if (!_blurredFor) throw std::runtime_error("_lastPanelWithBluredBack is null!");
        // The pixels are copied out before the blur is switched off; from then on the still
        // picture stands in for the world, which needn't be drawn.
        ShowSnapshot(*blurred);
        _camera->DisableBlur();
        RestoreLayer();
        DrawWorld(false);
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string("OnRenderTextureReady() Something went wrong! Error message: ") +
                              error.what());
        ResetBlur();
        DrawWorld(true);
    }
}

void BackgroundPanel::ShowSnapshot(const Engine::RenderTarget& blurred) {
    auto snapshot = Engine::Make<Engine::Texture>(blurred.Width(), blurred.Height(), Engine::Texture::Format::Rgb);
    snapshot->SetFilterMode(Engine::Texture::Filter::Bilinear);
    snapshot->ReadPixels({0, 0, blurred.Size().x, blurred.Size().y}, &blurred);

    Engine::RawImage& widget = BluredBackground();
    widget.SetTexture(std::move(snapshot));
    widget.SetEnabled(true);
    widget.GetTransform().SetParent(&_blurredFor->GetTransform(), false);
    // As the first child it comes before the panel's own contents.
    widget.GetTransform().SetAsFirstSibling();
    // An offset of 40 gives a last margin of -40, which stretches the picture beyond the parent by
    // that much.
    widget.GetRectTransform()->Stretch(0, 0, 0, -UIManager::Instance().ParentOffsetFromTop());
}

void BackgroundPanel::OnParentSizeChanged(Engine::RectTransform&) {
    // A snapshot of the old size no longer fits. The local copy is needed because ResetBlur
    // empties _blurredFor while the panel is still in use.
    if (Engine::Ref<Panel> panel = _blurredFor; panel && panel->IsOpen()) SetBackgroundEffect(*panel);
}

}  // namespace Vantor::Cubora
