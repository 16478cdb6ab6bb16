/*
 * Runs the opening and closing that panels share. Open stores the options, activates the object,
 * shows the inner panels and then fits the layout; Close undoes this and passes on to the inner
 * panels. The traits looked up at construction decide the background and whether the player may
 * move meanwhile.
 */
#include "ui/Panel.h"

#include <cxxabi.h>

#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "player/avatar/IInputController.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EmptyPanel);

static void LetPlayerMove(bool moves) {
    if (IServiceLocator::Instance()) IServiceLocator::Current().InputController()->SetInGameplay(moves);
}

Panel::Panel(PanelType type, std::initializer_list<PanelType> innerPanels)
    : _type(type), _traits(PanelTraits::Of(type)) {
    for (PanelType inner : innerPanels) _innerPanels.push_back({.Type = inner});
}

// With the menu's picture behind it, a page looks as if the player had left his world.
static bool ShowsWorld(const PanelTraits& traits) {
    // Applies to Image backgrounds alone; a Clip background keeps its picture even during a game.
    return traits.Background == BackgroundType::Image && !traits.HidesWorld && IServiceLocator::Instance() &&
           IServiceLocator::Current().GameInjected();
}

BackgroundType Panel::BackgroundType() const {
    // A page with an Image background gives Image without blur in the menu, but Transparent with
    // Blur while a game is injected.
    return ShowsWorld(_traits) ? BackgroundType::Transparent : _traits.Background;
}

BackgroundEffectType Panel::BackgroundEffectType() const {
    return _traits.Blurs || ShowsWorld(_traits) ? BackgroundEffectType::Blur : BackgroundEffectType::None;
}

void Panel::Open(PanelOptionsPtr options) {
    _opening.DropSubscriptions();
    _params = std::move(options);
    _isOpen = true;
    GetObject().SetActive(true);
    OpenInnerPanels();
    AdjustForScreen();
    if (PlayerCanMoveWhileOpen()) LetPlayerMove(true);
}

void Panel::Close(bool bySystemButton) {
    if (PlayerCanMoveWhileOpen()) LetPlayerMove(false);
    _opening.DropSubscriptions();
    _isOpen = false;
    GetObject().SetActive(false);
    CloseInnerPanels(bySystemButton);
}

// Points into _innerPanels, which is filled only in the constructor, so the pointer holds as long
// as the panel.
InnerPanelContainer* Panel::InnerPanel(PanelType type) {
    auto found = std::ranges::find(_innerPanels, type, &InnerPanelContainer::Type);
    return found == _innerPanels.end() ? nullptr : &*found;
}

void Panel::OpenInnerPanels() {
    for (const InnerPanelContainer& inner : _innerPanels) UIManager::Instance().Show(inner.Type);
}

void Panel::CloseInnerPanels(bool bySystemButton) {
    for (const InnerPanelContainer& inner : _innerPanels) {
        // Empty for an inner panel that was never shown.
        if (inner.Panel) inner.Panel->Close(bySystemButton);
    }
}

void Panel::GoBack() {
    UIManager::Instance().RaiseBackClicked(false);
}

void Panel::LogWrongOptions(const PanelOptions* options) {
    // The demangled name is allocated with malloc, hence std::free. It is null when demangling
    // fails, and the message then ends without a name.
    std::unique_ptr<char, decltype(&std::free)> name(
        options ? abi::__cxa_demangle(typeid(*options).name(), nullptr, nullptr, nullptr) : nullptr, std::free);
    DebugVantor::LogError(std::string("Wrong Panel Options! panelParams is of type: ") + (name ? name.get() : ""));
}

}  // namespace Vantor::Cubora
