#pragma once
#include <initializer_list>
#include <typeinfo>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "frame/panels/PanelOptions.h"
#include "ui/PanelTraits.h"

namespace Vantor::Cubora {

class Panel;

// A panel that is shown inside another one.
struct InnerPanelContainer {
    PanelType Type = PanelType::None;
    Engine::Ref<Cubora::Panel> Panel;  // once it was shown
    bool Show = false;
    bool ParentalPermission = true;  // without it, it is closed again as soon as it opens
};

// A screen of the game, made from the template UI/TYPE and opened through the UIManager. How the manager treats it
// stands in PanelTraits. DialogPanel is the model to copy.
class Panel : public Engine::Component {
public:
    // Overrides call these.
    virtual void Open(PanelOptionsPtr options);
    virtual void Close(bool bySystemButton);
    // At each opening, and when the window changes its size while the panel is open.
    virtual void AdjustForScreen() {}

    bool IsOpen() const { return _isOpen; }
    // Of the last opening; may be null.
    const PanelOptionsPtr& PanelParams() const { return _params; }
    // Null for a kind that it doesn't host.
    InnerPanelContainer* InnerPanel(PanelType type);

    PanelType Type() const { return _type; }
    bool CanOverlay() const { return _traits.Overlays; }
    bool AddToOpeningHistory() const { return !_traits.Forgotten; }
    bool PlayerCanMoveWhileOpen() const { return _traits.PlayerMoves; }
    bool IsInnerPanel() const { return _traits.Inner; }
    bool IsDestroyable() const { return !_traits.Kept; }
    // For the few panels that decide these as they go.
    virtual Cubora::BackgroundType BackgroundType() const;
    virtual Cubora::BackgroundEffectType BackgroundEffectType() const;
    virtual bool SystemBackButtonEnabled() const { return !_traits.IgnoresBackKey; }

protected:
    // The inner panels open and close with this one.
    explicit Panel(PanelType type, std::initializer_list<PanelType> innerPanels = {});

    // The record of this opening. Null without one, and for one of another kind, which is logged.
    template <class T>
    std::shared_ptr<T> Options() const {
        return OptionsAs<T>(_params);
    }
    // The same before Panel::Open has run.
    template <class T>
    static std::shared_ptr<T> OptionsAs(const PanelOptionsPtr& options) {
        auto typed = std::dynamic_pointer_cast<T>(options);
        if (options && !typed) LogWrongOptions(options.get());
        return typed;
    }
    static void LogWrongOptions(const PanelOptions* options);

    // The owner of handlers that end with this opening. Add them after Panel::Open, which drops the last opening's:
    //     _okButton->clicked.Add(WhileOpen(), [this] { … });
    Engine::Subscriber* WhileOpen() { return &_opening; }
    // How a panel closes itself: the one before it returns.
    static void GoBack();

    virtual void OpenInnerPanels();
    virtual void CloseInnerPanels(bool bySystemButton);

private:
    const PanelType _type;
    const PanelTraits& _traits;
    bool _isOpen = false;
    PanelOptionsPtr _params;
    std::vector<InnerPanelContainer> _innerPanels;
    Engine::Subscriber _opening;
};

// Hides the interface, as during a camera flight.
class EmptyPanel : public Panel {
public:
    EmptyPanel() : Panel(PanelType::EmptyPanel) {}
};

}  // namespace Vantor::Cubora
