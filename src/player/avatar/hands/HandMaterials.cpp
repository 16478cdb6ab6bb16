/*
 * Sets shader, queue, light, tint and rocket colour on the materials of things in hands. Light
 * goes to the main colour and tint to a property of its own, so that one can change without
 * undoing the other. Shaders are fetched from the world objects at each call, so that service must
 * be there before anything is dressed.
 */
#include "player/avatar/hands/HandMaterials.h"

#include "entities/catalogue/Rocket.h"
#include "entities/views/CellLight.h"
#include "entities/views/ColorExtra.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

const ShaderBox& HandMaterials::Shaders() {
    return IServiceLocator::Current().WorldObjects()->Shaders;
}

bool HandMaterials::IsEnchanted(const Item* item) {
    // Null, an empty hand, counts as not enchanted.
    return item && !item->ItemProperties.Enchantment.Enchantments.empty();
}

bool HandMaterials::HasPotion(const Item* item) {
    return item && item->ItemProperties.Potion.PotionType != PotionType::None;
}

Engine::Ref<Engine::Shader> HandMaterials::Opaque(bool glints) {
    return glints ? Shaders().HandItemOpaqueEnchanted : Shaders().HandItemOpaque;
}

void HandMaterials::Dress(Engine::Renderer& renderer, const Engine::Ref<Engine::Shader>& shader) {
    for (const auto& material : renderer.OwnMaterials()) {
        material->SetShader(shader);
        // Set for plain shaders too, so callers needn't tell them from glinting ones.
        material->SetTexture(Constants::EnchantTexPropId, Shaders().EnchantTex);
    }
}

void HandMaterials::SetQueue(Engine::Renderer& renderer, int queue) {
    for (const auto& material : renderer.OwnMaterials()) material->SetRenderQueue(queue);
}

void HandMaterials::Light(Engine::Renderer& renderer, const ModelLight& light) {
    for (const auto& material : renderer.OwnMaterials()) material->SetColor(light.Tint);
}

void HandMaterials::Tint(Engine::Renderer& renderer, Engine::Color color) {
    for (const auto& material : renderer.OwnMaterials()) material->SetColor(Constants::Color2ColorPropId, color);
}

void HandMaterials::ColourRocket(Engine::Renderer& renderer, const Item& rocket) {
    ColorId dye;
    // The dye has no value until the lookup succeeds, so it is read only then. Otherwise white is
    // written, which also wipes the colour of a rocket shown before.
    const bool dyed = Rocket::RocketDecorToColorId(rocket.DecorId, dye);
    renderer.OwnMaterial()->SetColor(Constants::ColorizerColorPropId,
                                     dyed ? ColorExtra::ColorMap().at(dye) : Engine::Color::White);
}

}  // namespace Vantor::Cubora
