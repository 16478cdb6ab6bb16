#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <optional>
#include <vector>

#include "engine/ui/Text.h"
#include "ui/info/InfoPanel.h"
#include "ui/windows/BaseWindow.h"

namespace Vantor::Cubora {

// The links of the info panel as a window. Where the web API names no address, the configured forum stands in.
class InfoPanelOld : public BaseWindow {
public:
    // None until one of these windows has got the addresses.
    static std::optional<std::string> GetUrlFromData(InfoButtonType type);

    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;
    void Show() override;

private:
    static inline std::optional<SocialViewModel> _socialViewModel;

    std::vector<LinkButton> _buttons;
    Engine::Ref<Engine::Text> _textTitle, _textDescription;
};

// Opens one of the game's pages when its object is tapped.
class URLButton : public Engine::Component, public Engine::IPointerClickHandler {
public:
    InfoButtonType ButtonType = InfoButtonType::Forum;

    void Fields(Engine::FieldList& fields) override { fields("buttonType", ButtonType)("gaKey", _gaKey); }
    void OnPointerClick(Engine::PointerEvent& event) override;

private:
    std::string _gaKey;  // names this button in reports on the wiki
};

}  // namespace Vantor::Cubora
