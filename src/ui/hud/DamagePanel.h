#pragma once
#include <vector>

#include "engine/core/Routine.h"
#include "engine/ui/Graphic.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

// An arrow around the screen's middle that points to where a hit came from, and fades.
class DamageIndicator : public Engine::Component {
public:
    // Degrees from where the player looks to where the hit came from; positive to the right.
    static float GetHitAngle(const Engine::Transform& player, Engine::Vector3 incomingDir);

    Engine::Event<DamageIndicator*> Disposed;  // it can be used again

    void Fields(Engine::FieldList& fields) override { fields("image", _image); }
    void OnDisable() override { Hide(); }
    void Show(const Engine::Transform& player, Engine::Vector3 direction);
    void Hide();

private:
    Engine::Routine Fade();

    Engine::Ref<Engine::Image> _image;
};

// Each opening shows one more hit.
class DamagePanel : public Panel {
public:
    DamagePanel() : Panel(PanelType::DamagePanel) {}

    void Fields(Engine::FieldList& fields) override { fields("damageIndicatorTemplate", _damageIndicatorTemplate); }
    void Open(PanelOptionsPtr options) override;

private:
    void OnIndicatorDisposed(DamageIndicator* indicator);

    Engine::Ref<DamageIndicator> _damageIndicatorTemplate;
    std::vector<Engine::Ref<DamageIndicator>> _indicators;  // idle ones
};

}  // namespace Vantor::Cubora
