#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <memory>

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "player/avatar/SkinId.h"
#include "player/avatar/SkinMapValue.h"

namespace Vantor::Cubora {

// A tile of a scrolling list of skins. It fades in each time it comes into its grandparent's area.
class SkinView : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnLateUpdate() override;

    void Init(std::shared_ptr<SkinMapValue> skin, int price);
    // Empty and inactive, for another skin.
    void Clear();
    bool Inited() const { return _skinTexture != nullptr; }

    const std::shared_ptr<SkinMapValue>& SkinTexture() const { return _skinTexture; }
    Cubora::SkinId SkinId() const { return Cubora::SkinId(Engine::Need(_skinTexture.get())); }
    int Gender() const { return SkinId().Gender(); }
    int Price() const { return _price; }
    Engine::Toggle& Toggle() const { return *_toggle; }
    bool CanBePreviewed() const { return bool(_skin->GetSprite()); }
    bool CanBeSelected() const { return _canBeSelected; }
    void SetSkinState(bool active) { _canBeSelected = active; }
    // With the lock.
    void SetBuyButtonState(bool visible);

    Engine::Event<SkinView&> OnSkinChosen;
    // The skin's id, and whether it is a girl's.
    Engine::Event<int, bool> OnBuySkinViewButtonClick;

private:
    Engine::Ref<Engine::Image> _skin, _lock;
    Engine::Ref<Engine::Button> _buySkinButton;
    Engine::Ref<Engine::Text> _skinPrice;
    Engine::Ref<Engine::Toggle> _toggle;
    Engine::Ref<Engine::CanvasGroup> _canvasGroup;
    float _animationDuration = 0.3f;

    std::shared_ptr<SkinMapValue> _skinTexture;
    int _price = 0;
    bool _canBeSelected = false;
};

}  // namespace Vantor::Cubora
