/*
 * Adds a block count and a download count to the common preview, and goes back two steps instead
 * of one before placing.
 */
#include "ui/blueprints/BlueprintPreviewPanel.h"

#include "blueprints/Blueprint.h"
#include "frame/texts/HumanNumbers.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintPreviewPanel);
REGISTER_COMPONENT(BlueprintPreviewUnlockedPanel);

void BlueprintPreviewPanel::Fields(Engine::FieldList& fields) {
    BlueprintPreviewPanelBase::Fields(fields);
    fields("downloadsCountText", _downloadsCountText)("blocksCountText", _blocksCountText);
}

void BlueprintPreviewPanel::ShowFacts(const Blueprint& blueprint) {
    _blocksCountText->SetText(std::to_string(blueprint.GetSolidBlocksCount()));
    _downloadsCountText->SetText(Helper::ToHumanReadable(blueprint.SharedInfo.Downloads));
    // The parent is switched rather than the text, so what stands beside the number goes with it.
    // The player's own blueprints show no download count.
    _downloadsCountText->GetObject().ParentObject()->SetActive(!blueprint.IsUser());
}

// The catalogue beneath closes too.
void BlueprintPreviewPanel::Leave() {
    GoBack();
    GoBack();
}

}  // namespace Vantor::Cubora
