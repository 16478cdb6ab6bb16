#pragma once

#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

// Wires, and rails that carry power. Those that are joined form a net, in which each has the level of the best supply
// less one for every step of the way there.
class Conductor : public TransmissionComponent {
public:
    // With the level that it was saved with, which counts as long as it rests.
    explicit Conductor(const RedstoneSettings& settings) : TransmissionComponent(settings) {
        SetPowerLevel(static_cast<uint8_t>(Block().RedstonePower()));
    }
    uint8_t Pass(uint8_t signal) const override { return signal - 1; }

protected:
    // Gives the whole net its levels, once in a tick, and marks what the changed ones feed as updated.
    void SettleNet(int64_t tick);

    // Whether the link leads to another member of the net.
    virtual bool Conducts(const RedstoneIO& link) const = 0;
    // The level that any other input gives it.
    virtual uint8_t SupplyOf(const RedstoneIO& link) const = 0;

private:
    std::vector<Conductor*> CollectNet(int64_t tick);

    int64_t _settledTick = INT64_MIN;
    uint8_t _nextLevel = 0;
    std::vector<Conductor*> _joined;  // only while the net is being settled
};

}  // namespace Vantor::Cubora
