/*
 * Sends a sprite from each filled pattern slot to the output icon and punches that icon's scale on
 * arrival. Initialize must come before Play, which reads the slots as they are at that moment.
 */
#include "ui/inventory/craft/CraftAnimation.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CraftAnimation);

void CraftAnimation::Initialize(CraftSlotsPanel& slots, Engine::RectTransform& outputPreviewIcon,
                                const FlyingSpritesSettings& settings) {
    _slots = &slots;
    _outputPreviewIcon = &outputPreviewIcon;
    _settings = settings;
}

void CraftAnimation::Play() {
    for (const RecipeIngredientSlot* slot : _slots->FilledSlots()) {
        // The settings are the component's own copy, so changing the sprite for each slot leaves
        // the caller's untouched.
        _settings.Sprite = slot->GetIcon();
        _flyingSpriteController.ReleaseSprites(*GetTransform().Parent(), slot->GetTransform(), *_outputPreviewIcon,
                                               _settings);
    }
    if (_flyingSpriteController.FlyingSpriteViews.empty()) return;
    auto& arrived = _flyingSpriteController.FlyingSpriteViews.front()->MovementCompleted;
    // A view still subscribed from an earlier Play would otherwise start the punch twice.
    arrived.RemoveAllOf(this);
    arrived.Add(this, &CraftAnimation::PlayResizeResultAnimation);
}

void CraftAnimation::PlayResizeResultAnimation(FlyingSpriteView* view) {
    constexpr float Punch = 0.25f, PunchSeconds = 0.3f;
    constexpr int Vibrato = 5;
    view->MovementCompleted.RemoveAllOf(this);
    // The previous punch ends first, so two never work on the same scale.
    _craftResizeResultAnimation.Kill(true);
    _craftResizeResultAnimation =
        Engine::Tween::PunchScale(_outputPreviewIcon.Get(), Engine::Vector3::One * Punch, PunchSeconds, Vibrato);
}

void CraftAnimation::Finish() {
    // Before FinishFly, so that a sprite ending there can't start the punch.
    DropSubscriptions();
    _flyingSpriteController.FinishFly();
}

}  // namespace Vantor::Cubora
