/*
 * Asks for the permissions, then queues StartGame on the main thread, which switches to the start
 * scene unless that is active and prepares the coloured palettes. The shared Started flag makes
 * later components destroy their own object.
 */
#include "start/GameStarter.h"

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "entities/views/ColorExtra.h"
#include "frame/PermissionsManagerAndroid.h"
#include "frame/records/Constants.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GameStarter);

[[maybe_unused]] static const bool Resets =
    Engine::RegisterSystem({Engine::Phase::Events, 1000, nullptr, nullptr, [] { GameStarter::Started = false; }});

void GameStarter::OnCreate() {
    if (Started) return Engine::Destroy(&GetObject());
    // In a later frame: the scene that is being opened may have to go.
    PermissionsManagerAndroid::TryResolveAllRequiredPermissions([] { Engine::RunOnMain(StartGame); });
}

void GameStarter::StartGame() {
    // Several components may have queued this call before the first one ran.
    if (Started) return;
    Started = true;
    if (Engine::Scenes::ActiveName() != Constants::SCENE_START) {
        Engine::Scenes::DestroyAllRoots();
        Engine::Scenes::Load(Constants::SCENE_START);
    }
    ColorExtra::InitColoredPalettes();
}

}  // namespace Vantor::Cubora
