/*
 * Picks a texture for a trader or a cat and puts it on the view's first renderer. The view must
 * already have its renderers, as an empty list makes the access throw.
 */
#include "entities/views/Coats.h"

#include "engine/resources/Assets.h"
#include "entities/catalogue/TraderTexturesSet.h"
#include "entities/views/EntityGo.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

namespace {

void SetMainTexture(EntityGo& view, const Engine::Ref<Engine::Texture>& texture) {
    view.EntityRenderers.at(0)->OwnMaterial()->SetMainTexture(texture);
}

}  // namespace

void Helper::SetTraderTexture(IServiceLocator& container, EntityId id, bool adult, EntityGo& entityGo) {
    if (!adult) return;
    const auto& owner = container.WorldObjects()->TraderTexturesSet;
    const auto set = owner ? owner->GetComponent<TraderTexturesSet>() : nullptr;
    if (!set) return;
    // The first entry with this id wins; without one the model keeps the texture it has.
    for (const TraderTextureData& data : set->TradersTextures)
        if (data.TraderId == id) return SetMainTexture(entityGo, data.TraderTexture);
}

int Helper::SetCatTexture(EntityGo& entityGo, int textureVariant) {
    const auto textures = Engine::Assets::LoadFolder<Engine::Texture>("Art/Cats");
    // A variant given by the caller must be below the number of loaded textures, or at() throws.
    // The result lets the caller ask for the same coat again.
    if (textureVariant < 0) textureVariant = RandomManager::Next(1, static_cast<int>(textures.size()));
    SetMainTexture(entityGo, textures.at(static_cast<size_t>(textureVariant)));
    return textureVariant;
}

}  // namespace Vantor::Cubora
