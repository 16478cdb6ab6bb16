/*
 * Finds which furniture store an item belongs to, and the preview materials for a piece's mesh.
 * Both helpers take what they need from the service locator and keep no state.
 */
#include "furniture/FurnitureLookup.h"

#include "engine/graphics/Material.h"
#include "frame/services/IServiceLocator.h"
#include "furniture/FurnitureManager.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

FurnitureManager* Utils::GetFurnitureSharedManager(const Item& item, IServiceLocator& container) {
    // Ids repeat between stores, so the item is matched by address and not by decor. A copy, such
    // as FindItem returns, therefore matches neither list and ends at the editors' manager.
    for (FurnitureManager* store : {&*container.SharedFurnitureManager(), &*container.FurnitureManager()}) {
        const auto& items = store->FurnitureItems();
        if (std::any_of(items.begin(), items.end(), [&](const auto& own) { return own.get() == &item; })) return store;
    }
    return container.EditorsFurnitureManager();
}

std::vector<Engine::Ref<Engine::Material>> Utils::GetFrunitureMaterials(const MeshData& mesh,
                                                                        IServiceLocator& container) {
    const WorldObjects& objects = *container.WorldObjects();
    std::vector<Engine::Ref<Engine::Material>> materials;
    ForEachLayer(mesh.Layers(), [&](int layer, int) { materials.push_back(objects.FurniturePreviewMaterial(layer)); });
    return materials;
}

}  // namespace Vantor::Cubora
