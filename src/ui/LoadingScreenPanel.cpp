/*
 * Keeps a list of announced units of work and turns the reports on them into a progress bar and a
 * time to close. Open, OpenBlocker and Advance pass an options record to the main thread, where
 * SetProgress adds units and UpdateProgress crosses them off. When none is left, _finishedAt is
 * set, and OnUpdate closes the screen after a short wait. Chunk work may also fall silent, which
 * closes the screen with units left over. Each way of closing ends in CloseNow, which clears the
 * batch for the next one.
 */
#include "ui/LoadingScreenPanel.h"

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/widgets/ProgressBar.h"
#include "world/persistence/DataCache.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(LoadingScreenPanel);

// The kinds whose reports are told apart by position, and whose silence makes OnUpdate close the
// screen.
static bool IsWorkOnChunks(LoadingScreenType type) {
    using enum LoadingScreenType;
    return type == DestroyChunk || type == RenderChunk || type == RenderChunkNearPlayer;
}

void LoadingScreenPanel::Fields(Engine::FieldList& fields) {
    fields("loadingText", _loadingText)("progressBar", _progressBar)("hintText", _hintText);
    fields("cancelButton", _cancelButton);
}

void LoadingScreenPanel::OnCreate() {
    _cancelButton->clicked.Add(this, &LoadingScreenPanel::OnCancel);
    _progressBar->Init(ProgressBar::ProgressBarType::TiledHorizontal);
    // The panel is kept across scenes, so leaving the old scene doesn't remove it. A screen still
    // open when the start scene has loaded is closed here.
    Engine::Scenes::Loaded().Add(this, [this](const std::string& scene, Engine::LoadMode) {
        if (scene == Constants::SCENE_START && IsOpen()) CloseNow(false);
    });
}

void LoadingScreenPanel::OnUpdate() {
    const float now = Engine::Clock::RealNow();
    // Work that finished at 10.0 closes the screen in the first frame at 11.0 or later. Returning
    // here also skips WorldRendered, which belongs to the forced close below.
    if (_finishedAt && now - *_finishedAt >= DelayedCloseWaitTime) return CloseNow(false);
    // Empty until a chunk report has found its unit, so a screen still waiting for its first
    // report isn't forced shut. After a last report at 10.0 it closes at 13.0, however many units
    // are left.
    if (!_lastChunkReportAt || now - *_lastChunkReportAt < ForceCloseForChunksRelatedOperationsTime) return;
    CloseNow(false);
    if (auto world = IServiceLocator::Current().World()) world->WorldRendered();
}

// --- Work

void LoadingScreenPanel::Open(const LoadingScreenPanelOptions& options) {
    if (!HasScreen()) return;
    // The panel may be gone when this runs, so self is tested first. The options are captured by
    // copy and don't depend on the caller's record.
    InvokeInMainThread([self = Engine::Ref(this), options] {
        if (!self) return;
        if (options.ScreenState == LoadingScreenState::Show) self->SetProgress(options);
        if (options.ScreenState == LoadingScreenState::Update) self->UpdateProgress(options);
    });
}

// Announces a single unit of type Blocker. It holds the screen open until Advance reports that
// type, an announcement with RemoveBlocker takes it away, or the screen is closed.
void LoadingScreenPanel::OpenBlocker(const std::string& text, CancelStrategy cancelStrategy) {
    if (!HasScreen()) return;
    Open({.ScreenState = LoadingScreenState::Show,
          .ScreenType = LoadingScreenType::Blocker,
          .Count = 1,
          .Text = text.empty() ? Localized(UIElement::PleaseWait) : text,
          .CancelStrategy = cancelStrategy});
}

// Sets no Count, since an update doesn't read it. With an empty text the screen shows the text of
// the first unit still left.
void LoadingScreenPanel::Advance(LoadingScreenType screenType, const std::string& text) {
    Open({.ScreenState = LoadingScreenState::Update, .ScreenType = screenType, .Text = text});
}

void LoadingScreenPanel::SetProgress(const LoadingScreenPanelOptions& options) {
    // Only the list of work still to do loses the blocker. If other units remain, it stays in
    // _totalProgress and counts as done; if it was the last one, the list is now empty and a new
    // batch begins below.
    if (options.RemoveBlocker) {
        auto blocker = std::ranges::find(_currentProgress, LoadingScreenType::Blocker, &Unit::Type);
        if (blocker != _currentProgress.end()) _currentProgress.erase(blocker);
    }
    // Nobody will report on no work: the screen must not wait for it.
    if (options.Count <= 0) return UpdateProgress({});

    Panel::Open(nullptr);
    // Work announced during the closing wait calls the close off.
    _finishedAt.reset();
    _lastAnnouncedCount = options.Count;
    ShowHint(options.ShowHint);
    // Nothing left to do means a new batch, so totals and counted positions start over. Otherwise
    // the units join the running batch: with 1 of 4 left, 2 more make 3 left of 6, and the bar
    // stands at 3 of 6 after the next report.
    if (_currentProgress.empty()) {
        _loadingText->SetText(options.Text);
        _totalProgress.clear();
        _uniqueChunklets.clear();
        _cancelStrategy = options.CancelStrategy;
        _progressBar->ResetBar();
    }
    ActivateExitButton(options.CancelStrategy);
    // RemoveSame clears the type from both lists, so announcing it again replaces the old count.
    // Clearing just one would make the difference between their sizes, which is the progress,
    // wrong.
    for (std::vector<Unit>* units : {&_totalProgress, &_currentProgress}) {
        if (options.RemoveSame)
            std::erase_if(*units, [&](const Unit& unit) { return unit.Type == options.ScreenType; });
        units->insert(units->end(), size_t(options.Count), {options.ScreenType, options.Text});
    }
    // The limit on silence counts from the first report on the new chunks, not from one on earlier
    // work.
    if (IsWorkOnChunks(options.ScreenType)) _lastChunkReportAt.reset();
}

void LoadingScreenPanel::UpdateProgress(const LoadingScreenPanelOptions& options) {
    // A report that arrives after the screen was closed must not start a closing wait.
    if (!IsOpen()) return;
    // Finishes all units of the type at once; the search below then finds none, and just the bar
    // and text are refreshed.
    if (options.RemoveSame)
        std::erase_if(_currentProgress, [&](const Unit& left) { return left.Type == options.ScreenType; });
    auto unit = std::ranges::find(_currentProgress, options.ScreenType, &Unit::Type);
    if (unit != _currentProgress.end()) {
        if (IsWorkOnChunks(options.ScreenType)) {
            // Noted before the test for duplicates, so a repeated report also shows that the work
            // is alive.
            _lastChunkReportAt = Engine::Clock::RealNow();
            // A position counts once in a batch. If the same chunk is reported twice, the second
            // report must not cross off the unit of another chunk.
            if (std::ranges::count(_uniqueChunklets, options.WorldPos)) return;
            _uniqueChunklets.push_back(options.WorldPos);
        }
        _currentProgress.erase(unit);
    }
    // With 10 units announced and 7 left, the bar stands at 3 of 10.
    _progressBar->SetProgress(float(_totalProgress.size() - _currentProgress.size()), float(_totalProgress.size()));
    if (_currentProgress.empty()) {
        _loadingText->SetText(Localized(UIElement::PleaseWait));
        // Set once, so further reports don't put off the close.
        if (!_finishedAt) _finishedAt = Engine::Clock::RealNow();
        return;
    }
    _loadingText->SetText(options.Text.empty() ? _currentProgress.front().Text : options.Text);
}

void LoadingScreenPanel::ShowHint(HintType hint) {
    // A hint of another kind leaves the text empty, which wipes the hint of an earlier
    // announcement.
    std::string text;
    if (hint == HintType::Any) text = IServiceLocator::Current().LocalizationController()->GetTip();
    if (hint == HintType::FirstGeneration) text = Localized(UIElement::LoadingFirstTip);
    _hintText->SetText(text);
}

// --- The end

void LoadingScreenPanel::Close(bool bySystemButton) {
    if (!HasScreen()) return;
    InvokeInMainThread([self = Engine::Ref(this), bySystemButton] {
        if (self) self->CloseNow(bySystemButton);
    });
}

// Cuts the closing wait short. It calls CloseNow directly, without the hop to the main thread that
// Close makes.
void LoadingScreenPanel::CloseIfFinished() {
    if (_finishedAt) CloseNow(false);
}

void LoadingScreenPanel::CloseNow(bool bySystemButton) {
    // The base version is named because this class's own Close would only queue another CloseNow.
    Panel::Close(bySystemButton);
    _totalProgress.clear();
    _currentProgress.clear();
    _uniqueChunklets.clear();
    _progressBar->ResetBar();
    // A chunk time left behind would make OnUpdate shut a later screen whose work has nothing to
    // do with chunks, since SetProgress resets it for chunk work alone.
    _lastChunkReportAt = _finishedAt = std::nullopt;
    if (Engine::Scenes::ActiveName() == Constants::SCENE_MAIN)
        GameAnalyticsController::Instance().SetPureStartGameTime();
}

void LoadingScreenPanel::ActivateExitButton(CancelStrategy strategy) {
    if (HasScreen()) _cancelButton->GetObject().SetActive(strategy != CancelStrategy::None);
}

void LoadingScreenPanel::OnCancel() {
    using enum CancelStrategy;
    // Closed before the switch, because LoadMenuScene opens the screen again and a later close
    // would take that away. CloseNow leaves _cancelStrategy as it is, so the switch can still read
    // it.
    CloseNow(false);
    IServiceLocator& locator = IServiceLocator::Current();
    auto network = locator.Network();
    switch (_cancelStrategy) {
        case None: return;
        case StopDownloadWorld: return void(network->PregeneratedWorlds()->StopDownloading());
        case StopUploadWorld: return network->PregeneratedWorlds()->StopUploading();
        case StopUnpackingWorld: return void(network->PregeneratedWorlds()->StopUnpacking());
        case StopDownloadBlueprint:
        case UnexpectedFreezingDownloadingBlueprint: return void(network->PregeneratedBlueprints()->StopDownloading());
        case StopUploadBlueprint: return network->PregeneratedBlueprints()->StopUploading();
        case StopUnpackingBlueprint: return void(network->PregeneratedBlueprints()->StopUnpacking());
        case Peer2PeerConnect:
        case Peer2PeerReconnect: return network->Peer2PeerManager()->ForceDisconnect();
        case StopGameSceneLoading:
            if (locator.World()) FirebaseAnalyticsController::Instance().SendWorldLoaded(_lastAnnouncedCount, "Cancel");
            return LoadMenuScene();
        case LeaveWorld: return locator.LeaveWorldRequest();
    }
}

// A new world that was never played is given up. Its folder goes once nothing writes to it any more.
static void DiscardNewWorld(IServiceLocator& locator, Engine::Subscriber& owner) {
    const WorldData& world = locator.GameData()->WorldData;
    locator.SaveManager()->SetSaveSettings({});
    // The path is worked out now and kept by value, so the deletion doesn't need the game data
    // later.
    auto discard = [&locator, &owner, folder = PathHelper::WorldPath("", world.WorldId)] {
        // With an error code, a folder that can't be deleted raises no file system exception, and
        // the cache is still invalidated.
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
        locator.DataCache()->InvalidateAllCache();
        // Ends the wait, so a game ejected later doesn't run this deletion again.
        owner.DropSubscriptions();
    };
    // With no game injected there is no ejection to wait for, and the folder goes at once.
    if (!locator.GameInjected()) return discard();
    locator.EjectedGame().Subscribe(&owner, discard);
}

void LoadingScreenPanel::LoadMenuScene() {
    Open({.ScreenState = LoadingScreenState::Show,
          .ScreenType = LoadingScreenType::LoadMenu,
          .Count = 1,
          .Text = Localized(UIElement::LeavingWorld),
          .ShowHint = HintType::Any});
    IServiceLocator& locator = IServiceLocator::Current();
    // Must come before the cancellation is raised: an ejection that it sets off would otherwise
    // find no subscriber, and the folder would stay.
    if (locator.GameData() && locator.GameData()->WorldData.IsNew) DiscardNewWorld(locator, _discarding);
    locator.RaiseGameSceneLoadingCancelled();
}

}  // namespace Vantor::Cubora
