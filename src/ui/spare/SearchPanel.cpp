/*
 * Slides a search bar open and shut and reports what was typed. A toggle flips _isShown, Move
 * starts the tween and OnMoved settles which parts show; _animationIsInProgress keeps taps out in
 * between. An ended edit, a later erasure and a finished fold go through
 * HandleSearchInputComplete, which starts a detached wait before OnSearchPressed is raised.
 */
#include "ui/spare/SearchPanel.h"

#include "engine/core/Engine.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SearchPanel);

namespace {

template <class Part>
void ShowBarPart(const Engine::Ref<Part>& part, bool shown) {
    if (part) part->GetObject().SetActive(shown);
}

}  // namespace

void SearchPanel::Fields(Engine::FieldList& fields) {
    fields("searchInput", _searchInput)("defaultOffset", _defaultOffset)("animationTime", _animationTime);
    fields.Optional("controlButton", _controlButton).Optional("controlButtonErase", _controlButtonErase);
    fields.Optional("controlButtonArrow", _controlButtonArrow).Optional("controlArrowImage", _controlArrowImage);
    fields.Optional("labelText", _labelText);
}

void SearchPanel::OnCreate() {
    _searchInput->AddFilter(
        [](const std::string&, int, char32_t added) { return Engine::IsSurrogate(added) ? 0 : added; });
}

void SearchPanel::OnEnable() {
    for (const auto& button : {_controlButton, _controlButtonArrow})
        if (button) button->clicked.Add(this, &SearchPanel::HandleControlButtonClick);
    if (_controlButtonErase) _controlButtonErase->clicked.Add(this, &SearchPanel::HandleEraseButtonClick);
    _searchInput->endEdit.Add(this, &SearchPanel::HandleSearchInputComplete);
    _searchInput->valueChanged.Add(this, &SearchPanel::SearchInputValueChanged);
}

void SearchPanel::AnimateSync(bool show) {
    if (_isShown != show) HandleControlButtonClick();
}

void SearchPanel::CheckSearchPanelAvailability(bool connected) {
    if (_controlButton) _controlButton->SetInteractable(connected);
    if (!connected) AnimateSync(false);
}

void SearchPanel::HandleControlButtonClick() {
    // Move adds the offset to the current size, so a second toggle in mid-slide would start from a
    // half-grown bar and leave the width wrong.
    if (_animationIsInProgress) return;
    // Flipped first, because Offset() takes its sign from it: with 300 a bar 80 wide grows to 380,
    // and the next toggle takes it back to 80.
    _isShown = !_isShown;
    Move(Offset());
}

void SearchPanel::Move(Engine::Vector2 offset) {
    _animationIsInProgress = true;
    _searchInput->SetInteractable(false);
    ShowBarPart(_searchInput, true);
    ShowBarPart(_labelText, false);
    if (!_isShown) {
        _searchInput->SetText("");
        ShowBarPart(_controlButtonErase, false);
        ShowBarPart(_controlButtonArrow, false);
    }
    Engine::RectTransform* bar = GetRectTransform();
    Engine::Tween::Size(bar, bar->SizeDelta() + offset, _animationTime).OnComplete([this] { OnMoved(); });
    if (_controlArrowImage)
        Engine::Tween::Rotation(&_controlArrowImage->GetTransform(), {0, _isShown ? 180.0f : 0, 0}, _animationTime);
    AnimationStarted.Raise(_isShown);
}

void SearchPanel::OnMoved() {
    _animationIsInProgress = false;
    ShowBarPart(_controlButton, true);
    if (_isShown) {
        _searchInput->SetInteractable(true);
        ShowBarPart(_labelText, true);
        ShowBarPart(_controlButtonArrow, true);
    } else {
        ShowBarPart(_searchInput, false);
        // A folded bar searches for nothing, so listeners get an empty report after the wait.
        HandleSearchInputComplete("");
    }
    AnimationFinished.Raise(_isShown);
}

void SearchPanel::SearchInputValueChanged(const std::string& message) {
    // Folding clears the text after _isShown is already false, so that change leaves the buttons
    // as Move sets them.
    if (!_isShown) return;
    ShowBarPart(_controlButton, message.empty());
    ShowBarPart(_controlButtonErase, !message.empty());
}

void SearchPanel::HandleEraseButtonClick() {
    if (_animationIsInProgress) return;
    _searchInput->SetText("");
    // An edit that ended less than half a second ago still waits to report; the flag makes it drop
    // its text. With no wait running, the erasure reports itself as empty.
    if (_waitingForErase)
        _eraseButtonPressed = true;
    else
        HandleSearchInputComplete("");
}

// A tap on the erase button ends the edit first, so the report waits to see whether that tap follows.
void SearchPanel::HandleSearchInputComplete(const std::string& message) {
    _waitingForErase = true;
    Engine::StartDetached(WaitAndCheckIfErasePressed(this, message));
}

// Takes the text by value, since the caller's string may be gone when the wait ends, and a Ref,
// since the panel may be gone too.
Engine::Routine SearchPanel::WaitAndCheckIfErasePressed(Engine::Ref<SearchPanel> self, std::string message) {
    constexpr Engine::Seconds ReportDelay{0.5f};
    co_yield ReportDelay;
    if (!self) co_return;
    self->_waitingForErase = false;
    if (std::exchange(self->_eraseButtonPressed, false)) co_return;
    message = std::string(Orbweave::Utils::Trim(message));
    // " cat " arrives as "cat", and blanks alone arrive as nullopt.
    self->OnSearchPressed.Raise(message.empty() ? std::nullopt : std::optional(message));
}

}  // namespace Vantor::Cubora
