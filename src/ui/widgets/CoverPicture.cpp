/*
 * Works out on each late update which part of the texture to show, so a new texture or area size
 * is picked up, and writes it only when its size has changed.
 */
#include "ui/widgets/CoverPicture.h"

#include "engine/graphics/Texture.h"
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CoverPicture);

void CoverPicture::OnCreate() {
    _image = GetComponent<Engine::RawImage>();
}

void CoverPicture::OnLateUpdate() {
    if (!_image->GetTexture()) return;
    const Engine::Vector2 area = GetRectTransform()->Size(), picture = _image->GetTexture()->Size();
    // The larger ratio makes the picture cover both sides. For an area of 200 by 100 and a picture
    // of 100 by 100 the scale is 2, the width 1 and the height 0.5, so the middle half shows,
    // starting at 0.25.
    const float scale = std::max(area.x / picture.x, area.y / picture.y);
    if (scale <= 0) return;
    const float width = area.x / (picture.x * scale), height = area.y / (picture.y * scale);
    const Engine::Rect shown = _image->UvRect();
    if (shown.width != width || shown.height != height)
        _image->SetUvRect({(1 - width) / 2, (1 - height) / 2, width, height});
}

}  // namespace Vantor::Cubora
