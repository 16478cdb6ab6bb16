#pragma once
#include "engine/ui/Text.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

// A line of text over whatever is open, gone after two seconds.
class AlertPanel : public Panel {
public:
    static constexpr float ShowTime = 2;

    AlertPanel() : Panel(PanelType::AlertPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void OnUpdate() override;

private:
    void Place();

    Engine::Ref<Engine::Text> _text;
    Engine::Ref<Engine::RectTransform> _plate;
};

}  // namespace Vantor::Cubora
