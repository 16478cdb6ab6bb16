#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <optional>
#include <string>

#include "engine/core/Routine.h"
#include "engine/ui/TextField.h"

namespace Vantor::Cubora {

// A search bar that a button slides open. A template leaves out the buttons and the label that its bar lacks.
class SearchPanel : public Engine::Component {
public:
    // Half a second after an edit ended, the text was erased or the bar folded: the trimmed text, or none.
    Engine::Event<const std::optional<std::string>&> OnSearchPressed;
    // With IsShown.
    Engine::Event<bool> AnimationStarted, AnimationFinished;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { DropSubscriptions(); }

    // Open, or on its way there.
    bool IsShown() const { return _isShown; }
    // By how much the last toggle changes its size.
    Engine::Vector2 Offset() const { return {static_cast<float>(_isShown ? _defaultOffset : -_defaultOffset), 0}; }
    void AnimateSync(bool show);
    void ActivateInputField() { _searchInput->Activate(); }
    // Without a connection it folds and stays so.
    void CheckSearchPanelAvailability(bool connected);

private:
    void HandleControlButtonClick();
    void HandleEraseButtonClick();
    void HandleSearchInputComplete(const std::string& message);
    void SearchInputValueChanged(const std::string& message);
    void Move(Engine::Vector2 offset);
    void OnMoved();
    static Engine::Routine WaitAndCheckIfErasePressed(Engine::Ref<SearchPanel> self, std::string message);

    Engine::Ref<Engine::Button> _controlButton, _controlButtonArrow, _controlButtonErase;
    Engine::Ref<Engine::Image> _controlArrowImage;
    Engine::Ref<Engine::TextField> _searchInput;
    Engine::Ref<Engine::Text> _labelText;
    int _defaultOffset = 300;
    float _animationTime = 1;

    bool _isShown = false, _animationIsInProgress = false, _eraseButtonPressed = false, _waitingForErase = false;
};

// What a screen's search is built on, whatever it asks for.
template <class TSearchRequestData>
class SearchContainer : public Engine::Component {
public:
    Engine::Event<const TSearchRequestData&> OnSearchPressed;

    virtual void Open() = 0;
    virtual void Close() = 0;
};

}  // namespace Vantor::Cubora
