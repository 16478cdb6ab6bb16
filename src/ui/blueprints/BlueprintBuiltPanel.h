#pragma once
#include "engine/ui/Selectable.h"
#include "network/webapi/IRESTApiRequest.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class Blueprint;

// Lasts as long as the flight around a finished building; afterwards it asks the server for the reward. Opened
// with BlueprintBuiltPanelParams.
class BlueprintBuiltPanel : public Panel {
public:
    static constexpr float EnableSystemBackButtonTimer = 2;  // seconds

    BlueprintBuiltPanel() : Panel(PanelType::BlueprintBuiltPanel) {}

    void Fields(Engine::FieldList& fields) override { fields("skipButton", _skipButton); }
    void OnCreate() override;
    void OnPause(bool paused) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    bool SystemBackButtonEnabled() const override;

private:
    static void Skip();
    void RequestNewBlueprint(const std::shared_ptr<Blueprint>& built);

    Engine::Ref<Engine::Button> _skipButton;
    float _openedAt = 0;
    ApiRequest _request;
};

}  // namespace Vantor::Cubora
