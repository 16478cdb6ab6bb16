#pragma once
#include "engine/maths/Maths.h"
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

// What a torch keeps for its flame.
class Torch : public BaseTileEntity {
public:
    Torch(Vector3i worldPos, const BlockData& blockData);

    // From the cell's position to the flame.
    Engine::Vector3 Correction;
    BlockData Block;

    // The flame that goes with its cell; none for a torch that is only planned.
    void ShowFlame() const;
    void UpdateData(const BlockData& blockData) override;
    bool Lock(IPlayerController*) override { return true; }
    // Throws InvalidOperationError.
    void Move(Vector3i newPos) override;
};

}  // namespace Vantor::Cubora
