/*
 * Plays a list of sprites on one image by counting updates. Show and Hide both hand their change
 * to the main thread, where it switches the canvas and rewinds to the first picture.
 */
#include "ui/spare/Loaders.h"

#include "frame/tasks/ThreadProcessorExtentions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlockingLoader);
REGISTER_COMPONENT(BannerLoader);
REGISTER_COMPONENT(UnlockAnimation);

void LoaderBase::Fields(Engine::FieldList& fields) {
    fields("canvas", _canvas)("loadingImage", _loadingImage)("sprites", _sprites);
    fields("framesDelay", _framesDelay)("loop", _loop);
}

void LoaderBase::Show() {
    SetShown(true);
}

void LoaderBase::Hide() {
    SetShown(false);
}

void LoaderBase::SetShown(bool shown) {
    // Work handed to another thread can outlive the loader, hence the reference and its check.
    auto change = [self = Engine::Ref(this), shown] {
        if (!self) return;
        self->_canvas->SetEnabled(shown);
        self->ResetLoader();
        // Must follow ResetLoader, which clears this flag.
        self->_playing = shown && !self->_sprites.empty();
    };
    InvokeInMainThread(change, true);
}

void LoaderBase::ResetLoader() {
    _playing = false;
    _framesWaited = 0;
    _next = 0;
    if (!_sprites.empty()) ShowPicture(0);
}

void LoaderBase::OnUpdate() {
    // With a delay of 4, every fourth update shows a picture.
    if (!_playing || ++_framesWaited < _framesDelay) return;
    _framesWaited = 0;
    ShowPicture(_next);
    _next = (_next + 1) % _sprites.size();
    // Without looping, the wrap to 0 stops it on the last picture.
    _playing = _loop || _next != 0;
}

void LoaderBase::ShowPicture(size_t index) {
    _loadingImage->SetTexture(_sprites[index]->GetTexture());
    _loadingImage->SetUvRect(_sprites[index]->UvRect());
}

}  // namespace Vantor::Cubora
