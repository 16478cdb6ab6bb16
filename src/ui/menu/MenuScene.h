#pragma once
#include "engine/core/Component.h"
#include "engine/core/Routine.h"

// What stands in the menu scene.
namespace Vantor::Cubora {

// Makes the menu's services shortly after the scene has started.
class MenuInitializer : public Engine::Component {
public:
    void OnCreate() override;
    void OnStart() override;

private:
    static Engine::Routine RegisterMenu();
};

// Switches on the camera beside it.
class MainMenuCamera : public Engine::Component {
public:
    void OnStart() override;
};

}  // namespace Vantor::Cubora
