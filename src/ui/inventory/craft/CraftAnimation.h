#pragma once

#include "ui/inventory/craft/CraftSlotsPanel.h"
#include "ui/widgets/FlyingSpriteController.h"

namespace Vantor::Cubora {

// The ingredients fly into the output, which swells when the first arrives.
class CraftAnimation : public Engine::Component {
public:
    void Initialize(CraftSlotsPanel& slots, Engine::RectTransform& outputPreviewIcon,
                    const FlyingSpritesSettings& settings);
    void Play();
    // Everything in flight ends at once.
    void Finish();

private:
    void PlayResizeResultAnimation(FlyingSpriteView* view);

    Engine::Ref<CraftSlotsPanel> _slots;
    Engine::Ref<Engine::RectTransform> _outputPreviewIcon;
    FlyingSpritesSettings _settings;
    FlyingSpriteController _flyingSpriteController;
    Engine::Tween _craftResizeResultAnimation;
};

}  // namespace Vantor::Cubora
