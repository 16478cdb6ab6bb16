#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <functional>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"
#include "ui/spare/Loaders.h"
#include "ui/windows/BaseWindow.h"

// Dialogs that their owners show themselves: `Init`, then `Show`.

namespace Vantor::Cubora {

// What a dialog's button says and does. Most dialogs leave out a button without an action.
struct ButtonContent {
    std::string Text;
    std::function<void()> OnClick;
};

struct ButtonWithText {
    Engine::Ref<Engine::Button> Button;
    Engine::Ref<Engine::Text> Label;

    void Fields(Engine::FieldList& fields) { fields("button", Button)("label", Label); }
    // Shows it with this action alone; without one it is hidden.
    void Offer(const std::string& text, std::function<void()> action) const;
    void Withdraw() const { Offer("", nullptr); }
};

class BaseDialogWindow : public BaseWindow, public Engine::IPointerClickHandler {
public:
    Engine::Event<BaseDialogWindow*> OnClick;

    void Fields(Engine::FieldList& fields) override;
    void Init(const std::string& message) { _message->SetText(message); }
    void RaiseOnButtonClick() { OnClick.Raise(this); }
    void OnPointerClick(Engine::PointerEvent&) override { RaiseOnButtonClick(); }

protected:
    // The button raises OnClick before it acts.
    void Offer(const ButtonWithText& button, const ButtonContent& content);

private:
    Engine::Ref<Engine::Text> _message;
};

class DialogWindow : public BaseDialogWindow {
public:
    void Fields(Engine::FieldList& fields) override;
    void Init(const std::string& message, const ButtonContent& left, const ButtonContent& right);
    void Hide() override;
    void OnPointerClick(Engine::PointerEvent&) override {}

    Engine::Button& LeftButton() const { return *_left.Button; }
    Engine::Button& RightButton() const { return *_right.Button; }

private:
    ButtonWithText _left, _right;
};

class AdvancedDialogWindow : public DialogWindow {
public:
    void Fields(Engine::FieldList& fields) override;
    void Init(const std::string& message, const ButtonContent& left, const ButtonContent& middle,
              const ButtonContent& right);
    void Hide() override;

    Engine::Button& MiddleButton() const { return *_middle.Button; }

private:
    ButtonWithText _middle;
};

// A tap on its button or beside it hides it and runs the action.
class TapMeWindow : public BaseDialogWindow {
public:
    void Fields(Engine::FieldList& fields) override;
    void Init(const std::string& message, const ButtonContent& button);
    void Hide() override;
    void OnPointerClick(Engine::PointerEvent&) override {}

    Engine::Button& Button() const { return *_button.Button; }

private:
    Engine::Ref<Engine::Button> _backgroundButton;
    ButtonWithText _button;
};

// Offers to load again what failed.
class ReloadDataWindow : public BaseDialogWindow {
public:
    void Fields(Engine::FieldList& fields) override;
    void Init(const std::string& message, const ButtonContent& button);
    using BaseDialogWindow::Show;
    void Show(std::function<void()> reload);
    void RaiseReloadButtonClick();

private:
    ButtonWithText _reload;
};

// Keeps the player waiting, with a way out when there is a cancel action.
class BlockingAnimatedWindow : public BaseWindow {
public:
    void Fields(Engine::FieldList& fields) override;
    void Init(const std::string& message, std::function<void()> cancelAction);
    void Show() override;
    void Hide() override;

private:
    Engine::Ref<BlockingLoader> _loader;
    Engine::Ref<Engine::Text> _text;
    Engine::Ref<Engine::Button> _cancelButton;
};

// A title, a message, a picture, and as many buttons as its template has. Each button hides it, then acts.
class GenericDialog : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void Show(const std::string& title, const std::string& message, Engine::Ref<Engine::Sprite> image,
              const std::vector<ButtonContent>& buttons);
    void Hide();
    bool IsOpen() const { return _isOpen; }

private:
    Engine::Ref<Engine::Text> _title, _message;
    Engine::Ref<Engine::Image> _image;
    std::vector<ButtonWithText> _buttons;
    bool _isOpen = false;
};

}  // namespace Vantor::Cubora
