#pragma once
#include <vector>

#include "engine/core/Object.h"

namespace Engine {
class Material;
}  // namespace Engine

namespace Vantor::Cubora {

class FurnitureManager;
class IServiceLocator;
class Item;
class MeshData;

namespace Utils {

// The manager that a piece of the shared tab belongs to.
FurnitureManager* GetFurnitureSharedManager(const Item& item, IServiceLocator& container);
// One for each layer of the mesh that isn't empty.
std::vector<Engine::Ref<Engine::Material>> GetFrunitureMaterials(const MeshData& mesh, IServiceLocator& container);

}  // namespace Utils

}  // namespace Vantor::Cubora
