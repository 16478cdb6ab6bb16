/*
 * Fills a tile with a skin and its price, passes its taps on as events and fades it by where it
 * is. Init takes the tile over from whatever it showed before, and OnLateUpdate then works on it
 * until Clear empties it.
 */
#include "ui/spare/SkinView.h"

#include "engine/core/Engine.h"
#include "ui/RendererExtensions.h"
#include "ui/spare/AnimationHelpers.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SkinView);

void SkinView::Fields(Engine::FieldList& fields) {
    fields("skin", _skin)("buySkinButton", _buySkinButton)("skinPrice", _skinPrice)("toggle", _toggle)("lock", _lock);
    fields("canvasGroup", _canvasGroup)("animationDuration", _animationDuration);
}

void SkinView::Init(std::shared_ptr<SkinMapValue> skin, int price) {
    // Drops the listeners of the previous skin, which would otherwise raise each event twice.
    Clear();
    _skinTexture = std::move(skin);
    _price = price;
    _skinPrice->SetText(std::to_string(price));
    _skin->SetSprite(Engine::Need(_skinTexture.get()).Preview());
    _toggle->valueChanged.Add(this, [this](bool on) {
        if (on) OnSkinChosen.Raise(*this);
    });
    _buySkinButton->clicked.Add(this, [this] { OnBuySkinViewButtonClick.Raise(SkinId().Id(), Gender() == 0); });
    GetObject().SetActive(true);
}

void SkinView::Clear() {
    DropSubscriptions();
    _skinTexture = nullptr;
    _skin->SetSprite(nullptr);
    _skinPrice->SetText("");
    _toggle->SetOn(false);
    _canvasGroup->SetAlpha(0);
    GetObject().SetActive(false);
}

void SkinView::SetBuyButtonState(bool visible) {
    _buySkinButton->GetObject().SetActive(visible);
    _lock->GetObject().SetActive(visible);
}

void SkinView::OnLateUpdate() {
    if (!Inited()) return;
    const Engine::Transform& area = Engine::Need(Engine::Need(GetTransform().Parent()).Parent());
    const ChangeColorAnimationJob fade{.Duration = _animationDuration};
    const bool isSeen = RendererExtensions::IntersectsWith(GetTransform(), area);
    // Zero outside the area makes the next entry start its fade from nothing; inside, the alpha
    // goes on from where it stands.
    _canvasGroup->SetAlpha(isSeen ? fade.Next(_canvasGroup->Alpha(), Engine::Clock::Delta()) : 0);
}

}  // namespace Vantor::Cubora
