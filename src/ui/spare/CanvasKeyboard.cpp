/*
 * Types into scene objects: each key reads the current text, changes it and writes it back.
 * Reading stops at the first active target while writing reaches all active ones, so after a key
 * they all hold the same text.
 */
#include "ui/spare/CanvasKeyboard.h"

#include "engine/core/Scenes.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CanvasKeyboard);

void CanvasKeyboard::Close() {
    for (const auto& keyboard : Engine::Scenes::FindAll<CanvasKeyboard>()) keyboard->CloseKeyboard();
}

void CanvasKeyboard::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields.Optional("inputObject", inputObject);
}

std::string CanvasKeyboard::Text() const {
    for (const auto& target : inputObject) {
        if (!target || !target->ActiveInHierarchy()) continue;
        auto holder = target->GetComponent<Engine::IHasText>();
        // A target without a text component lends its name instead; SetText makes the same choice.
        return holder ? holder->GetText() : target->Name();
    }
    return {};
}

void CanvasKeyboard::SetText(const std::string& text) {
    for (const auto& target : inputObject) {
        if (!target || !target->ActiveInHierarchy()) continue;
        auto holder = target->GetComponent<Engine::IHasText>();
        holder ? holder->SetText(text) : target->SetName(text);
    }
}

void CanvasKeyboard::SendKeyString(const std::string& keyString) {
    std::string text = Text();
    if (keyString != "\b") return SetText(text + keyString);
    // A character's later bytes all begin with the bits 10.
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    // This drops the first byte: for "aé" the loop has removed the last byte of "é", and "a"
    // remains. Empty text stays empty.
    if (!text.empty()) text.pop_back();
    SetText(text);
}

}  // namespace Vantor::Cubora
