#include "world/blocks/LeadKnot.h"

#include "common/Utils.h"
#include "engine/graphics/Renderer.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/LightController.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(LeadKnot);

void LeadKnot::OnStart() {
    _renderer = GetComponent<Engine::Renderer>();
}

void LeadKnot::OnUpdate() {
    IServiceLocator& locator = *IServiceLocator::Instance();
    VoxelPtr cell(locator, Utils::ToV3i(GetTransform().Position()));
    if (!cell.HasValue()) return;
    auto intensity = LightController::GetLightIntensity(cell.GetLightData(), Direction::None, cell.LocalPos(),
                                                        cell.Chunk(), {}, {}, locator);
    uint8_t level = intensity.Visual(locator);
    _renderer->OwnMaterial()->SetColor(Engine::Color32(level, level, level, 1));
}

}  // namespace Vantor::Cubora
