#include "ui/menu/MenuScene.h"

#include "engine/core/Engine.h"
#include "engine/graphics/Camera.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "ui/PanelType.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MenuInitializer);
REGISTER_COMPONENT(MenuRoot);
REGISTER_COMPONENT(MainMenuCamera);

void MenuInitializer::OnStart() {
    StartRoutine(RegisterMenu());
}

Engine::Routine MenuInitializer::RegisterMenu() {
    co_yield Engine::Seconds{0.2f};
    if (!Engine::Quitting()) IServiceLocator::Instance()->RegisterMenuComponents();
}

void MainMenuCamera::OnStart() {
    GetComponent<Engine::Camera>()->SetEnabled(true);
}

void MenuRoot::OnStart() {
    IServiceLocator::Instance()->InjectedMenu().Subscribe(this, &MenuRoot::OnInjectedMenu);
}

void MenuRoot::OnInjectedMenu() {
    UIManager::Instance().Show(PanelType::MainMenuPanel, nullptr);
}

}  // namespace Vantor::Cubora
