#pragma once
#include "ui/blueprints/BlueprintPreviewPanelBase.h"

namespace Vantor::Cubora {

// The preview over the catalogue.
class BlueprintPreviewPanel : public BlueprintPreviewPanelBase {
public:
    BlueprintPreviewPanel() : BlueprintPreviewPanelBase(PanelType::BlueprintPreviewPanel) {}

    void Fields(Engine::FieldList& fields) override;

private:
    void ShowFacts(const Blueprint& blueprint) override;
    void Leave() override;

    Engine::Ref<Engine::Text> _downloadsCountText, _blocksCountText;
};

// The preview of a blueprint that the player earned by building another.
class BlueprintPreviewUnlockedPanel : public BlueprintPreviewPanelBase {
public:
    BlueprintPreviewUnlockedPanel() : BlueprintPreviewPanelBase(PanelType::BlueprintPreviewUnlockedPanel) {}
};

}  // namespace Vantor::Cubora
