/*
 * Puts the debug panels named on the command line onto the player's HUD once the world is built.
 * Init subscribes ShowPanels to the build event, and ShowPanels unsubscribes first thing, so a
 * later rebuild adds no second set.
 */
#include "tools/PlayerEditorToolsController.h"

#include "engine/core/Transform.h"
#include "engine/platform/Device.h"
#include "engine/resources/Assets.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PlayerEditorToolsController);

void PlayerEditorToolsController::Init(IServiceLocator* container, ClientPlayerController* player) {
    _container = container;
    _player = player;
    container->World()->WorldBuilded.Subscribe(this, &PlayerEditorToolsController::ShowPanels);
}

void PlayerEditorToolsController::ShowPanels() {
    _container->World()->WorldBuilded.Unsubscribe(this, &PlayerEditorToolsController::ShowPanels);
    const std::vector<std::string>& arguments = Engine::Device::CommandLine();
    // Stops one short of the end, as a name must follow each "-panel": "-panel A -panel B" loads
    // UI/Debug/A and UI/Debug/B, and a trailing "-panel" is ignored.
    for (size_t i = 0; i + 1 < arguments.size(); i++) {
        if (arguments[i] != "-panel") continue;
        const auto panel = Engine::Assets::LoadTemplate("UI/Debug/" + arguments[i + 1]);
        Panel* hud = UIManager::Instance().GetPanel(PanelType::PlayerHUDPanel);
        if (panel && hud)
            Engine::Instantiate(*panel, &hud->GetTransform());
        else
            DebugVantor::LogError("There is no panel " + arguments[i + 1]);
    }
}

}  // namespace Vantor::Cubora
