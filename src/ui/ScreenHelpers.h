#pragma once
#include <string>

#include "engine/core/Object.h"

namespace Engine {
class Camera;
class Material;
class RawImage;
class RectTransform;
class Slider;
class Sprite;
}  // namespace Engine

namespace Vantor::Cubora {

namespace Helper {

// Keeps the top of the screen free for an advertisement that is shown there.
void AdjustRectTransformForBanner(Engine::RectTransform& transform);
// Panels use the whole screen, so this changes nothing.
inline void AdjustRectTransformForSafeArea(Engine::RectTransform&) {}
void InitializeSlider(Engine::Slider& slider, float minValue, float maxValue, bool wholeNumbers);
void AddLayerToCullingMask(Engine::Camera& camera, const std::string& layerName);
void RemoveLayerFromCullingMask(Engine::Camera& camera, const std::string& layerName);
// Shows a picture in the form of a mask: the whole picture, or the part that is the sprite `main`.
Engine::Ref<Engine::Material> CreateMaskMaterial(const Engine::Sprite& mask, float width, float height,
                                                 const Engine::Sprite* main = nullptr,
                                                 Engine::RawImage* rawImage = nullptr);

}  // namespace Helper

}  // namespace Vantor::Cubora
