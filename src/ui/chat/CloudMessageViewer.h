#pragma once
#include "engine/ui/Text.h"
#include "ui/hud/FacingSign.h"

namespace Vantor::Cubora {

// The speech bubble above a player's figure: the beginning of what the player said last, for four seconds. Its template
// is UI/Chat/Speech.
class CloudMessageViewer : public FacingSign {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;
    void OnUpdate() override;

    // Says nothing while it is invisible, nor afterwards.
    void Show(const std::string& text);
    // At once, for the next player.
    void Forget();
    bool IsVisible() const override { return _isVisible; }
    void SetIsVisible(bool visible);

private:
    void ShowBubble(bool shown) { _messageBubble->GetObject().SetActive(shown); }

    Engine::Ref<Engine::Image> _messageBubble;
    Engine::Ref<Engine::Text> _label;
    float _shownUntil = 0;
    bool _isVisible = false;
};

}  // namespace Vantor::Cubora
