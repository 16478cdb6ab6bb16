/*
 * Fills a catalogue tile from a blueprint and handles its two buttons. Init decides between the
 * player's own blueprint and a shared one, a click opens the preview, and the delete button asks
 * before DeleteOwnBlueprint removes the folder and opens the catalogue again. Tiles are reused, so
 * OnPutToPool undoes what Init set up.
 */
#include "ui/blueprints/BlueprintBanner.h"

#include <filesystem>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintHelper.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/HumanNumbers.h"
#include "frame/texts/Localized.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintOptions.h"
#include "ui/blueprints/BlueprintPicture.h"
#include "ui/blueprints/BlueprintShop.h"
#include "ui/blueprints/BlueprintsBannersPanel.h"
#include "ui/menu/Menus.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintBanner);

// The dialog that asked is still open, over the catalogue.
static void DeleteOwnBlueprint(const std::string& localId) {
    UIManager& screen = UIManager::Instance();
    screen.RaiseBackClicked(false);
    const auto folders = BlueprintHelper::GetBlueprintsPathes(false);
    // An id without a folder deletes nothing, and the catalogue is still opened anew.
    if (const auto folder = folders.find(localId); folder != folders.end()) std::filesystem::remove_all(folder->second);

    // The first step back closed the question, this one leaves the catalogue, so that Show opens
    // it with fresh options in the local category.
    screen.RaiseBackClicked(false);
    auto ownBlueprints = std::make_shared<BlueprintsPanelOptions>();
    ownBlueprints->Category = BlueprintShop::LocalCategory;
    screen.Show(PanelType::BlueprintsBannersPanel, std::move(ownBlueprints));
}

void BlueprintBanner::Fields(Engine::FieldList& fields) {
    fields("button", _button)("deleteButton", _deleteButton)("picture", _picture);
    fields("name", _name)("size", _size)("downloaded", _downloaded);
}

void BlueprintBanner::OnCreate() {
    _button->clicked.Add(this, &BlueprintBanner::OnButtonClick);
    _deleteButton->clicked.Add(this, &BlueprintBanner::OnDeleteButtonClick);
}

void BlueprintBanner::Init(std::shared_ptr<Blueprint> blueprint) {
    _blueprint = std::move(blueprint);
    const ClientSharedBlueprintInfo& info = _blueprint->SharedInfo;
    // An own blueprint is asked for its name and block count; for a shared one both come from
    // SharedInfo.
    const bool own = _blueprint->IsUser();
    _name->SetText(own ? _blueprint->Name() : info.Name);
    _size->SetText(std::to_string(own ? _blueprint->GetSolidBlocksCount() : info.BlocksCount));
    _downloaded->SetText(Helper::ToHumanReadable(info.Downloads));
    // Hides the parent object, so that whatever stands beside the number goes with it.
    _downloaded->GetObject().ParentObject()->SetActive(!own);
    Menus::SetShown(*_deleteButton, own);
    _picture->Show(_blueprint, {.celebratesUnlock = true});
}

void BlueprintBanner::OnPutToPool() {
    _picture->Clear();
    // A waiting tile would otherwise keep its blueprint in memory.
    _blueprint = nullptr;
    GetObject().SetActive(false);
    GetTransform().SetParent(&IServiceLocator::Current().WorldObjects()->BlueprintBannersContainer->GetTransform(),
                             false);
}

void BlueprintBanner::OnButtonClick() {
    _picture->FinishUnlock();
    UIManager::Instance().Show(PanelType::BlueprintPreviewPanel, std::make_shared<BlueprintOptions>(_blueprint));
}

void BlueprintBanner::OnDeleteButtonClick() {
    Menus::AskToDelete(ReplaceAll(Localized(UIElement::DeleteText), "%", _blueprint->Name()),
                       [localId = _blueprint->LocalId] { DeleteOwnBlueprint(localId); });
}

}  // namespace Vantor::Cubora
