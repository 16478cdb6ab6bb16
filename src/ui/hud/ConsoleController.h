/*
 * Declares a controller built from pointers to a service locator and a player controller.
 */
#pragma once

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;

// Slash commands.
class ConsoleController {
public:
    ConsoleController(IServiceLocator* container, ClientPlayerController* player);
};

}  // namespace Vantor::Cubora
