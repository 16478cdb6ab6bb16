/*
 * Helpers for what the player sees: textures of traders and cats, room for the banner, camera
 * layers, masked images and child objects. They work on the objects handed to them and fetch
 * shared ones from the service locator or singletons. Both texture helpers end in SetMainTexture,
 * and both mask changes rest on LayerBit.
 */
#include "common/helpers/Helper.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Device.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Slider.h"
#include "entities/catalogue/TraderTexturesSet.h"
#include "entities/views/EntityGo.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "services/AdvertisingController.h"
#include "ui/UIManager.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

// Only the first renderer changes; the others of the entity keep their textures.
static void SetMainTexture(EntityGo& view, const Engine::Ref<Engine::Texture>& texture) {
    view.EntityRenderers.at(0)->OwnMaterial()->SetMainTexture(texture);
}

void Helper::SetTraderTexture(IServiceLocator& container, EntityId id, bool adult, EntityGo& entityGo) {
    if (!adult) return;
    const auto& owner = container.WorldObjects()->TraderTexturesSet;
    const auto set = owner ? owner->GetComponent<TraderTexturesSet>() : nullptr;
    if (!set) return;
    // The first entry with this id ends the search. Without a match the entity keeps the texture
    // it has.
    for (const TraderTextureData& data : set->TradersTextures)
        if (data.TraderId == id) return SetMainTexture(entityGo, data.TraderTexture);
}

int Helper::SetCatTexture(EntityGo& entityGo, int textureVariant) {
    const auto textures = Engine::Assets::LoadFolder<Engine::Texture>("Art/Cats");
    // A negative variant asks for a random one. The index used is returned, so the caller learns
    // which was drawn.
    if (textureVariant < 0) textureVariant = RandomManager::Next(1, static_cast<int>(textures.size()));
    SetMainTexture(entityGo, textures.at(static_cast<size_t>(textureVariant)));
    return textureVariant;
}

void Helper::AdjustRectTransformForBanner(Engine::RectTransform& transform) {
    const bool shown = AdvertisingController::Instance().IsBannerShown();
    // The offset is set outright, not shifted, so repeated calls don't add up: a banner of 90
    // gives y = -90 each time.
    transform.SetOffsetMax({transform.OffsetMax().x, shown ? -UIManager::Instance().BannerSizeInCanvasPixels() : 0});
}

Engine::Rect Helper::GetUvRect(const Engine::Sprite& sprite) {
    return sprite.UvRect();
}

void Helper::InitializeSlider(Engine::Slider& slider, float minValue, float maxValue, bool wholeNumbers) {
    slider.SetMinValue(minValue);
    slider.SetMaxValue(maxValue);
    slider.SetWholeNumbers(wholeNumbers);
}

// Layer 5 gives 1 << 5 = 32. An unknown name gives 0, which leaves the mask as it was, whether
// added or removed.
static uint32_t LayerBit(const std::string& name) {
    const int layer = Engine::Layer::FromName(name);
    return layer < 0 ? 0 : 1u << layer;
}

void Helper::AddLayerToCullingMask(Engine::Camera& camera, const std::string& layerName) {
    camera.SetMask(camera.Mask() | LayerBit(layerName));
}

void Helper::RemoveLayerFromCullingMask(Engine::Camera& camera, const std::string& layerName) {
    camera.SetMask(camera.Mask() & ~LayerBit(layerName));
}

// From position and size to two opposite corners: x 0.25 with width 0.5 gives 0.25 and 0.75.
static Engine::Vector4 Corners(Engine::Rect uv) {
    return {uv.x, uv.y, uv.x + uv.width, uv.y + uv.height};
}

Engine::Ref<Engine::Material> Helper::CreateMaskMaterial(const Engine::Sprite& mask, float width, float height,
                                                         const Engine::Sprite* main, Engine::RawImage* rawImage) {
    const WorldObjects& objects = *IServiceLocator::Current().WorldObjects();
    // The values set below suit one image only, so they go into a copy and not into the shared
    // material.
    auto material = Engine::Need(objects.Shaders.MaskUIMaterial.Get()).Copy();
    const Engine::Rect shown = main ? main->UvRect() : Engine::Rect(0, 0, 1, 1);
    material->SetVector("_MainTexUV", Corners(shown));
    if (rawImage) rawImage->SetUvRect(shown);
    material->SetTexture("_MaskTex", mask.GetTexture());
    material->SetVector("_MaskTexUV", Corners(mask.UvRect()));
    material->SetVector("_AreaSize", {width, height, 0, 0});
    return material;
}

Engine::Ref<Engine::SceneObject> Helper::AddChild(Engine::Transform* parent,
                                                  const Engine::SceneObject& objectTemplate) {
    auto copy = Engine::Instantiate(objectTemplate, parent);
    // Under a parent the template's own position, rotation and scale are dropped.
    if (!parent) return copy;
    Engine::Transform& place = copy->GetTransform();
    place.SetLocalPosition(Engine::Vector3::Zero);
    place.SetLocalRotation(Engine::Quat::Identity);
    place.SetLocalScale(Engine::Vector3::One);
    return copy;
}

bool Helper::CanShowVideoOnAndroidVersion() {
    constexpr int Last = 27;
    const int version = Engine::Device::AndroidVersion();
    // Both ends count: 1 and 27 pass, 0 and 28 don't.
    return version >= 1 && version <= Last;
}

}  // namespace Vantor::Cubora
