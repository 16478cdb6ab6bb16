/*
 * Swaps in a new mask material late in a frame, once the image's rectangle or the size of its crop
 * differs from what the last one was made for.
 */
#include "ui/menu/RoundedPicture.h"

#include "engine/graphics/Material.h"
#include "engine/ui/RectTransform.h"
#include "ui/ScreenHelpers.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(RoundedPicture);

void RoundedPicture::OnCreate() {
    _image = GetComponent<Engine::RawImage>();
}

void RoundedPicture::OnLateUpdate() {
    const Engine::Vector2 size = GetRectTransform()->Size();
    const Engine::Rect shown = _image->UvRect();
    if (size == _size && shown.Size() == _shown.Size()) return;
    _size = size;
    _shown = shown;
    auto material = Helper::CreateMaskMaterial(*_mask, size.x, size.y);
    // The vector holds two corners, not a corner and a size: x 0.25 with width 0.5 gives 0.25 and
    // 0.75.
    material->SetVector("_MainTexUV", {shown.x, shown.y, shown.x + shown.width, shown.y + shown.height});
    _image->SetMaterial(material);
}

}  // namespace Vantor::Cubora
