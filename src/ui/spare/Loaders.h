#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Vantor::Cubora {

// Shows pictures one after the other, a new one every few frames.
class LoaderBase : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnUpdate() override;

    // Any thread.
    void Show();
    void Hide();
    // Stops at the first picture.
    void ResetLoader();

    bool Loop() const { return _loop; }
    int FramesDelay() const { return _framesDelay; }

protected:
    LoaderBase(int framesDelay, bool loop) : _framesDelay(framesDelay), _loop(loop) {}

private:
    void SetShown(bool shown);
    void ShowPicture(size_t index);

    Engine::Ref<Engine::Canvas> _canvas;
    Engine::Ref<Engine::RawImage> _loadingImage;
    std::vector<Engine::Ref<Engine::Sprite>> _sprites;
    int _framesDelay;
    bool _loop;

    bool _playing = false;
    int _framesWaited = 0;
    size_t _next = 0;
};

class BlockingLoader : public LoaderBase {
public:
    BlockingLoader() : LoaderBase(2, true) {}
};

class BannerLoader : public LoaderBase {
public:
    BannerLoader() : LoaderBase(2, true) {}
};

class UnlockAnimation : public LoaderBase {
public:
    UnlockAnimation() : LoaderBase(4, false) {}
};

}  // namespace Vantor::Cubora
