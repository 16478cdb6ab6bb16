#pragma once
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

// A picture on the compass strip. It changes only when that can be noticed, since each change redraws the canvas.
class CompassMarker : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;

    // From the middle of a strip that is `max` wide.
    void UpdatePosition(float position, float max);
    void UpdateAppearance(float alpha);
    void Show() { _icon->SetEnabled(true); }
    virtual void Hide() { _icon->SetEnabled(false); }

private:
    Engine::Ref<Engine::Image> _icon;
    float _prevPos = 0, _prevAlpha = 0;
};

// That of another player.
class CompassPlayerViewer : public CompassMarker {
public:
    void Fields(Engine::FieldList& fields) override;

    void UpdateNick(const std::string& nick);
    void DisplayNick(bool show) { _nick->GetObject().SetActive(show); }
    void Hide() override;

private:
    Engine::Ref<Engine::Text> _nick;
};

}  // namespace Vantor::Cubora
