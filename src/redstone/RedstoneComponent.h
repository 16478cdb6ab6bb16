#pragma once

#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// What a lever, a button, a plate or a cart does to a component.
struct RedstoneActivationData {
    uint8_t Data = 0;  // 0 to 15

    bool IsActive() const { return Data != 0; }
    static constexpr uint8_t ActivationPower(bool isOn) { return isOn ? 15 : 0; }
};

// A cell that takes part in a signal circuit.
class RedstoneComponent {
public:
    explicit RedstoneComponent(const BlockData& block) : _blockData(block) {}
    virtual ~RedstoneComponent() = default;

    RedstoneActivationData ActivationData;
    // The component's own copy of its cell.
    const BlockData& Block() const { return _blockData; }
    // 0 to 15.
    uint8_t PowerLevel() const;

protected:
    BlockData _blockData;
};

}  // namespace Vantor::Cubora
