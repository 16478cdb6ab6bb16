#pragma once
#include <memory>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class Item;
class Potion;
class ProgressBar;

// One effect on the player: its picture, its name and the time that is left.
class EffectBanner : public Engine::Component {
public:
    // As minutes and seconds: "1:35".
    static std::string GetTime(int64_t tick);

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // Without a sprite it shows the bottle that gives the effect.
    void Show(std::shared_ptr<const Cubora::Potion> potion, Engine::Ref<Engine::Sprite> sprite);
    void Hide();
    // Null while it is hidden.
    const Cubora::Potion* Potion() const { return _potion.get(); }

private:
    std::string GetDescription() const;
    Engine::Ref<Engine::Sprite> BottleIcon() const;
    const Item* GetPotionItem() const;
    Engine::Routine ProgressRoutine();

    Engine::Ref<Engine::Text> _effectName;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<ProgressBar> _progressBar;
    std::shared_ptr<const Cubora::Potion> _potion;
};

// Lists the effects on the player, and follows them while it is open.
class EffectsPanel : public Panel {
public:
    EffectsPanel() : Panel(PanelType::EffectsPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    // One banner for each effect, in their order.
    void ShowBanners();

    Engine::Ref<EffectBanner> _bannerTemplate;
    Engine::Ref<Engine::Transform> _grid;
    Engine::Ref<Engine::Sprite> _absorptionSprite, _hasteSprite, _hungerSprite;
    std::vector<Engine::Ref<EffectBanner>> _banners;
};

}  // namespace Vantor::Cubora
