/*
 * Connects a derived class to block changes each time a game is injected and disconnects it when
 * the game is ejected.
 */
#include "frame/events/BaseBlockChangeMonitoringManager.h"

#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

using Manager = BaseBlockChangeMonitoringManager;

Manager::BaseBlockChangeMonitoringManager(IServiceLocator* container) : _container(container) {
    _container->InjectedGame().Subscribe(this, &Manager::OnInjectedGame);
    _container->EjectedGame().Subscribe(this, &Manager::OnEjectedGame);
}

void Manager::OnInjectedGame() {
    _container->World()->BlockChanged.Subscribe(this, &Manager::OnBlockChanged);
    // Liquids share the handler, so an override gets both kinds without being told which.
    _container->World()->LiquidBlockChanged.Subscribe(this, &Manager::OnBlockChanged);
}

void Manager::OnEjectedGame() {
    DropSubscriptions();
}

}  // namespace Vantor::Cubora
