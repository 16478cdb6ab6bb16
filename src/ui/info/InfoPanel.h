#pragma once
#include <optional>
#include <vector>

#include "engine/ui/Selectable.h"
#include "network/webapi/records/SettingsRecords.h"
#include "shared/util/NamedEnum.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class IRESTApiRequest;

NAMED_ENUM(InfoButtonType, int32_t, Wiki, Forum, Website, Support, Publisher, Youtube, Facebook, Instagram, Twitter, Vk,
           Quora, Reddit)

// A button that leads to one of the game's pages.
struct LinkButton {
    InfoButtonType Type = InfoButtonType::Wiki;
    Engine::Ref<Engine::Button> Button;

    void Fields(Engine::FieldList& fields) { fields("type", Type)("button", Button); }
};

// Links to the game's pages, whose addresses the web API tells. A page without an address has no button.
class InfoPanel : public Panel {
public:
    static const std::string& GetUrlFromData(const SocialViewModel& links, InfoButtonType type);
    // Reports it, and opens the browser.
    static void Visit(InfoButtonType type, const std::string& address);

    InfoPanel() : Panel(PanelType::InfoPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    Cubora::BackgroundType BackgroundType() const override;
    Cubora::BackgroundEffectType BackgroundEffectType() const override;

private:
    void OnAnswer(const SocialViewModel* links);
    void ShowLinks();
    void OnButtonClick(InfoButtonType type);

    std::vector<LinkButton> _buttons;
    Engine::Ref<Engine::SceneObject> _notConnected;
    SocialViewModel _socialViewModel;
    std::shared_ptr<IRESTApiRequest> _request;
};

}  // namespace Vantor::Cubora
