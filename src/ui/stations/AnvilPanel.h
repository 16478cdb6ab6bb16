/*
 * Declares the anvil's screen on top of WorkPanel, whose hooks it fills with the anvil's two
 * slots, its naming and its price in levels.
 */
#pragma once

#include "ui/stations/WorkPanel.h"

namespace Engine {
class TextField;
}

namespace Vantor::Cubora {

class Anvil;

class AnvilPanel : public WorkPanel {
public:
    AnvilPanel() : WorkPanel(PanelType::AnvilPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

protected:
    void Lay(const Item& stack, int count, bool isHeld) override;
    void ClearSelectedSlot() override;
    void TakeResult() override;
    void DropSlots() override;
    void ShowStation() override;

private:
    void OnNameChanged(const std::string& name);
    bool CanPay(int cost) const;

    Engine::Ref<Engine::Text> _targetDescription, _sacrificeDescription, _resultDescription, _costText;
    Engine::Ref<Engine::TextField> _inputField;
    // Set from Open to Close; the slot methods use it without a null check.
    std::shared_ptr<Anvil> _anvil;
};

}  // namespace Vantor::Cubora
