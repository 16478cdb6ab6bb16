/*
 * Carries the program from the start scene to the menu. OnCreate hooks the error log and OnStart
 * runs StartProgram as a routine, while OnUpdate adds dots to the loading text. The routine waits
 * for the device's analysis, makes the services, reports the start and loads the menu scene in the
 * background, held back until it is nearly done. The object destroys itself when the locator tells
 * that the menu is injected.
 */
#include "ui/menu/StartScreenController.h"

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Phone.h"
#include "engine/ui/Text.h"
#include "frame/records/Constants.h"
#include "frame/settings/DeviceAnalyzer.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/LocalizationController.h"
#include "network/webapi/EneterRoot.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/liveops/ErrorAnalyticsController.h"
#include "start/ServiceLocator.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(StartScreenController);

void StartScreenController::Fields(Engine::FieldList& fields) {
    fields("text", _text)("worldObjects", _worldObjects)
        .Optional("uiManager", _uiManager)
        .Optional("gameAnalytics", _gameAnalytics)
        .Optional("gameAnalyticsGo", _gameAnalyticsGo)
        .Optional("logo", _logo);
}

void StartScreenController::OnCreate() {
    SetupExceptionHandling();
    // The object must outlive the change of scene, since its routine and its subscription to
    // InjectedMenu are still needed while the menu opens.
    GetObject().KeepAcrossScenes();
    _text->SetText(LocalizationController::TextBeforeStart(UIElement::LoadingMenu));
}

void StartScreenController::OnStart() {
    StartRoutine(StartProgram(this));
}

void StartScreenController::OnUpdate() {
    // Closed before there was a locator to end the program.
    if (Engine::Quitting() && !IServiceLocator::Instance()) return Engine::Exit();
    if (Engine::Clock::Now() - _lastProgressBarTime <= 1) return;
    _lastProgressBarTime = Engine::Clock::Now();
    _text->SetText(_text->GetText() + ".");
}

Engine::Routine StartScreenController::StartProgram(Engine::Ref<StartScreenController> self) {
    while (!DeviceAnalyzer::Instance().IsPerformanceAnalyzed()) co_yield Engine::NextFrame;
    // Where the scene has an EneterRoot, its map is read before the services are made.
    if (auto root = Engine::Scenes::FindFirst<EneterRoot>()) {
        Engine::Routine map = root->ReadInfrastructureMap();
        co_yield map;
    }
    // The player may have quit during the waits above. No services are made then, and without a
    // locator it is OnUpdate that ends the program.
    if (Engine::Quitting()) co_return;
    // This has to come first: ActivateMenuScene needs the locator that is made here.
    self->CreateServices();
    self->ReportStart();

    constexpr float ReadyToActivate = 0.9f;
    self->_load = Engine::Scenes::LoadInBackground(Constants::SCENE_MENU);
    // Set before the wait, so that the menu can't take over in the middle of it. ActivateMenuScene
    // allows it at 0.9 of the progress.
    self->_load->allowActivation = false;
    while (self->_load->progress < ReadyToActivate) co_yield Engine::NextFrame;
    self->ActivateMenuScene();
    FirebaseAnalyticsController::Instance().SendLoadingStageLoading(LoadingType::StartGame, LoadingStepName::End);
}

// Does nothing for a field that is not set, or when an object of that name is already there. The
// copy takes the original's name, which is how the next call finds it.
static void InstantiateOnce(const Engine::Ref<Engine::SceneObject>& original) {
    if (!original || Engine::Scenes::Find(original->Name())) return;
    Engine::Instantiate(*original)->SetName(original->Name());
}

void StartScreenController::CreateServices() {
    Engine::Instantiate(*_worldObjects)->KeepAcrossScenes();
    CreateServiceLocator();
    InstantiateOnce(_gameAnalytics);
    InstantiateOnce(_gameAnalyticsGo);
    if (_uiManager) Engine::Instantiate(*_uiManager);
}

void StartScreenController::ReportStart() {
    PrefsManager::I().SessionId.Increment();
    if (auto notification = Engine::Phone::LaunchNotification()) {
        GameAnalyticsController::Instance().SendNotificationInfo(*notification);
    }
    auto& analytics = FirebaseAnalyticsController::Instance();
    analytics.SendLoadingStageLoading(LoadingType::StartGame, LoadingStepName::Start);
    if (_logo) Engine::Destroy(_logo.Get());
    analytics.SendDeviceMemory(DeviceAnalyzer::Instance().SystemMemorySize());
}

void StartScreenController::CreateServiceLocator() {
    ServiceLocator::Create().RegisterCommonComponents();
}

void StartScreenController::ActivateMenuScene() {
    _load->allowActivation = true;
    IServiceLocator::Instance()->InjectedMenu().Subscribe(this, &StartScreenController::OnMenuInjected);
}

void StartScreenController::OnMenuInjected() {
    // Unsubscribes before the object goes, so that the event keeps no callback into a destroyed
    // controller.
    IServiceLocator::Instance()->InjectedMenu().Unsubscribe(this, &StartScreenController::OnMenuInjected);
    Engine::Destroy(&GetObject());
}

void StartScreenController::OnDestroy() {
    // Covers a controller that goes before ReportStart has taken the logo down.
    if (_logo) Engine::Destroy(_logo.Get());
}

// Errors from any thread reach the makers, once the reporter is ready. For the whole process.
void StartScreenController::SetupExceptionHandling() {
    // A static local is initialised once, so another controller adds no second handler, and the
    // token is held until the process ends.
    [[maybe_unused]] static const Engine::HandlerToken hook = Engine::Log::AnyThread().Add(HandleException);
}

void StartScreenController::HandleException(Engine::LogType type, const std::string& condition,
                                            const std::string& stackTrace) {
    // Warnings and plain messages are not passed on.
    bool severe = type == Engine::LogType::Error || type == Engine::LogType::Exception;
    if (severe && ErrorAnalyticsController::IsReady()) ErrorAnalyticsController::OnError(type, condition, stackTrace);
}

}  // namespace Vantor::Cubora
