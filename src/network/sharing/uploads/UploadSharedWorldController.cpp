/*
 * Runs an upload as four stages, stepped once a frame by one routine, after a save of the world
 * where that is needed. The stages hand their results on in a shared state, and the controller's
 * pointer to that state also says which upload is current: clearing or replacing it stops the old
 * one at its next check. Stages report failure by throwing, and the routine turns this into the
 * end of the upload. Web callbacks hold only the state, so a late answer can't disturb a newer
 * upload.
 */
#include "network/sharing/uploads/UploadSharedWorldController.h"

#include <fmt/format.h>
#include <algorithm>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/FixedConstants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Task.h"
#include "frame/tasks/ThreadTask.h"
#include "frame/texts/Localized.h"
#include "network/sharing/ContentHelper.h"
#include "network/sharing/FailedOperationException.h"
#include "network/sharing/packs/PackController.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/ServerAddresses.h"
#include "services/GameAnalyticsController.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/persistence/SafeFile.h"
#include "world/storage/IShowLoadingScreen.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using Phase = UploadSharedWorldPhase;

std::shared_ptr<Engine::WebRequest> FileToSend::Post(const std::string& serverUrl, const std::string& folder) const {
    constexpr size_t LongestReply = 64 << 10;
    // The path is appended without a slash, so the server's address must end in one. Anything that
    // is no web address is replaced by an empty one.
    const std::string address =
        ContentHelper::IsWebAddress(serverUrl) ? fmt::format("{0}cgi-bin/upload.cgi", serverUrl) : "";
    auto request = Engine::WebRequest::Post(
        address, {{"file", {Data.begin(), Data.end()}, FileName, "application/octet-stream"}, {"folder", folder}});
    request->sizeLimit = LongestReply;
    request->Send();
    return request;
}

// Shared by the controller, the running routine and the callbacks, so it outlives a cancel for as
// long as one of them still holds it.
struct UploadSharedWorldController::UploadState {
    GameData Data;
    Progress Callback;
    UploadSharedWorldPhase Phase = Phase::Initial;
    InfoData Pack;
    std::vector<std::filesystem::path> Files;  // in the order of sending
    UploadSharedWorldInitializeViewModel Announced;
    // Empty while a request is under way. Both API stages wait on it, so the first has to empty it
    // again for the second.
    std::optional<bool> Answered;  // the web API's last request, with success or without

    void RaiseCallback(bool success, bool preventShowMessage) const {
        if (Callback) Callback(Phase, success, preventShowMessage);
    }
};

// Follows the save of the world that is being played.
class UploadSharedWorldController::UploadTask : public ThreadTask, public IShowLoadingScreen {
public:
    explicit UploadTask(std::function<void()> start) : ThreadTask(Priority::MainThread), _start(std::move(start)) {}
    bool ShowLoadingScreen() const override { return true; }
    void Execute() override { _start(); }

private:
    std::function<void()> _start;
};

static LoadingScreenPanel& UploadScreen() {
    return UIManager::Instance().LoadingScreenPanel();
}

void UploadSharedWorldController::Init(IServiceLocator* container,
                                       std::shared_ptr<PackControllerWorld> packController) {
    _container = container;
    _packController = std::move(packController);
}

// The state is taken away before the callback runs, so whoever is called finds the controller
// idle. With the container gone, a save that finishes later starts no upload, as UploadInternal
// then returns at once.
void UploadSharedWorldController::Dispose() {
    if (const State state = std::exchange(_uploadState, nullptr)) state->RaiseCallback(false, true);
    _container = nullptr;
}

// --- Beginning and end

void UploadSharedWorldController::Upload(IServiceLocator& container, std::shared_ptr<GameData> data, bool needSave,
                                         Progress onComplete) {
    GameAnalyticsController::Instance().SendSharedWorldUpload();
    if (!data) return onComplete(Phase::Initial, false, false);
    const MultiplayerType type = data->WorldData.MultiplayerType;
    // Worlds of these two types go up as they were last saved, even when a save is asked for.
    if (!needSave || type == MultiplayerType::EggWars || type == MultiplayerType::BedWars)
        return UploadInternal(*data, std::move(onComplete));

    // The task holds the controller weakly: if that is gone when the save is done, nothing starts.
    // The record is held strongly, as it is read only then.
    container.World()->SaveWorld(std::make_shared<UploadTask>([self = weak_from_this(), data, onComplete] {
        if (const auto controller = self.lock()) controller->UploadInternal(*data, onComplete);
    }));
}

// Works on its own copy of the record. Setting a new state makes the routine of an earlier upload
// stop at its next check.
void UploadSharedWorldController::UploadInternal(const GameData& data, Progress onComplete) {
    if (!_container) return;
    _uploadState = std::make_shared<UploadState>(UploadState{data, std::move(onComplete)});
    UploadScreen().OpenBlocker(Localized(UIElement::PackingFiles));
    Task(Run(shared_from_this(), _uploadState));
}

// Static, with the controller as a parameter, so that the routine itself keeps it alive between
// frames. The state is compared before each step, hence no stage goes on after a cancel, and none
// needs to look for one right after a yield.
Engine::Routine UploadSharedWorldController::Run(std::shared_ptr<UploadSharedWorldController> self, State state) {
    using Self = UploadSharedWorldController;
    static constexpr Engine::Routine (Self::*Stages[])(State) = {&Self::Pack, &Self::Initialize, &Self::SendFiles,
                                                                 &Self::SendFinalMessage};
    try {
        for (const auto stage : Stages) {
            const Engine::Routine steps = ((*self).*stage)(state);
            while (self->_uploadState == state && steps.Step()) co_yield Engine::NextFrame;
        }
    } catch (const std::exception& error) {
        // The stages throw an empty message when a web API call fails; that one is not logged.
        if (*error.what()) DebugVantor::LogError(error.what());
        // An error from an upload that has already ended must not end the one that followed it.
        if (self->_uploadState == state) self->AbandonSending({.RiseErrorEvent = true});
    }
}

// The check keeps a cancel while idle out of the analytics, which AbandonSending sends with or
// without an upload.
void UploadSharedWorldController::StopUploading() {
    if (_uploadState) AbandonSending({.PreventShowMessage = true, .Canceled = true});
}

// Ends the current upload, if there is one. The state is cleared first and the caller told after
// the screen has closed, so the callback may begin a new upload. The container is there whenever a
// state is: UploadInternal requires it, and Dispose clears both. Without RiseErrorEvent or
// Canceled the caller hears nothing.
void UploadSharedWorldController::AbandonSending(AbandonSendingData data) {
    if (const State state = std::exchange(_uploadState, nullptr)) {
        UploadScreen().Close(false);
        if (auto events = _container->EngineEvents()) events->Pause(false);
        if (data.RiseErrorEvent || data.Canceled) state->RaiseCallback(false, data.PreventShowMessage);
    }
    if (data.SkipAnalytics) return;
    if (data.RiseErrorEvent) GameAnalyticsController::Instance().SendSharingError();
    if (data.Canceled) GameAnalyticsController::Instance().SendSharingCanceled();
}

// --- The stages

Engine::Routine UploadSharedWorldController::Pack(State state) {
    // Runs on a worker, so it captures the state and the pack controller themselves rather than
    // this object. The main thread reads the results only in later stages, once this one is done.
    auto pack = [state, packs = _packController] {
        state->Pack = packs->Pack(state->Data, false, false);
        // SendFinalMessage reads the digest unchecked and relies on this.
        if (!state->Pack.IconDigest) throw FailedOperationException("The world has no picture");
        const std::filesystem::path folder = packs->GetPakDirectoryPath(state->Data, false);
        // The picture is left out here and added last, because SendFiles tells it by its place at
        // the end.
        for (const std::string& name : Engine::Folders::List(folder))
            if (name != Constants::PreviewIconName) state->Files.push_back(folder / name);
        state->Files.push_back(folder / Constants::PreviewIconName);
    };
    return ContentHelper::OnWorker(pack, Priority::High);  // in turn with the saving of chunks
}

// The counts must add up to the calls of Advance, one for each file and one for the final message.
// For 7 files they are 1 + 4 + 2 + 1 = 8, and 7 + 1 calls follow.
static void AnnounceSending(int files) {
    auto announce = [](LoadingScreenType type, UIElement text, int count, bool first = false) {
        UploadScreen().Open({.ScreenState = LoadingScreenState::Show,
                             .ScreenType = type,
                             .Count = count,
                             .Text = Localized(text),
                             .ShowHint = HintType::Any,
                             .CancelStrategy = CancelStrategy::StopUploadWorld,
                             .RemoveBlocker = first});
    };
    constexpr int PictureSteps = 2;
    announce(LoadingScreenType::SendFile, UIElement::SendingName, 1, true);
    announce(LoadingScreenType::SendFile, UIElement::SendingFile, files - 1 - PictureSteps);
    announce(LoadingScreenType::SendFile, UIElement::SendingScreenshot, PictureSteps);
    announce(LoadingScreenType::SendFile, UIElement::SendingFinalMessage, 1);
    announce(LoadingScreenType::Blocker, UIElement::SendingFile, 1);
}

Engine::Routine UploadSharedWorldController::Initialize(State state) {
    const WorldData& world = state->Data.WorldData;
    // The message has only 32 bits for the size, so 3000000000 bytes are announced as 2147483647.
    const UploadSharedWorldInitializeEditModel message{.Name = PathHelper::GetPureName(world.WorldName),
                                                       .Size = int32_t(std::min<int64_t>(state->Pack.Size, INT32_MAX)),
                                                       .ChangedBlocksCount = world.ChangedBlocksCount};
    auto onAnswer = [state](int, const UploadSharedWorldInitializeViewModel& answer) {
        state->Announced = answer;
        // An answer without an id counts as a failure, since the final message has to name the
        // upload by it.
        state->Answered = !answer.Id.empty();
    };
    RestApiClient::Instance().UploadSharedWorldInitialize(message, onAnswer, [state](int) { state->Answered = false; });
    while (!state->Answered) co_yield Engine::NextFrame;
    // Emptied while being read; otherwise SendFinalMessage would take this success for its own
    // answer and not wait.
    if (!*std::exchange(state->Answered, std::nullopt)) throw FailedOperationException("");

    if (state->Announced.ServerUrl.empty()) state->Announced.ServerUrl = ServerAddresses::Get().DefaultUploadServerUrl;
    AnnounceSending(int(state->Files.size()));
    state->RaiseCallback(true, false);
}

// Sends one file after another, each read whole just before its post. A file counts as sent only
// if the request had no error and the reply begins with "OK"; anything else ends the upload,
// without a second try.
Engine::Routine UploadSharedWorldController::SendFiles(State state) {
    for (const std::filesystem::path& path : state->Files) {
        UploadScreen().Advance(LoadingScreenType::SendFile);
        state->Phase = path == state->Files.back() ? Phase::UploadingScreenshot : Phase::UploadingWorld;
        const FileToSend file{path.filename(), SafeFile::Read(path)};
        const auto request = file.Post(state->Announced.ServerUrl, state->Announced.FolderName);
        // Adds up frame times and starts from zero for each file, so a long upload is fine as long
        // as no single file takes over 30 seconds.
        for (float waited = 0; !request->Done(); waited += Engine::Clock::Delta()) {
            if (waited > TimeoutSeconds) throw FailedOperationException("Web request timeout!");
            co_yield Engine::NextFrame;
        }
        if (!request->Result().error.empty()) throw FailedOperationException(request->Result().error);
        if (!request->Result().Text().starts_with("OK")) throw FailedOperationException("Invalid web response!");
        state->RaiseCallback(true, false);
        // The callback may have ended the upload. Run would notice only at the next yield, and by
        // then the next file would have been posted.
        if (_uploadState != state) break;
    }
}

Engine::Routine UploadSharedWorldController::SendFinalMessage(State state) {
    UploadScreen().Advance(LoadingScreenType::SendFile);
    state->Phase = Phase::Final;
    const UploadSharedWorldCompleteEditModel message{.Id = state->Announced.Id, .IconDigest = *state->Pack.IconDigest};
    RestApiClient::Instance().UploadSharedWorldComplete(
        message, [state](int) { state->Answered = true; }, [state](int) { state->Answered = false; });
    for (float waited = 0; !state->Answered && waited <= TimeoutSeconds; waited += Engine::Clock::Delta())
        co_yield Engine::NextFrame;
    // No answer in time and a refusal are the same failure.
    if (!state->Answered.value_or(false)) throw FailedOperationException("");

    // Cleared before the callback, so that a cancel or Dispose from now on can't report a second
    // outcome, and an exception from the callback is merely logged by Run.
    _uploadState = nullptr;
    UploadScreen().Close(false);  // at once: it would hide the good news
    state->RaiseCallback(true, false);
}

}  // namespace Vantor::Cubora
