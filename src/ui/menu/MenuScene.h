#pragma once
#include "engine/core/Component.h"
#include "engine/core/Routine.h"

// What stands in the menu scene.
namespace Vantor::Cubora {

class RestoreWorldsWindow;

// Makes the menu's services shortly after the scene has started, and offers the worlds of an earlier installation.
class MenuInitializer : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;

private:
    Engine::Routine RegisterMenu();

    Engine::Ref<RestoreWorldsWindow> _restoreWorldsWindow;
};

// Switches on the camera beside it.
class MainMenuCamera : public Engine::Component {
public:
    void OnStart() override;
};

}  // namespace Vantor::Cubora
