#include "ui/menu/StartScreenController.h"

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Text.h"
#include "frame/records/Constants.h"
#include "frame/services/ServiceLocator.h"
#include "frame/settings/DeviceAnalyzer.h"
#include "frame/settings/PrefsManager.h"
#include "network/webapi/EneterRoot.h"
#include "services/ErrorAnalyticsController.h"
#include "services/FirebaseAnalyticsController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(StartScreenController);

void StartScreenController::Fields(Engine::FieldList& fields) {
    fields("text", _text)("worldObjects", _worldObjects)
        .Optional("uiManager", _uiManager)
        .Optional("gameAnalyticsGo", _gameAnalyticsGo)
        .Optional("logo", _logo);
}

void StartScreenController::OnCreate() {
    SetupExceptionHandling();
    GetObject().KeepAcrossScenes();
}

void StartScreenController::OnStart() {
    StartRoutine(StartProgram(this));
}

void StartScreenController::OnUpdate() {
    if (Engine::Clock::Now() - _lastProgressBarTime <= 1) return;
    _lastProgressBarTime = Engine::Clock::Now();
    _text->SetText(_text->GetText() + ".");
}

Engine::Routine StartScreenController::StartProgram(Engine::Ref<StartScreenController> self) {
    while (!DeviceAnalyzer::Instance().IsPerformanceAnalyzed()) co_yield Engine::NextFrame;
    if (auto root = Engine::Scenes::FindFirst<EneterRoot>()) {
        Engine::Routine map = root->ReadInfrastructureMap();
        co_yield map;
    }
    Engine::Instantiate(*self->_worldObjects)->KeepAcrossScenes();
    self->CreateServiceLocator();
    if (self->_gameAnalyticsGo) Engine::Instantiate(*self->_gameAnalyticsGo);
    if (self->_uiManager) Engine::Instantiate(*self->_uiManager);
    PrefsManager::I().SessionId.Increment();

    auto& analytics = FirebaseAnalyticsController::Instance();
    analytics.SendLoadingStageLoading(LoadingType::StartGame, LoadingStepName::Start);
    if (self->_logo) Engine::Destroy(self->_logo.Get());
    analytics.SendDeviceMemory(DeviceAnalyzer::Instance().SystemMemorySize());

    constexpr float ReadyToActivate = 0.9f;
    self->_load = Engine::Scenes::LoadInBackground(Constants::SCENE_MENU);
    self->_load->allowActivation = false;
    while (self->_load->progress < ReadyToActivate) co_yield Engine::NextFrame;
    self->ActivateMenuScene();
    analytics.SendLoadingStageLoading(LoadingType::StartGame, LoadingStepName::End);
}

void StartScreenController::CreateServiceLocator() {
    ServiceLocator::Create().RegisterCommonComponents();
}

void StartScreenController::ActivateMenuScene() {
    _load->allowActivation = true;
    IServiceLocator::Instance()->InjectedMenu().Subscribe(this, &StartScreenController::OnMenuInjected);
}

void StartScreenController::OnMenuInjected() {
    IServiceLocator::Instance()->InjectedMenu().Unsubscribe(this, &StartScreenController::OnMenuInjected);
    Engine::Destroy(&GetObject());
}

void StartScreenController::OnDestroy() {
    if (_logo) Engine::Destroy(_logo.Get());
}

// Errors from any thread reach the makers, once the reporter is ready. For the whole process.
void StartScreenController::SetupExceptionHandling() {
    [[maybe_unused]] static const Engine::HandlerToken hook = Engine::Log::AnyThread().Add(HandleException);
}

void StartScreenController::HandleException(Engine::LogType type, const std::string& condition,
                                            const std::string& stackTrace) {
    bool severe = type == Engine::LogType::Error || type == Engine::LogType::Exception;
    if (severe && ErrorAnalyticsController::IsReady()) ErrorAnalyticsController::OnError(type, condition, stackTrace);
}

}  // namespace Vantor::Cubora
