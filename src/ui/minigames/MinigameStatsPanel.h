/*
 * Holds the parts of the health and armour display: Open sets its visibility, and two private
 * handlers take the values.
 */
#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class ProgressBar;

// Health and armour in a minigame, as its server tells them.
class MinigameStatsPanel : public Panel {
public:
    MinigameStatsPanel() : Panel(PanelType::MinigameStatsPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void ShowHealth(float current, float max);
    void ShowArmor(int current, int max);

    Engine::Ref<Engine::Canvas> _canvas;
    Engine::Ref<Engine::SceneObject> _statsContainer, _healthContainer, _armourContainer;
    Engine::Ref<ProgressBar> _healthBar;
    // A plain picture filled by a fraction, while the health bar also carries a text.
    Engine::Ref<Engine::Image> _armourBar;
};

}  // namespace Vantor::Cubora
