#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/ErrorRecords.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class BlueprintPicture;
class BlueprintPreviewController;

// Shows one blueprint as a turning model, or by its icon while its cells aren't on the device. Its one button unlocks
// and downloads it as far as needed, and leads on to placing it. Opened with BlueprintOptions.
class BlueprintPreviewPanelBase : public Panel, public Engine::IPointerDownHandler, public Engine::IDragHandler {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;

protected:
    explicit BlueprintPreviewPanelBase(PanelType type) : Panel(type, {PanelType::CoinsPanel}) {}

    // At the opening, and when the cells have come.
    virtual void ShowFacts(const Blueprint& blueprint) {}
    // Before the blueprint is placed.
    virtual void Leave() { GoBack(); }

private:
    void UpdateView();
    void SetupMeshPreview();
    void DownloadMissingCached();

    void OnBuyButtonClicked();
    void Buy();
    void OnBought(int coinsSpent);
    void OnRefused(int status, const ErrorViewModel& refusal);
    void DownloadData();
    void OnDownloadCompleted(Catalogue::DownloadResult result, const std::shared_ptr<Blueprint>& blueprint);
    void LoadData(std::shared_ptr<Blueprint> blueprint);

    Engine::Ref<Engine::Button> _buyButton;
    Engine::Ref<Engine::SceneObject> _buyButtonIcon;
    Engine::Ref<Engine::Text> _buyButtonText, _nameText;
    Engine::Ref<BlueprintPicture> _picture;
    Engine::Ref<Engine::RawImage> _preview;

    Engine::Ref<BlueprintPreviewController> _previewController;
    std::shared_ptr<Blueprint> _blueprint;
    ApiRequest _buyBlueprintRequest;
};

}  // namespace Vantor::Cubora
