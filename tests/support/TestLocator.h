#pragma once
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"

// A locator without services, in place of the game's for as long as it lives. Tests derive from it and override what
// they need.
class TestLocator : public Vantor::Cubora::IServiceLocator {
public:
    TestLocator() { SetInstance(this); }
    ~TestLocator() override { SetInstance(nullptr); }

    Vantor::Cubora::BufferedSignal& InjectedMenu() override { return _injectedMenu; }
    Vantor::Cubora::Signal<>& EjectedMenu() override { return _ejectedMenu; }
    Vantor::Cubora::BufferedSignal& InjectedGame() override { return _injectedGame; }
    Vantor::Cubora::Signal<>& EjectedGame() override { return _ejectedGame; }
    Vantor::Cubora::Signal<>& ApplicationClosed() override { return _applicationClosed; }

private:
    Vantor::Cubora::BufferedSignal _injectedMenu, _injectedGame;
    Vantor::Cubora::Signal<> _ejectedMenu, _ejectedGame, _applicationClosed;
};
