/*
 * Keeps a torch's block and the offset of its flame in step, and shows the flame through the
 * particle manager.
 */
#include "tileentities/Torch.h"

#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/Errors.h"
#include "world/render/IParticleManager.h"

namespace Vantor::Cubora {

static Engine::Vector3 FlameOffset(const BlockData& torch) {
    constexpr float Standing = 0.06f, OnWall = 0.177f, Lean = 0.071f;
    if (torch.DecorId() == 0) return {0, Standing, 0};
    const Direction side = torch.OverlayDirection();
    // Directions after West in the enum give no sideways lean; the lean's vertical part is dropped
    // below in favour of OnWall.
    const Engine::Vector3 lean = side <= Direction::West ? Utils::ToV3(side) * Lean : Engine::Vector3();
    return {lean.x, OnWall, lean.z};
}

Torch::Torch(Vector3i worldPos, const BlockData& blockData)
    : BaseTileEntity(worldPos), Correction(FlameOffset(blockData)), Block(blockData) {}

void Torch::ShowFlame() const {
    if (!Block.IsBlueprint()) IServiceLocator::Current().ParticleManager()->ShowTorchEffect(WorldPos(), *this);
}

void Torch::UpdateData(const BlockData& blockData) {
    Block = blockData;
    // Set before ShowFlame, which hands this torch to the particle manager.
    Correction = FlameOffset(blockData);
    ShowFlame();
}

void Torch::Move(Vector3i) {
    throw InvalidOperationError("A torch can't be moved");
}

}  // namespace Vantor::Cubora
