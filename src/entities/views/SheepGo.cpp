/*
 * Gives the wool a material apart from the body's, so it can be tinted, lit and hidden by itself.
 * WoolMaterial() makes that copy on first use, and the other methods reach it through there.
 * _woolColor keeps the lasting colour, to which the wool returns after a blink.
 */
#include "entities/views/SheepGo.h"

#include "engine/core/SceneObject.h"
#include "entities/Entity.h"
#include "entities/views/ColorExtra.h"
#include "frame/records/ShaderProperties.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SheepGo);

Engine::Material* SheepGo::WoolMaterial() {
    // Without a main material nothing is stored, so a later call tries again once the model
    // exists.
    if (_woolMaterial || !MainMaterial()) return _woolMaterial.Get();
    _woolMaterial = MainMaterial()->Copy();
    _woolMaterial->name = "Sheep Personal (Clone)";
    for (const auto& renderer : EntityRenderers) {
        if (renderer->GetObject().Name().find("Wool") == std::string::npos) continue;
        renderer->SetMaterial(_woolMaterial);
        _woolMeshRenderers.push_back(renderer);
    }
    return _woolMaterial.Get();
}

void SheepGo::SetWool(bool value) {
    _wool = value;
    if (!WoolMaterial()) return;
    for (const auto& renderer : _woolMeshRenderers) renderer->GetObject().SetActive(value);
}

void SheepGo::SetWoolColor(Engine::Color color) {
    _woolColor = color;
    TintWool(color);
}

void SheepGo::TintWool(Engine::Color color) {
    if (WoolMaterial()) _woolMaterial->SetColor(Constants::Color2ColorPropId, color);
}

void SheepGo::SetEntity(Cubora::Entity* entity) {
    constexpr size_t ColorEntry = 1;
    EntityGo::SetEntity(entity);
    if (!entity || entity->AdditionalData.size() <= ColorEntry) return;
    const auto color = ColorExtra::ColorMap().find(ColorId(entity->AdditionalData[ColorEntry]));
    if (color != ColorExtra::ColorMap().end()) SetWoolColor(color->second);
}

void SheepGo::SetLight(const ModelLight& light) {
    EntityGo::SetLight(light);
    // The wool no longer shares the main material, so the light has to be set on its copy as well.
    if (WoolMaterial()) _woolMaterial->SetColor(LightColor());
}

Engine::Routine SheepGo::BlinkOnHitRoutine() {
    return BlinkWool(this, EntityGo::BlinkOnHitRoutine());
}

// Static with a Ref, since the view may be gone when the routine resumes. It restores _woolColor,
// so a colour set during the blink wins.
Engine::Routine SheepGo::BlinkWool(Engine::Ref<SheepGo> self, Engine::Routine body) {
    if (self) self->TintWool(self->GetBlinkColor());
    co_yield body;
    if (self) self->TintWool(self->_woolColor);
}

}  // namespace Vantor::Cubora
