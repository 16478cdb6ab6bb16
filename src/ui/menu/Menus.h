#pragma once
#include <functional>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/ui/Selectable.h"
#include "frame/panels/PanelOptions.h"
#include "frame/panels/PanelType.h"
#include "frame/texts/UIElement.h"

namespace Vantor::Cubora {

struct ErrorViewModel;

// What the menu's panels have in common.
namespace Menus {

inline void SetShown(const Engine::Component& widget, bool shown) {
    widget.GetObject().SetActive(shown);
}
// Not while it is being left, when each block in it goes.
bool WorldGoesOn();
// Whether the game was given the address of a web API.
bool HasServer();
// The button opens a panel for as long as `owner` lives. It is hidden where the game lacks that panel.
void Link(Engine::Component& owner, Engine::Button& button, PanelType type,
          std::function<PanelOptionsPtr()> makeOptions = nullptr);
// The same for a panel that has nothing to show without the web API.
void LinkWithServer(Engine::Component& owner, Engine::Button& button, PanelType type);

// A line that passes by itself.
void ShowPopUp(UIElement message);
void ShowPopUp(std::string text);
void WithdrawPopUp(UIElement message);
// The same for a purchase that the server refused, or never heard of.
void TellWhyNotSold(int status, const ErrorViewModel& refusal);
// A dialog whose one button goes back.
void ShowNotice(UIElement message, std::string buttonText, bool backgroundCloses = false);
// A dialog that stays after a yes: `onYes` leads on.
void Ask(std::string question, std::function<void()> onYes, std::function<void()> onCancel = nullptr);
// The same for what is then gone for good.
void AskToDelete(std::string question, std::function<void()> onYes, std::function<void()> onCancel = nullptr);

}  // namespace Menus

}  // namespace Vantor::Cubora
