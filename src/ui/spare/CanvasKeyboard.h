#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <vector>

#include "ui/windows/BaseWindow.h"

namespace Vantor::Cubora {

// A keyboard drawn on the screen; its keys send it what they stand for.
class CanvasKeyboard : public BaseWindow {
public:
    // What it types into: their texts, or else their names.
    std::vector<Engine::Ref<Engine::SceneObject>> inputObject;

    static void Close();
    void CloseKeyboard() { Engine::Destroy(&GetObject()); }

    void Fields(Engine::FieldList& fields) override;
    // Of the first active target, and of all of them.
    std::string Text() const;
    void SetText(const std::string& text);
    // "\b" takes the last character back.
    void SendKeyString(const std::string& keyString);
};

}  // namespace Vantor::Cubora
