#pragma once
#include "engine/maths/Maths.h"
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

// What a torch keeps for its flame.
class Torch : public BaseTileEntity {
public:
    Torch(Engine::Vector3 correction, const BlockData& block) : Correction(correction), Block(block) {}

    // From the cell's position to the flame.
    Engine::Vector3 Correction;
    BlockData Block;
};

}  // namespace Vantor::Cubora
