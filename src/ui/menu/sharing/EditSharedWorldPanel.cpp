/*
 * Lets a moderator edit a shared world or publish it to one of the lists. Open clears everything
 * and then shows either the publishing fields at once or, for editing, the world's data once the
 * server has answered. RequestWorldInfo serves both modes: in publishing it only shows the target
 * world, with editing locked. The requests outlive a button press and perhaps the panel, so their
 * callbacks carry copies, or references they check before use. The rows in _worlds come from the
 * last accepted answer and are what a screenshot's version is looked up in.
 */
#include "ui/menu/sharing/EditSharedWorldPanel.h"

#include <fmt/format.h>
#include <algorithm>

#include "common/PathHelper.h"
#include "common/WholeNumber.h"
#include "engine/core/Engine.h"
#include "engine/platform/Device.h"
#include "engine/platform/Phone.h"
#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "frame/records/FixedConstants.h"
#include "frame/tasks/Task.h"
#include "frame/texts/Localized.h"
#include "network/sharing/packs/PackController.h"
#include "network/sharing/uploads/UploadSharedWorldController.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/ServerAddresses.h"
#include "shared/types/Guid.h"
#include "shared/util/Encryption.h"
#include "shared/util/EnumNames.h"
#include "ui/AlertPanelOptions.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "ui/menu/worlds/WorldNameInput.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EditSharedWorldPanel);

namespace {

// The order here is the order in the dropdown. Open fills it from this table and OnPublishPressed
// uses the chosen index on it, so value 2 publishes as EggWars.
constexpr std::pair<SharedWorldSortType, UIElement> PublishedTypes[] = {
    {SharedWorldSortType::EditorsChoice, UIElement::EditorsChoice},
    {SharedWorldSortType::SnowballFight, UIElement::SnowballFightHeader},
    {SharedWorldSortType::EggWars, UIElement::EggWarsHeader},
    {SharedWorldSortType::BedWars, UIElement::BedWarsHeader}};
// Sent as the target when the target field is left empty.
constexpr int64_t NoTargetWorld = -1;

void AlertSuccess(int, const std::string&) {
    UIManager::Instance().Show(PanelType::AlertPanel,
                               std::make_shared<AlertPanelOptions>(Localized(UIElement::ModerationSuccess)));
}

// The handler keeps only the pointer, so the line must live until the request has failed; string
// literals do.
WebFailure LogFailure(const char* line) {
    return [line](int) { DebugVantor::LogError(line); };
}

void ShowAll(bool shown, const auto&... widgets) {
    (Menus::SetShown(*widgets, shown), ...);
}

// Gives nothing for text that is no whole number, and has logged it by then, so callers just stop.
std::optional<int64_t> ParseTargetId(const std::string& text) {
    const auto id = ParseWholeNumber<int64_t>(text);
    if (!id) DebugVantor::LogError("Wrong target world ID format!");
    return id;
}

}  // namespace

void EditSharedWorldPanel::Fields(Engine::FieldList& fields) {
    fields("editWorldNameInput", _editWorldNameInput)("versions", _versions)("screenshot", _screenshot);
    fields("loadScreenshotButton", _loadScreenshotButton)("saveScreenshotButton", _saveScreenshotButton);
    fields("screenshotVersion", _screenshotVersion)("publishWorldNameInput", _publishWorldNameInput);
    fields("targetIdContainer", _targetIdContainer)("targetId", _targetId)("loadTargetInfoButton",
                                                                           _loadTargetInfoButton);
    fields("worldType", _worldType)("publishVersionContainer", _publishVersionContainer);
    fields("publishVersion", _publishVersion)("publishButton", _publishButton)("disableButton", _disableButton);
    fields("forceUpdateButton", _forceUpdateButton)("helpButton", _helpButton);
}

void EditSharedWorldPanel::OnCreate() {
    _editWorldNameInput->SaveButtonPressed.Add(this, &EditSharedWorldPanel::OnSaveWorldNamePressed);
    _loadScreenshotButton->clicked.Add(this, &EditSharedWorldPanel::OnLoadScreenshotPressed);
    _saveScreenshotButton->clicked.Add(this, &EditSharedWorldPanel::OnSaveScreenshotPressed);
    _loadTargetInfoButton->clicked.Add(this, &EditSharedWorldPanel::OnLoadTargetInfoPressed);
    _publishButton->clicked.Add(this, &EditSharedWorldPanel::OnPublishPressed);
    _disableButton->clicked.Add(this, &EditSharedWorldPanel::OnDisablePressed);
    // Concerns the lists as a whole and touches nothing of this panel, so it captures nothing.
    _forceUpdateButton->clicked.Add(this, [] {
        RestApiClient::Instance().ForceUpdateSharedWorlds(AlertSuccess, LogFailure("Update of the lists was failed!"));
    });
    _helpButton->clicked.Add(this, [] { Engine::Device::OpenInBrowser(ServerAddresses::Get().ModerationHelp); });
    Menus::SetShown(*_helpButton, !ServerAddresses::Get().ModerationHelp.empty());
}

// --- What is shown

void EditSharedWorldPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    std::vector<std::string> names;
    for (const auto& [type, name] : PublishedTypes) names.push_back(Localized(name));
    // The options go in before the value, which picks the first of them.
    _worldType->SetOptions(std::move(names));
    _worldType->SetValue(0);
    _options = std::dynamic_pointer_cast<EditSharedWorldOptions>(options);
    // Cleared before the options are checked, so that an opening without usable options doesn't
    // show the world from last time.
    Reset();
    if (!_options) return DebugVantor::LogError("Options is null!");
    _options->EditMode == EditSharedWorldMode::Create ? InitPublishPanel() : RequestWorldInfo(_options->WorldId, true);
}

void EditSharedWorldPanel::Reset() {
    // Makes answers still on their way from an earlier opening count as outdated.
    _requestNumber++;
    _worlds.clear();
    _isWorldInfoLoaded = false;
    _versions->SetText("");
    _publishVersion->SetText("");
    _screenshot->SetTexture(_picked = nullptr);
    _editWorldNameInput->SetActive(false);
    _publishWorldNameInput->SetActive(false);
    _targetIdContainer->SetActive(false);
    _publishVersionContainer->SetActive(false);
    ShowAll(false, _versions, _loadScreenshotButton, _saveScreenshotButton, _screenshot, _screenshotVersion, _worldType,
            _publishButton, _disableButton, _forceUpdateButton);
}

// Each request takes a new number, and an answer is dropped if another has been taken since. If
// requests 5 and 6 are both under way, the answer to 5 is ignored even when it comes last.
void EditSharedWorldPanel::RequestWorldInfo(int64_t worldId, bool interactable) {
    // Stays false until a fitting answer arrives, which keeps OnPublishPressed from going on with
    // a target that is still loading.
    _isWorldInfoLoaded = false;
    auto onAnswer = [=, self = Engine::Ref(this), number = ++_requestNumber](
                        int, const SharedWorldModerationInfoViewModel& answer) {
        if (!self || self->_requestNumber != number) return;
        // An empty list leaves the flag false and never reaches InitEditPanel, which reads the
        // first row.
        if (answer.Worlds.empty())
            return DebugVantor::LogError(fmt::format("There is no worlds with this ID: {0}!", worldId));
        self->_worlds = answer.Worlds;
        self->_isWorldInfoLoaded = true;
        self->InitEditPanel(interactable);
    };
    RestApiClient::Instance().RequestSharedWorldInfo(worldId, onAnswer,
                                                     LogFailure("Request of world info was failed!"));
}

void EditSharedWorldPanel::InitPublishPanel() {
    _publishWorldNameInput->SetActive(true);
    // The name is only shown here; publishing sends the one from the options.
    _publishWorldNameInput->Init(_options->WorldName, false);
    _targetIdContainer->SetActive(true);
    _publishVersionContainer->SetActive(true);
    ShowAll(true, _worldType, _publishButton);
}

// Needs at least one row in _worlds. When not interactable, it adds the target's name and versions
// to the publishing fields and hides what would edit them.
void EditSharedWorldPanel::InitEditPanel(bool interactable) {
    _editWorldNameInput->SetActive(true);
    _editWorldNameInput->Init(_worlds.front().Name, interactable);
    ShowAll(interactable, _loadScreenshotButton, _saveScreenshotButton, _screenshot, _screenshotVersion,
            _disableButton);
    ShowAll(true, _versions, _forceUpdateButton);

    // A copy is sorted, so _worlds keeps the server's order, whose first row gives the name above.
    // Rows from 1.0 to 1.2 and from 1.2 to 1.5 read "[1.0 - 1.2), [1.2 - 1.5)", the upper end
    // written as excluded.
    std::vector<SharedWorldModerationInfo> rows = _worlds;
    std::ranges::stable_sort(rows, {}, &SharedWorldModerationInfo::MinVersion);
    std::vector<std::string> ranges;
    for (const auto& row : rows) ranges.push_back(fmt::format("[{0} - {1})", row.MinVersion, row.MaxVersion));
    _versions->SetText(fmt::format("{}", fmt::join(ranges, ", ")));
}

// --- Editing

void EditSharedWorldPanel::OnSaveWorldNamePressed() {
    std::string name = _editWorldNameInput->Value();
    const bool accepted = WorldHelper::CheckName(name);
    // The text goes back into the field even if it is refused, so the field shows the same name
    // that was checked and would be sent.
    _editWorldNameInput->SetValue(name);
    if (!accepted) return;
    RestApiClient::Instance().SharedWorldUpdateName(_options->WorldId, name, AlertSuccess,
                                                    LogFailure("Update of world name was failed!"));
}

void EditSharedWorldPanel::OnLoadScreenshotPressed() {
    Engine::Phone::PickFile("png,jpg,jpeg", [self = Engine::Ref(this)](std::optional<std::string> path) {
        // No path means that no file was picked, and the former picture stays.
        if (!self || !path) return;
        // Only loaded and shown here; it is sent when the save button is pressed.
        self->_picked = PackControllerBase::LoadTexture(SafeFile::Read(*path));
        self->_screenshot->SetTexture(self->_picked);
    });
}

void EditSharedWorldPanel::OnSaveScreenshotPressed() {
    if (!_picked) return DebugVantor::LogError("Texture is null!");
    const std::string& version = _screenshotVersion->GetText();
    // The version typed in must equal the MinVersion of a loaded row exactly; one that merely lies
    // within a row's range isn't found.
    const auto row = std::ranges::find(_worlds, version, &SharedWorldModerationInfo::MinVersion);
    if (row == _worlds.end()) return DebugVantor::LogError(fmt::format("Can't find version: {0}!", version));
    // Locked until the routine ends its wait, so a second upload can't start beside the first.
    _saveScreenshotButton->SetInteractable(false);
    // The picture is encoded as JPEG whatever type was picked. The row is handed over as a copy,
    // because a new answer may replace _worlds during the upload.
    Task(UpdateScreenshotRoutine(this, *row, Engine::EncodeJpeg(_picked->Pixels())));
}

// Works in two steps: the picture is uploaded to the world's file server, then the API is told
// where it lies. All parameters are taken by value, since the routine runs on over many frames
// after its caller has returned.
Engine::Routine EditSharedWorldPanel::UpdateScreenshotRoutine(Engine::Ref<EditSharedWorldPanel> self,
                                                              SharedWorldModerationInfo world,
                                                              std::vector<uint8_t> picture) {
    const FileToSend file{Constants::PreviewIconName, std::move(picture)};
    // Each upload gets a folder of its own, and the same name goes into the update below so that
    // the file can be found.
    const std::string folder = Guid::NewGuid().ToString();
    const auto request = file.Post(PathHelper::CombineUri(world.ServerUrl, ""), folder);
    // Looks once a frame and adds up the frame times, giving up when the sum passes
    // TimeoutSeconds.
    for (float waited = 0; !request->Done() && waited <= UploadSharedWorldController::TimeoutSeconds;) {
        co_yield Engine::NextFrame;
        waited += Engine::Clock::Delta();
    }
    // Done before the error check, so the button comes back after a failure or a timeout too. The
    // panel may be gone by now.
    if (self) self->_saveScreenshotButton->SetInteractable(true);
    // The result is read only from a finished request; an unfinished one here means the time ran
    // out.
    const std::string error = request->Done() ? request->Result().error : "Web request timeout!";
    if (!error.empty()) co_return DebugVantor::LogError(error);

    DebugVantor::Log("File upload complete!");
    // Reached only after a successful upload, so the API isn't pointed at a file that failed to
    // arrive. The digest is taken from the same bytes that were sent.
    const UpdateSharedWorldScreenshotEditModel update{.WorldId = world.Id,
                                                      .Folder = folder,
                                                      .FileName = file.FileName,
                                                      .ServerUrl = world.ServerUrl,
                                                      .Version = world.MinVersion,
                                                      .IconDigest = Encryption::GetDigestAsString(file.Data)};
    RestApiClient::Instance().SharedWorldUpdateScreenshot(update, AlertSuccess,
                                                          LogFailure("Update of screenshot was failed!"));
}

void EditSharedWorldPanel::OnDisablePressed() {
    // The ID is copied because the panel is left right after the request is sent, without waiting
    // for the answer.
    Menus::Ask(Localized(UIElement::ModerationAreYouSure), [worldId = _options->WorldId] {
        RestApiClient::Instance().DisableSharedWorld(worldId, AlertSuccess, LogFailure("Disable world failed!"));
        GoBack();
    });
}

// --- Publishing

void EditSharedWorldPanel::OnLoadTargetInfoPressed() {
    // The target is shown for checking only, so its fields can't be edited.
    if (const auto id = ParseTargetId(_targetId->GetText())) RequestWorldInfo(*id, false);
}

void EditSharedWorldPanel::OnPublishPressed() {
    const auto type = size_t(_worldType->Value());
    const std::string& targetText = _targetId->GetText();
    // Must come before the table is read with this index further down.
    if (type >= std::size(PublishedTypes)) return DebugVantor::LogError("Unexpected world type!");
    // An empty target field passes without any info; a target typed in needs an answer loaded
    // first.
    if (!targetText.empty() && !_isWorldInfoLoaded)
        return DebugVantor::LogError("Info about target world wasn't loaded!");
    if (_publishVersion->GetText().empty()) return DebugVantor::LogError("Minimal supported version wasn't set!");
    const std::optional<int64_t> target = targetText.empty() ? NoTargetWorld : ParseTargetId(targetText);
    if (!target) return;

    // Locked only after the last check, as the early returns above would leave it locked. Success
    // and failure both unlock it.
    _publishButton->SetInteractable(false);
    RestApiClient::Instance().PublishSharedWorld(
        {.WorldType = PublishedTypes[type].first,
         .SourceWorldId = _options->WorldId,
         .TargetWorldId = *target,
         .WorldName = _options->WorldName,
         .MinVersion = _publishVersion->GetText()},
        [button = _publishButton](int status, const std::string& answer) {
            // The callbacks hold the button and not the panel, and check it because it may be gone
            // when the answer comes.
            if (button) button->SetInteractable(true);
            AlertSuccess(status, answer);
        },
        [button = _publishButton](int) {
            if (button) button->SetInteractable(true);
            DebugVantor::LogError("Publish world failed!");
        });
}

}  // namespace Vantor::Cubora
