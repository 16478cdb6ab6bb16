#pragma once
#include "common/pools/IPoolable.h"
#include "engine/ui/Selectable.h"

namespace Vantor::Cubora {

// A slot of the lists of items: it shows one stack and reports touches.
class BaseItemViewer : public Engine::Selectable, public Pool::IPoolable {
public:
    void OnPutToPool() override;
};

class SimpleItemViewer : public BaseItemViewer {};
// With a count and a bar of durability.
class NewSurvivalItemViewer : public BaseItemViewer {};
// What a recipe makes.
class RecipeOutputItemViewer : public BaseItemViewer {};
// An offer of the shop.
class NewShopItemViewer : public BaseItemViewer {};
// A family of the creative catalogue, and one of its items while it is unfolded.
class CreativeItemViewerContainer : public BaseItemViewer {};
class FoldedCreativeItemViewer : public SimpleItemViewer {};

// A slot of the grids of backpacks and chests.
class ItemViewer : public Engine::Selectable, public Pool::IPoolable {
public:
    void OnGetFromPool() override;
};

class CreativeItemViewer : public ItemViewer {};

}  // namespace Vantor::Cubora
