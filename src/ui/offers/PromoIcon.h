#pragma once
#include <memory>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"

namespace Vantor::Cubora {

struct PromoData;

// The picture of a promotion, which leads to its panel. Hidden until it is shown one.
class PromoIcon : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnEnable() override { StartRoutine(PlayAppearAnimation()); }

    void Show(std::shared_ptr<PromoData> promoData, bool enabled);

private:
    Engine::Routine PlayAppearAnimation();
    void OpenPanel();

    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Image> _image;
    std::shared_ptr<PromoData> _promoData;
};

}  // namespace Vantor::Cubora
