// How the locator leads from scene to scene.
#include "blueprints/BlueprintEntity.h"
#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/resources/Assets.h"
#include "entities/EntityGOUpdater.h"
#include "entities/ai/CreatureAction.h"
#include "entities/ai/CreatureBrains.h"
#include "frame/events/IEngineEvents.h"
#include "frame/panels/PanelType.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "items/ItemGOUpdater.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/webapi/RestApiClient.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/ScreenshotCamera.h"
#include "services/AdvertisingController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/Utils.h"
#include "start/ServiceLocator.h"
#include "ui/DialogPanelOptions.h"
#include "ui/LoadingScreenPanel.h"
#include "world/persistence/ISaveManager.h"
#include "world/render/IMeshBuilderUpdater.h"
#include "world/render/MeshBuilder.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

static LoadingScreenPanel& LoadingScreen() {
    return UIManager::Instance().LoadingScreenPanel();
}

// Waits may outlast the locator only when the engine ends; then nothing runs them any more.
void ServiceLocator::AfterTasks(void (ServiceLocator::*next)()) {
    ThreadProcessor::Instance().WaitForTasksCompletion([this, next] { (this->*next)(); });
}

void ServiceLocator::DeepCleaning() {
    Engine::Assets::UnloadUnused();
}
void ServiceLocator::ReleaseMemoryOnOSWarning() {
    Engine::Assets::UnloadUnused();
}

// --- Into a world

void ServiceLocator::LoadGame() {
    if (!MenuInjected()) return;  // on the way already
    RiseMenuEjected();
    _menu.Clear();
    AfterTasks(&ServiceLocator::EnterGame);
}

void ServiceLocator::RiseMenuEjected() {
    _injectedMenu.ResetSignalState();
    _ejectedMenu.FireGuarded();
    _isMenuComponentsRegistered = false;
}

void ServiceLocator::EnterGame() {
    if (Engine::Quitting()) return;
    _poolManager->CleanMenuElements();
    Engine::Scenes::Load(Constants::SCENE_MAIN);
    DeepCleaning();
}

// --- Out of a world, the player's way

void ServiceLocator::LeaveWorldRequest() {
    if (!World()) return;
    FirebaseAnalyticsController::Instance().SendLoadingStageLoading(LoadingType::MainMenu, LoadingStepName::Start);
    WorldReview();
    if (auto* manager = _network->MultiplayerManager()) manager->SendDisconnectMessage();
}

// Asks whether a downloaded world was liked by who has seen it.
void ServiceLocator::WorldReview() {
    const ClientSharedWorldInfo& info = _gameData->WorldData.SharedInfo;
    if (!info.IsShared() || !info.NeedReview || !_world->IsWorldBuilded()) return OnLeaveWorld();

    auto answer = [this](bool liked) {
        return [this, liked] {
            if (_leaving || !World()) return;  // the world ended while its player thought about it
            if (liked) RestApiClient::Instance().WorldLiked(_gameData->WorldData.SharedInfo.UniqeId, nullptr);
            OnLeaveWorld();
            GameAnalyticsController::Instance().SendWorldReview(*_gameData, liked);
        };
    };
    auto dialog = std::make_shared<TwoButtonPanelOptions>();
    dialog->MessageText = _localizationController->GetDescription(UIElement::DoYouLikeThisWorldMessage);
    dialog->OkButtonText = _localizationController->GetDescription(UIElement::Yes);
    dialog->OkButtonAction = answer(true);
    dialog->CancelButtonText = _localizationController->GetDescription(UIElement::No);
    dialog->CancelButtonAction = answer(false);
    // A game server gives up his place at once: there is nothing to go back to.
    if (auto* manager = _network->MultiplayerManager()) return manager->Ask(dialog);
    UIManager::Instance().Show(PanelType::DialogPanel, dialog);
}

// Until the menu shows or the program ends.
static void CoverLeaving(UIElement text) {
    LoadingScreen().Open({.ScreenState = LoadingScreenState::Show,
                          .ScreenType = LoadingScreenType::LoadMenu,
                          .Count = 1,
                          .Text = Localized(text),
                          .ShowHint = HintType::Any});
}

void ServiceLocator::OnLeaveWorld() {
    CoverLeaving(UIElement::LeavingWorld);
    _world->OnGameQuit();

    const WorldData& world = _gameData->WorldData;
    bool takesPicture = world.MultiplayerType == MultiplayerType::None &&
                        world.SharedInfo.SharingType != SharedWorldSortType::EditorsChoice;
    auto player = LocalPlayer();
    CameraController* camera = player ? player->Camera() : nullptr;
    ScreenshotCamera* screenshots = camera ? camera->ScreenshotCamera() : nullptr;
    if (!takesPicture || !screenshots) return OnScreenshotTaken();
    screenshots->TakeAutoScreenshot([this](const ScreenshotData&) { OnScreenshotTaken(); });
}

void ServiceLocator::OnScreenshotTaken() {
    if (_leaving || !World()) return;
    Cubora::GameData& data = *_gameData;
    ClientSharedWorldInfo& info = data.WorldData.SharedInfo;
    // A world that isn't saved still remembers the question.
    if (!_saveManager->SaveWorld() && info.NeedReview && !Rules::IsShared(data)) {
        info.IsReviewed = true;
        info.NeedReview = false;
        _saveManager->SerializeMinigameWorld(data);
    }
    AdvertisingController::Instance().ShowWithTimeCheckInterstitial(
        Utils::IsMinigameWorld(data.WorldData.MultiplayerType));
    GameAnalyticsController::Instance().SetPureEndGameTime();
    LoadMenu();
}

void ServiceLocator::RaiseGameSceneLoadingCancelled() {
    if (GameInjected()) LoadMenu();
}

// The player of a hosted world couldn't join it.
void ServiceLocator::EmergencyPostPlayerExit() {
    LoadingScreen().OpenBlocker(_localizationController->GetDescription(UIElement::Disconnect), CancelStrategy::None);
    auto* peers = _network->Peer2PeerManager();
    if (NetworkPlayerProxy* self = peers->GetPlayer(_network->UserId())) peers->RemovePlayer(self);
    LoadMenu();
}

// --- Out of a world, step by step. Each waits for the tasks that the one before has queued.

static bool IsWorldSaved(IServiceLocator& locator) {
    return Rules::KeepsWorld(*locator.GameData()) && locator.SaveManager()->SaveWorld();
}

void ServiceLocator::LoadMenu() {
    // A guest may lose the host while the game scene still waits for the world: nothing is made yet.
    bool waits = !EngineEvents() && GameData() && Engine::Scenes::ActiveName() == Constants::SCENE_MAIN;
    if (_leaving || (!EngineEvents() && !waits)) return;
    _leaving = true;
    if (waits) return AfterTasks(&ServiceLocator::FinishGame);
    LogErrorsOf([this] { FinishGameActivities(); });
    AfterTasks(&ServiceLocator::DestroyChunks);
}

void ServiceLocator::FinishGameActivities() {
    _engineEvents->StopEvents();
    WorldData& record = _gameData->WorldData;
    record.Time = _engineEvents->Time();
    record.DayTime = record.Time % Constants::DAY_DURATION;
    if (auto* visit = _network->Peer2PeerManager()) visit->SayGoodbye();
    // A world that was never complete has no mesh updater, and nothing to save.
    if (!MeshUpdater()) return;
    _meshUpdater->StopRunning();
    MeshBuilder::ClearTasks();
    if (IsWorldSaved(*this)) _world->SaveWorld(nullptr);
}

void ServiceLocator::DestroyChunks() {
    if (World()) LogErrorsOf([this] { _world->DestroyAllChunk({}); });
    AfterTasks(&ServiceLocator::EjectGame);
}

void ServiceLocator::EjectGame() {
    // What the chunks wrote while they left.
    Schedule([this, id = _gameData->WorldData.WorldId] { _saveManager->CommitWorld(id); }, Priority::Caching);
    RiseGameEjected();
    AfterTasks(&ServiceLocator::FinishGame);
}

void ServiceLocator::RiseGameEjected() {
    _injectedGame.ResetSignalState();
    _ejectedGame.FireGuarded();
    _isGameComponentsRegistered = false;
}

void ServiceLocator::FinishGame() {
    CleanGameLeftovers();
    _leaving = false;
    if (Engine::Quitting()) return CleanAll();
    Engine::Scenes::Load(Constants::SCENE_MENU);
    DeepCleaning();
    FirebaseAnalyticsController::Instance().SendLoadingStageLoading(LoadingType::MainMenu, LoadingStepName::End);
}

void ServiceLocator::CleanGameLeftovers() {
    CreatureAction::ClearPool();
    BlueprintEntity::ClearActiveEntities();
    EntityGOUpdater::ActiveItems.clear();
    ItemGOUpdater::ActiveItems.clear();
    CreatureBrains::Clear();
    MeshBuilder::Stop();
    LogErrorsOf([this] { _poolManager->CleanGameElements(); });
    _game.Clear();
}

// --- The end

void ServiceLocator::OnApplicationClosed() {
    if (_leaving) return;  // that road ends in CleanAll by itself
    if (EngineEvents()) {
        LoadingScreen().Close(false);  // the world may still be on its way
        CoverLeaving(IsWorldSaved(*this) ? UIElement::LoadingSave : UIElement::LeavingWorld);
        return LoadMenu();
    }
    if (MenuInjected()) RiseMenuEjected();
    _menu.Clear();
    AfterTasks(&ServiceLocator::CleanAll);
}

void ServiceLocator::CleanAll() {
    _applicationClosed.FireGuarded();
    _applicationClosed.Clear();
    _game.Clear();
    _common.Clear();
    Engine::Exit();
}

}  // namespace Vantor::Cubora
