#pragma once
#include "engine/ui/Text.h"
#include "network/webapi/IRESTApiRequest.h"
#include "ui/blueprints/BlueprintCameraPanel.h"

namespace Vantor::Cubora {

class Blueprint;

// The player moves and turns a blueprint to its spot, and builds it by hand or, for coins, at once. Opened with
// PlaceBlueprintOptions.
class PlaceBlueprintPanel : public BlueprintCameraPanel {
public:
    PlaceBlueprintPanel() : BlueprintCameraPanel(PanelType::PlaceBlueprintPanel, {PanelType::CoinsPanel}) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    // The server may have taken the coins already, so its answer is waited for.
    bool SystemBackButtonEnabled() const override { return !_isBuying; }

private:
    void OnCancelled() override;
    bool CanBuildHere() const;
    void AskBeforeReplacing(void (PlaceBlueprintPanel::*place)());
    void PlaceByHand();
    void BuildPlan();
    void PlaceAtOnce();
    void Buy();
    void OnBought(int coinsSpent);
    void SetBuying(bool buying);

    Engine::Ref<Engine::Button> _instantPlaceButton, _acceptButton, _rotateButton;
    Engine::Ref<Engine::Text> _instantPlaceCostText;

    std::shared_ptr<Blueprint> _blueprint;
    ApiRequest _request;
    bool _isBuying = false;
};

}  // namespace Vantor::Cubora
