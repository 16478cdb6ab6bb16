#pragma once

#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

// Repeaters and comparators: they take power from behind and give it to the cell in front, never in the same tick.
// The face of their cell points to the rear.
class RedstoneDelayComponent : public TransmissionComponent {
public:
    explicit RedstoneDelayComponent(const RedstoneSettings& settings);

    // The cells behind it and in front of it.
    const Vector3i Input, Output;

    bool IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const override;
    bool PowersStrongly(Vector3i worldPos) const override { return true; }

protected:
    // To its left or right.
    bool IsBeside(Vector3i worldPos) const;
    // Whether it is of a kind that it takes power from, and isn't turned away.
    bool Accepts(const RedstoneComponent& neighbour) const;
    // After so many ticks it emits the level and shows whether it is on.
    void EmitLater(uint8_t ticks, uint8_t level);
};

}  // namespace Vantor::Cubora
