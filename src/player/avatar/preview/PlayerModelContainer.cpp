/*
 * Dresses a preview figure in a skin. The body takes the skin's texture untinted, while the hair
 * takes its colour through a second colour property, with the main colour left white.
 */
#include "player/avatar/preview/PlayerModelContainer.h"

#include "frame/records/ShaderProperties.h"
#include "player/avatar/SkinMapValue.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PlayerModelContainer);

void PlayerModelContainer::Wear(const SkinMapValue& skin) {
    const auto body = Body->OwnMaterial(), hair = Hair->OwnMaterial();
    body->SetMainTexture(skin.Texture());
    body->SetColor(Engine::Color::White);
    hair->SetColor(Constants::Color2ColorPropId, skin.HairColor());
    hair->SetColor(Engine::Color::White);
    for (const auto& cloth : Clothes) cloth->SetEnabled(skin.Id() == 0);
}

}  // namespace Vantor::Cubora
