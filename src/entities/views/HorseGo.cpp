/*
 * Puts a coat texture on an animal's view, chosen by the entity's additional data once the base
 * class has taken the entity. Variants reuse the same path by overriding the name of the body and
 * the choice of texture.
 */
#include "entities/views/HorseGo.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/resources/Assets.h"
#include "entities/Entity.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(HorseGo);
REGISTER_COMPONENT(ElephantGo);

void HorseGo::Fields(Engine::FieldList& fields) {
    EntityGo::Fields(fields);
    fields("saddleOffset", _saddleOffset)("offsetEnabled", _offsetEnabled);
}

void HorseGo::SetEntity(Cubora::Entity* entity) {
    constexpr size_t MarkEntry = 3;
    EntityGo::SetEntity(entity);
    if (!entity || entity->AdditionalData.size() <= MarkEntry) return;
    // Only the low two bits count: 6 gives 2, the third coat, while 7 gives 3, which has none and
    // leaves the texture alone.
    const char* name = GetTextureName(entity->AdditionalData[MarkEntry] & 3);
    const auto coat = name ? Engine::Assets::Load<Engine::Texture>(std::string("Art/Coats/") + name) : nullptr;
    const auto body = std::ranges::find_if(
        EntityRenderers, [&](const auto& renderer) { return renderer->GetObject().Name().ends_with(ModelName()); });
    if (coat && body != EntityRenderers.end()) (*body)->OwnMaterial()->SetMainTexture(coat);
}

const char* HorseGo::GetTextureName(int mark) const {
    constexpr const char* Coats[] = {"Horse_texure001", "Horse_texure002", "Horse_texure003"};
    return size_t(mark) < std::size(Coats) ? Coats[mark] : nullptr;
}

}  // namespace Vantor::Cubora
