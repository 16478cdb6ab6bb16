#include "ui/menu/MenuScene.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/resources/Assets.h"
#include "entities/TemplateManager.h"
#include "frame/services/IServiceLocator.h"
#include "services/analytics/FirebaseDynamicLinksController.h"
#include "ui/menu/worlds/RestoreWorldsWindow.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MenuInitializer);
REGISTER_COMPONENT(MainMenuCamera);

// What the first world of a run would read while its player waits: a piece a frame, which nobody notices in the menu.
static Engine::Routine ReadAhead() {
    for (const char* name : {"Scenes/Main", "UI/PlayerHUDPanel", "UI/BlueprintsBannersPanel"}) {
        Engine::Assets::LoadTemplate(name);
        co_yield Engine::NextFrame;
    }
    Engine::Routine models = TemplateManager::ReadAhead();
    co_yield models;
}

void MenuInitializer::Fields(Engine::FieldList& fields) {
    fields("restoreWorldsWindow", _restoreWorldsWindow);
}

// Developers may have left the viewer in the scene.
void MenuInitializer::OnCreate() {
    if (auto viewer = Engine::Scenes::Find("LogViewer")) Engine::Destroy(viewer.Get());
}

void MenuInitializer::OnStart() {
    StartRoutine(RegisterMenu());
}

Engine::Routine MenuInitializer::RegisterMenu() {
    co_yield Engine::Seconds{0.2f};
    Engine::Log::SetVerbose(true);
    if (Engine::Quitting()) co_return;
    IServiceLocator::Current().RegisterMenuComponents();
    _restoreWorldsWindow->WorldsRestored.Add(
        this, [](bool) { IServiceLocator::Current().DataCache()->InvalidateAllCache(); });
    _restoreWorldsWindow->Show();
    FirebaseDynamicLinksController::Instance().FollowInvitation();
    StartRoutine(ReadAhead());
}

void MainMenuCamera::OnStart() {
    GetComponent<Engine::Camera>()->SetEnabled(true);
}

}  // namespace Vantor::Cubora
