/*
 * Helpers for fitting the interface around a banner, setting up sliders, choosing the layers a
 * camera draws and making materials for masked images. The layer functions share LayerBit, and the
 * mask material takes its texture areas from Corners.
 */
#include "ui/ScreenHelpers.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Slider.h"
#include "frame/services/IServiceLocator.h"
#include "services/AdvertisingController.h"
#include "ui/UIManager.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

namespace {

uint32_t LayerBit(const std::string& name) {
    const int layer = Engine::Layer::FromName(name);
    // Layer 5 gives 32. An unknown name gives 0, which leaves a mask unchanged when added or
    // removed; shifting by a negative number would be undefined.
    return layer < 0 ? 0 : 1u << layer;
}

Engine::Vector4 Corners(Engine::Rect uv) {
    // From position and size to two corners: (0.25, 0.5) sized 0.25 by 0.5 gives (0.25, 0.5, 0.5,
    // 1).
    return {uv.x, uv.y, uv.x + uv.width, uv.y + uv.height};
}

}  // namespace

void Helper::AdjustRectTransformForBanner(Engine::RectTransform& transform) {
    const bool shown = AdvertisingController::Instance().IsBannerShown();
    // Negative, to pull the upper edge down by the banner's height; 0 puts it back.
    transform.SetOffsetMax({transform.OffsetMax().x, shown ? -UIManager::Instance().BannerSizeInCanvasPixels() : 0});
}

void Helper::InitializeSlider(Engine::Slider& slider, float minValue, float maxValue, bool wholeNumbers) {
    slider.SetMinValue(minValue);
    slider.SetMaxValue(maxValue);
    slider.SetWholeNumbers(wholeNumbers);
}

void Helper::AddLayerToCullingMask(Engine::Camera& camera, const std::string& layerName) {
    camera.SetMask(camera.Mask() | LayerBit(layerName));
}

void Helper::RemoveLayerFromCullingMask(Engine::Camera& camera, const std::string& layerName) {
    camera.SetMask(camera.Mask() & ~LayerBit(layerName));
}

Engine::Ref<Engine::Material> Helper::CreateMaskMaterial(const Engine::Sprite& mask, float width, float height,
                                                         const Engine::Sprite* main, Engine::RawImage* rawImage) {
    const WorldObjects& objects = *IServiceLocator::Current().WorldObjects();
    // A copy, so the values set below don't reach other users of the shared material.
    auto material = Engine::Need(objects.Shaders.MaskUIMaterial.Get()).Copy();
    // Without a main sprite the whole texture is shown.
    const Engine::Rect shown = main ? main->UvRect() : Engine::Rect(0, 0, 1, 1);
    material->SetVector("_MainTexUV", Corners(shown));
    if (rawImage) rawImage->SetUvRect(shown);
    material->SetTexture("_MaskTex", mask.GetTexture());
    material->SetVector("_MaskTexUV", Corners(mask.UvRect()));
    material->SetVector("_AreaSize", {width, height, 0, 0});
    return material;
}

}  // namespace Vantor::Cubora
