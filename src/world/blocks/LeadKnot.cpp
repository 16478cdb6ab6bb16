/*
 * Tints the knot with the light of the cell it stands in, anew on each update, through the
 * renderer that OnStart looked up.
 */
#include "world/blocks/LeadKnot.h"

#include "common/Utils.h"
#include "engine/graphics/Renderer.h"
#include "entities/views/CellLight.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(LeadKnot);

void LeadKnot::OnStart() {
    _renderer = GetComponent<Engine::Renderer>();
}

void LeadKnot::OnUpdate() {
    IServiceLocator& locator = *IServiceLocator::Instance();
    VoxelPtr cell(locator, Utils::ToV3i(GetTransform().Position()));
    // Without a cell the last colour stays.
    if (!cell.HasValue()) return;
    _renderer->OwnMaterial()->SetColor(VisualLightOf(cell, locator).Tint);
}

}  // namespace Vantor::Cubora
