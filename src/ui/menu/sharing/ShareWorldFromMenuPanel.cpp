/*
 * Offers a saved world for upload, for playing or for deletion. Open takes the world from the
 * options and tries to load its picture; the result is kept in `_noScreenshot`, which makes
 * OnSharePressed refuse a world without one. The upload works on a copy, and its callback holds no
 * reference to the panel, so the outcome is shown even after the player has left.
 */
#include "ui/menu/sharing/ShareWorldFromMenuPanel.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/texts/Localized.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "ui/menu/Menus.h"
#include "ui/menu/worlds/WorldCatalogue.h"
#include "ui/menu/worlds/WorldLauncher.h"
#include "ui/menu/worlds/WorldSettingsPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ShareWorldFromMenuPanel);

void ShareWorldFromMenuPanel::Fields(Engine::FieldList& fields) {
    ShareWorldPanel::Fields(fields);
    fields("noImageText", _noImageText)("wrongWorldName", _wrongWorldName)("screenTemplate", _screenTemplate);
    fields("loadWorldButton", _loadWorldButton)("deleteWorldButton", _deleteWorldButton);
}

void ShareWorldFromMenuPanel::OnCreate() {
    ShareWorldPanel::OnCreate();
    _loadWorldButton->clicked.Add(this, &ShareWorldFromMenuPanel::OnLoadPressed);
    _deleteWorldButton->clicked.Add(this, &ShareWorldFromMenuPanel::OnDeletePressed);
    // The message about a refused name goes as soon as the player changes the text.
    _worldName->valueChanged.Add(this, [this](const std::string&) { _wrongWorldName->SetText(""); });
}

void ShareWorldFromMenuPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    ShowWorld(*Engine::Need(Options<ShareWorldPanelOptions>().get()).GameData);
    GameAnalyticsController::Instance().SendSharedWorldUploadButton({.worldSelection = true});

    Engine::Ref<Engine::Texture> picture;
    // A picture that fails to load leaves `picture` null and is treated like one that does not
    // exist: the template is shown, and sharing is refused.
    LogErrorsOf([&] { picture = WorldCatalogue::Controller().PackController().LoadScreenshot(*_gameData, false); });
    _noScreenshot = !picture;
    _screenshot->SetTexture(picture ? picture : _screenTemplate);
    Menus::SetShown(*_noImageText, _noScreenshot);
    _wrongWorldName->SetText("");
}

void ShareWorldFromMenuPanel::OnSharePressed() {
    if (_noScreenshot) return Menus::ShowPopUp(UIElement::ShareWorldScreenshotNotFoundNotification);
    GameAnalyticsController::Instance().SendSharedWorldUploadButton({.worldSelection = true, .shareWorld = true});
    // Unlike in the game's panel, a refused name does not stop the upload.
    if (!TrySaveName()) _wrongWorldName->SetText(Localized(UIElement::WorldNameErrorEngine));  // it keeps its old one

    const std::shared_ptr<GameData> world = _gameData->Copy();
    auto onProgress = [world, startedAt = Engine::Clock::RealNow()](UploadSharedWorldPhase phase, bool success,
                                                                    bool preventMessage) {
        DebugVantor::Log(fmt::format("Phase {0} {1}", ToString(phase), success ? "completed" : "failed"));
        const bool last = phase == UploadSharedWorldPhase::Final;
        // A failure is shown in whatever phase it comes, success with the last one. The report
        // waits for the last phase in both cases.
        if (last || !success) ShowOutcome(success, preventMessage);
        if (last) Report(*world, startedAt, success);
    };
    WorldCatalogue::Controller().Upload(IServiceLocator::Current(), world, false, onProgress);
}

void ShareWorldFromMenuPanel::OnLoadPressed() {
    GameAnalyticsController::Instance().SendSharedWorldUploadButton({.worldSelection = true, .loadWorld = true});
    WorldLauncher::LoadData(*_gameData);
}

void ShareWorldFromMenuPanel::OnDeletePressed() {
    auto leave = [] {
        GoBack();  // from the question
        GoBack();
    };
    // The question gets a copy of its own, since `_gameData` is a bare pointer that belongs to
    // somebody else.
    WorldSettingsPanel::AskToDelete(_gameData->Copy(), {.onDone = leave});
}

}  // namespace Vantor::Cubora
