/*
 * Shows one listed world and turns its buttons into launches, copies, downloads or deletions. Open
 * hands the click handlers a shared pointer to the options record, and the free functions pass it
 * along, so a chain goes on through the age and skin panels after this one has closed. Play loads
 * the player's own worlds directly; catalogue worlds go through PlaySharedWorld, with the two
 * questions first in multiplayer. Deleting changes the record itself, then refreshes the banner
 * that opened the panel.
 */
#include "ui/menu/worlds/WorldPreviewPanel.h"

#include "common/PathHelper.h"
#include "common/Utils.h"
#include "engine/platform/Device.h"
#include "frame/records/GameData.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/texts/Localized.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "ui/menu/SetAgePanelOptions.h"
#include "ui/menu/SkinsPanelOptions.h"
#include "ui/menu/worlds/WorldBanner.h"
#include "ui/menu/worlds/WorldCatalogue.h"
#include "ui/menu/worlds/WorldLauncher.h"
#include "ui/menu/worlds/WorldPicture.h"
#include "ui/menu/worlds/WorldSettingsPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldPreviewPanel);

namespace {

// The steps hold the record, not the panel: other panels come between them.
using Preview = std::shared_ptr<WorldPreviewPanelOptions>;

// Equal versions count as current: saved 3 against listed 4 is outdated, 4 against 4 is not.
bool IsOutdatedCopy(const GameData& saved, const GameData& listed) {
    return saved.WorldData.SharedInfo.ServerVersion < listed.WorldData.SharedInfo.ServerVersion;
}

void CopyOrDownloadNewWorld(const Preview& preview) {
    const GameData& listed = *preview->GameData;
    const bool singleplayer = preview->GameMode == GameMode::Singleplayer;
    // Only a singleplayer editor's choice can be made from a copy already saved, and that copy
    // must be as new as the listing, or the old world would be carried over. Anything else is
    // downloaded.
    if (singleplayer && preview->Category == SharedWorldSortType::EditorsChoice) {
        auto saved = WorldCatalogue::FindSavedCopy(listed, MultiplayerType::Spectator);
        if (saved && !IsOutdatedCopy(*saved, listed))
            return WorldLauncher::CopySingleplayerWorld(*saved, preview->GameData);
    }
    WorldLauncher::DownloadData(listed, singleplayer);
}

void PlaySharedWorld(const Preview& preview) {
    const GameData& listed = *preview->GameData;
    if (!listed.WorldData.SharedInfo.IsDownloaded) return CopyOrDownloadNewWorld(preview);
    // A spectator world is checked against its listing before it is loaded. With no saved copy, or
    // one at version 3 when 4 is listed, it is downloaded anew; other downloaded worlds load
    // without this check.
    if (listed.WorldData.MultiplayerType == MultiplayerType::Spectator) {
        auto saved = WorldCatalogue::FindSavedCopy(listed, MultiplayerType::Spectator);
        if (!saved || IsOutdatedCopy(*saved, listed)) {
            if (saved) WorldLauncher::DeleteOldCopy(*saved);
            return WorldLauncher::DownloadData(listed, preview->GameMode == GameMode::Singleplayer);
        }
    }
    WorldLauncher::LoadData(listed);
}

// Before the first game with others, the player picks a skin.
void ChooseSkinAndPlay(const Preview& preview) {
    if (PrefsManager::I().MultiplayerLaunchBeforeKey.Get()) return PlaySharedWorld(preview);
    auto skins = std::make_shared<SkinsPanelOptions>();
    skins->ContinueButtonAction = [preview] { PlaySharedWorld(preview); };
    UIManager::Instance().Show(PanelType::SkinsPanel, std::move(skins));
}

void AskAgeAndPlay(const Preview& preview) {
    // A stored age skips the question. Otherwise the chain goes on from the OK button's action.
    if (PrefsManager::I().PlayerAge.HasKey()) return ChooseSkinAndPlay(preview);
    auto age = std::make_shared<SetAgePanelOptions>();
    age->MessageText = Localized(UIElement::PlayerAge);
    age->OkButtonText = Localized(UIElement::ConfirmButton);
    age->OkButtonAction = [preview] { ChooseSkinAndPlay(preview); };
    UIManager::Instance().Show(PanelType::SetAgePanel, std::move(age));
}

// Holds its own pointer to the record, since closing the panel may drop the click handler and the
// pointer captured in it.
void PlayClicked(Preview preview) {
    if (preview->Category == SharedWorldSortType::None) {
        WorldLauncher::LoadData(*preview->GameData);
    } else {
        preview->GameMode == GameMode::Singleplayer ? PlaySharedWorld(preview) : AskAgeAndPlay(preview);
    }
}

// The banner then stands for another copy, or for none.
void OnCopyDeleted(const Preview& preview) {
    WorldData& world = preview->GameData->WorldData;
    auto other = WorldCatalogue::FindSavedCopy(*preview->GameData, world.MultiplayerType);
    // `world` refers into the shared record, so the banner sees the new id. When no copy is left
    // the old id stays and IsDownloaded turns false, which sends the next play to
    // CopyOrDownloadNewWorld.
    if (other) world.WorldId = other->WorldData.WorldId;
    world.SharedInfo.IsDownloaded = other != nullptr;
    if (preview->WorldBanner) preview->WorldBanner->Init(preview->GameData, preview->GameMode, preview->Category);
    UIManager::Instance().RaiseBackClicked(false);
}

void DeleteClicked(Preview preview) {
    WorldSettingsPanel::AskToDelete(
        preview->GameData,
        {.onDone = [preview] { OnCopyDeleted(preview); },
         .onCancel = [preview] { UIManager::Instance().Show(PanelType::WorldPreviewPanel, preview); }});
}

void CopyIdClicked(const WorldData& world) {
    // The pop-up follows the clipboard call inside the guarded step, so a failed copy shows no
    // message, while analytics hears of either outcome.
    const bool copied = LogErrorsOf([&] {
        Engine::Device::SetClipboard(world.SharedInfo.IsShared() ? world.SharedInfo.UniqeId
                                                                 : std::to_string(world.WorldId));
        Menus::ShowPopUp(UIElement::CopiedToBuffer);
    });
    GameAnalyticsController::Instance().SendSharedWorldsInfoWindowWorldIdCopied(copied);
}

}  // namespace

void WorldPreviewPanel::Fields(Engine::FieldList& fields) {
    fields("playButton", _playButton)("copyIdButton", _copyIdButton)("downloadAsNewButton", _downloadAsNewButton);
    fields("deleteButton", _deleteButton)("name", _name)("id", _id)("picture", _picture);
}

void WorldPreviewPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    Preview preview = Options<WorldPreviewPanelOptions>();
    if (!preview) return;
    ShowWorld(*preview);
    // Tied to this opening; a handler that outlived it would launch the earlier world as well on
    // the next click.
    _playButton->clicked.Add(WhileOpen(), [preview] { PlayClicked(preview); });
    _copyIdButton->clicked.Add(WhileOpen(), [preview] { CopyIdClicked(preview->GameData->WorldData); });
    _downloadAsNewButton->clicked.Add(WhileOpen(), [preview] { CopyOrDownloadNewWorld(preview); });
    _deleteButton->clicked.Add(WhileOpen(), [preview] { DeleteClicked(preview); });
}

void WorldPreviewPanel::ShowWorld(const WorldPreviewPanelOptions& preview) {
    const WorldData& world = preview.GameData->WorldData;
    const bool hasId = world.SharedInfo.IsShared() && !Utils::IsMinigameWorld(world.MultiplayerType);
    const bool downloaded = world.SharedInfo.IsDownloaded, singleplayer = preview.GameMode == GameMode::Singleplayer;
    _name->SetText(PathHelper::GetPureName(world.WorldName));
    _id->SetText(hasId ? world.SharedInfo.UniqeId : "");
    Menus::SetShown(*_copyIdButton, hasId);
    // Not shown together with the delete button: this one needs singleplayer, that one
    // multiplayer. A downloaded editor's choice in singleplayer offers it, the same world under
    // MyDownloads does not.
    Menus::SetShown(*_downloadAsNewButton,
                    downloaded && singleplayer && preview.Category != SharedWorldSortType::MyDownloads);
    Menus::SetShown(*_deleteButton, downloaded && !singleplayer);
    _picture->Show(preview.GameData, true);
}

void WorldPreviewPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    _picture->Clear();
}

}  // namespace Vantor::Cubora
