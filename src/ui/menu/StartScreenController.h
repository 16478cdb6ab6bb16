#pragma once
#include "engine/core/Component.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"

namespace Engine {
struct SceneLoad;
class Text;
}  // namespace Engine

namespace Vantor::Cubora {

// Starts the program from the start scene: makes the services, then opens the menu and goes.
class StartScreenController : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    static Engine::Routine StartProgram(Engine::Ref<StartScreenController> self);
    void CreateServices();
    void CreateServiceLocator();
    void ReportStart();
    void ActivateMenuScene();
    void OnMenuInjected();
    static void SetupExceptionHandling();
    static void HandleException(Engine::LogType type, const std::string& condition, const std::string& stackTrace);

    Engine::Ref<Engine::Text> _text;  // gains a dot a second
    float _lastProgressBarTime = 0;
    Engine::Ref<Engine::SceneObject> _logo;
    Engine::Ref<Engine::SceneObject> _worldObjects;
    Engine::Ref<Engine::SceneObject> _uiManager;
    Engine::Ref<Engine::SceneObject> _gameAnalytics, _gameAnalyticsGo;
    std::shared_ptr<Engine::SceneLoad> _load;
};

}  // namespace Vantor::Cubora
