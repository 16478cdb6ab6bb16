#pragma once

#include <vector>

#include "shared/types/ArmorType.h"
#include "ui/inventory/InventoryInnerPanel.h"
#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

// Shows the worn piece of one type, or else a shadow of what belongs there.
class ArmorSlot : public BaseItemViewer {
public:
    void Fields(Engine::FieldList& fields) override;
    bool CanShowDurability() const override { return true; }
    void Initialize(ShownItem item, InteractionParams interactionParams) override;
    void Dispose() override;

    Orbweave::ArmorType Type() const { return _type; }

private:
    Orbweave::ArmorType _type = Orbweave::ArmorType::None;
    Engine::Ref<Engine::Image> _placeholder;
};

// What the player wears.
class ArmorSlotsPanel : public InventoryInnerPanel {
public:
    // A worn piece was tapped.
    Engine::Event<const Item&> ArmoreTakeOffRequest;

    void Fields(Engine::FieldList& fields) override { fields("slots", _slots); }
    void Open(IClientPlayerController& player) override;
    void Close() override;

private:
    void UpdateSlots();

    std::vector<Engine::Ref<ArmorSlot>> _slots;
};

}  // namespace Vantor::Cubora
