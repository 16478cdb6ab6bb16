#pragma once
#include "engine/ui/Text.h"
#include "frame/panels/PanelOptions.h"
#include "ui/menu/sharing/ShareWorldPanel.h"

namespace Vantor::Cubora {

struct ShareWorldPanelOptions : PanelOptions {
    std::shared_ptr<Cubora::GameData> GameData;  // the world to publish
};

// Publishes a saved world with the picture that it has; also enters or deletes it.
class ShareWorldFromMenuPanel : public ShareWorldPanel {
public:
    ShareWorldFromMenuPanel() : ShareWorldPanel(PanelType::ShareWorldFromMenuPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void OnSharePressed() override;
    void OnLoadPressed();
    void OnDeletePressed();

    Engine::Ref<Engine::Text> _noImageText, _wrongWorldName;
    Engine::Ref<Engine::Button> _loadWorldButton, _deleteWorldButton;
    Engine::Ref<Engine::Texture> _screenTemplate;  // for a world without a picture
    bool _noScreenshot = true;
};

}  // namespace Vantor::Cubora
