#pragma once
#include <string>

#include "engine/core/Component.h"
#include "engine/ui/Selectable.h"
#include "ui/widgets/IWindow.h"

namespace Vantor::Cubora {

enum class BaseWindowState { NeverShown, WaitingToBeAwaken, Awaken, Started, Hidden, Shown, Destroyed };
// Whether a window's first showing waits until it has started.
enum class StatefulStrategyType { Disabled, Enabled };

// A view that its owner shows and hides, past the panel manager and its history. Once disposed or destroyed it ignores
// everything.
class BaseWindow : public Engine::Component, public IWindow {
public:
    Engine::Event<> OnOpen, OnClose;
    Engine::Event<BaseWindow*> BackClicked;
    Engine::Event<BaseWindow*> StateTriggered;  // after either of the first two
    Engine::Ref<Engine::Button> BackButton;     // may be null
    BaseWindowState State = BaseWindowState::NeverShown;
    bool ShowLater = false;

    // Overrides call these.
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override { State = BaseWindowState::Destroyed; }

    virtual void Show();
    virtual void Hide();
    void Trigger() { SetState(!IsOpen()); }  // spare
    void SetState(bool open);                // spare
    virtual void Activate(bool isActive);
    virtual void RaiseSystemBackButtonClicked();  // spare

    bool IsOpen() const override { return _isOpen; }
    // Tells the listeners, but shows and hides nothing.
    virtual void SetIsOpen(bool open);
    std::string WindowName() const override { return _windowName; }
    void SetWindowName(std::string name) { _windowName = std::move(name); }
    bool Disposed() const { return _disposed || State == BaseWindowState::Destroyed; }
    void SetDisposed(bool disposed) { _disposed = disposed; }
    bool HasDarkBackground() const { return _hasDarkBackground; }
    bool HidesPreviousWindow() const { return _hidesPreviousWindow; }
    virtual StatefulStrategyType StatefulStrategy() const { return StatefulStrategyType::Disabled; }

private:
    bool IsStateful() const { return StatefulStrategy() == StatefulStrategyType::Enabled; }
    void ShowInternal();

    std::string _windowName;
    bool _hasDarkBackground = false, _hidesPreviousWindow = true;
    bool _isOpen = false, _firstRun = true, _disposed = false;
};

}  // namespace Vantor::Cubora
