#include "entities/views/CellLight.h"

#include "world/storage/LightController.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

uint8_t VisualLightOf(const VoxelPtr& cell, const IServiceLocator& container) {
    return LightController::GetLightIntensity(cell.GetLightData(), Direction::None, cell.LocalPos(), cell.Chunk(),
                                              Vector3i::Zero, Vector3i::Zero, container)
        .Visual(container);
}

}  // namespace Vantor::Cubora
