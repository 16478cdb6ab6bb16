/*
 * Implements the typed getters of the pool interface on top of one virtual lookup, ViewPool, which
 * a pool manager answers by the class asked for. A getter goes through Take, which fetches the
 * pool with PoolOf, passes it through Need and calls Get; the accessors further down return the
 * pool itself. Other methods turn a named size or a moving object into the call of a more general
 * overload.
 */
#include "frame/pools/IPoolManager.h"

#include <fmt/format.h>

#include "common/pools/PoolBase.h"
#include "frame/DebugVantor.h"
#include "start/pools/PooledViews.h"

namespace Vantor::Cubora {

using Engine::Ref;
using Pool::ObjectPool;

namespace {

template <class View>
ObjectPool<View>* PoolOf(const IPoolManager* pools) {
    // The downcast is unchecked: ViewPool has to return a pool made as ObjectPool of exactly this
    // class, not of a base or a derived one. Null stays null.
    return static_cast<ObjectPool<View>*>(pools->ViewPool(typeid(View)));
}

template <class View>
View* Take(const IPoolManager* pools) {
    return Engine::Need(PoolOf<View>(pools)).Get();
}

}  // namespace

ByteArray* IPoolManager::GetByteArray(ByteArraySize size) {
    switch (size) {
        case ByteArraySize::S400K: return GetByteArray(ByteArray400kCapacity);
        case ByteArraySize::SBlocks: return GetByteArray(ByteArrayBlocksCapacity);
        case ByteArraySize::S32K: return GetByteArray(ByteArray32kCapacity);
        case ByteArraySize::S256K: return GetByteArray(ByteArray256kCapacity);
    }
    // Without a default in the switch, compilers can warn about an enumerator that has no case.
    // This throw is for numbers cast to the enum.
    throw std::out_of_range("size");
}

void IPoolManager::Put(IMovingGO* view) {
    // Crosses from the interface to the component side of the same object. Null, or an object that
    // is no component, reaches the general Put as null.
    Put(dynamic_cast<Engine::Component*>(view));
}

void IPoolManager::ShowSize(const std::string& name, const Pool::PoolBase& pool) {
    DebugVantor::Log(fmt::format("{0} size - {1}", name, pool.Count()));
}

// clang-format off
Ref<LanguageBanner> IPoolManager::GetLanguageBanner() { return Take<LanguageBanner>(this); }
Ref<SkinBanner> IPoolManager::GetSkinBanner() { return Take<SkinBanner>(this); }
// Its pool opens with the menu and stays when the menu is cleaned, so unlike the two banners above
// it also serves the game.
Ref<FlyingSpriteView> IPoolManager::GetFlyingSpriteView() { return Take<FlyingSpriteView>(this); }
Ref<ChunkletGO> IPoolManager::GetChunkletGo() { return Take<ChunkletGO>(this); }
Ref<MeshColliderGO> IPoolManager::GetMeshCollider() { return Take<MeshColliderGO>(this); }
Ref<ItemGO> IPoolManager::GetItemGO() { return Take<ItemGO>(this); }
// The pool holds MovingGO, but callers see only the interface; Put(IMovingGO*) takes the object
// back.
Ref<IMovingGO> IPoolManager::GetFallingGo() { return Take<MovingGO>(this); }
Ref<SignGO> IPoolManager::GetSignGO() { return Take<SignGO>(this); }
Ref<ItemViewer> IPoolManager::GetItemViewer() { return Take<ItemViewer>(this); }
Ref<CreativeItemViewer> IPoolManager::GetCreativeItemViewer() { return Take<CreativeItemViewer>(this); }
Ref<SimpleItemViewer> IPoolManager::GetSimpleItemViewer() { return Take<SimpleItemViewer>(this); }
Ref<FoldedCreativeItemViewer> IPoolManager::GetNewCreativeItemViewer() { return Take<FoldedCreativeItemViewer>(this); }
Ref<CreativeItemViewerContainer> IPoolManager::GetCreativeItemViewerContainer() {
    return Take<CreativeItemViewerContainer>(this);
}
Ref<NewSurvivalItemViewer> IPoolManager::GetNewSurvivalItemViewer() { return Take<NewSurvivalItemViewer>(this); }
Ref<RecipeOutputItemViewer> IPoolManager::GetRecipeOutputItemViewer() { return Take<RecipeOutputItemViewer>(this); }
Ref<NewShopItemViewer> IPoolManager::GetNewShopItemViewer() { return Take<NewShopItemViewer>(this); }
Ref<BargainViewer> IPoolManager::GetBargainViewer() { return Take<BargainViewer>(this); }
Ref<BlueprintBanner> IPoolManager::GetBlueprintBanner() { return Take<BlueprintBanner>(this); }
Ref<TeammateBanner> IPoolManager::GetTeammateBanner() { return Take<TeammateBanner>(this); }

// The accessors from here on give null while the scope of their class is closed, so a caller has
// to check. PoolManager::Resize does, as it also runs before a game is opened.
ObjectPool<ChunkletGO>* IPoolManager::ChunkletGOs() const { return PoolOf<ChunkletGO>(this); }
ObjectPool<ItemGO>* IPoolManager::ItemGOs() const { return PoolOf<ItemGO>(this); }
ObjectPool<MovingGO>* IPoolManager::FallingGOs() const { return PoolOf<MovingGO>(this); }
ObjectPool<ItemViewer>* IPoolManager::ItemViewers() const { return PoolOf<ItemViewer>(this); }
ObjectPool<SimpleItemViewer>* IPoolManager::SimpleItemViewers() const { return PoolOf<SimpleItemViewer>(this); }
ObjectPool<NewSurvivalItemViewer>* IPoolManager::NewSurvivalItemViewers() const {
    return PoolOf<NewSurvivalItemViewer>(this);
}
ObjectPool<FoldedCreativeItemViewer>* IPoolManager::FoldedCreativeItemViewers() const {
    return PoolOf<FoldedCreativeItemViewer>(this);
}
ObjectPool<RecipeOutputItemViewer>* IPoolManager::RecipeOutputItemViewers() const {
    return PoolOf<RecipeOutputItemViewer>(this);
}
ObjectPool<CreativeItemViewerContainer>* IPoolManager::CreativeItemViewerContainers() const {
    return PoolOf<CreativeItemViewerContainer>(this);
}
ObjectPool<BlueprintBanner>* IPoolManager::BlueprintBanners() const { return PoolOf<BlueprintBanner>(this); }
ObjectPool<SkinBanner>* IPoolManager::SkinBanners() const { return PoolOf<SkinBanner>(this); }
ObjectPool<TeammateBanner>* IPoolManager::TeammateBanners() const { return PoolOf<TeammateBanner>(this); }
// clang-format on

}  // namespace Vantor::Cubora
