#pragma once

#include <cstdint>

#include "frame/records/FixedConstants.h"
namespace Vantor::Cubora {

constexpr uint8_t FullSignal = Constants::MaxRedstonePower;

// What a lever, a button, a plate or a cart does to a component.
struct RedstoneActivationData {
    uint8_t Data = 0;  // 0 to 15
    // How full the cart is that rolls onto a detector rail, as a comparator reads it.
    uint8_t AditionalDataForChestCarts = 0;

    constexpr bool IsActive() const { return Data != 0; }
    // Its place in a cell's extra data is the high half.
    constexpr uint8_t ExtraData() const { return static_cast<uint8_t>(Data << 4); }
    constexpr void SetExtraData(uint8_t value) { Data = value >> 4; }

    static constexpr uint8_t ActivationPower(bool isOn) { return isOn ? FullSignal : 0; }
    static constexpr RedstoneActivationData ActivationData(bool isOn) { return {ActivationPower(isOn)}; }
};

}  // namespace Vantor::Cubora
