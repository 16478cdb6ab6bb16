/*
 * Draws the text of a sign in the world and dims it to the light of its cell. The object lives in
 * a pool: taking it out subscribes it to updates, Show places it, and putting it back ends the
 * updates and clears it.
 */
#include "tileentities/SignGO.h"

#include "common/Utils.h"
#include "engine/ui/Text.h"
#include "entities/views/CellLight.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Is.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SignGO);

void SignGO::Fields(Engine::FieldList& fields) {
    fields("text", _text)("color", _initialColor);
}

Engine::Text& SignGO::Text() const {
    return *_text;
}

void SignGO::OnGetFromPool() {
    GetObject().SetActive(true);
    if (auto events = IServiceLocator::Current().EngineEvents()) events->OnUpdate().Add(this, &SignGO::UpdateLight);
}

void SignGO::OnPutToPool() {
    // Otherwise the pooled object would go on measuring light at every update.
    DropSubscriptions();
    _text->SetText("");
    GetObject().SetActive(false);
}

void SignGO::Show(const std::string& text, Engine::Vector3 position, Direction face) {
    constexpr float BlocksPerUnit = 0.01f, DegreesPerSide = -90;
    _text->SetText(text);
    GetTransform().SetPosition(position);
    GetTransform().SetLocalRotation(Engine::Quat::Euler(0, DegreesPerSide * static_cast<float>(face), 0));
    GetTransform().SetLocalScale(Engine::Vector3::One * BlocksPerUnit);
    UpdateLight();
}

void SignGO::UpdateLight() {
    IServiceLocator& locator = IServiceLocator::Current();
    VoxelPtr cell(locator, Utils::ToV3i(GetTransform().Position()));
    // In a liquid, the light is taken from the cell above.
    if (Is::Liquid(cell.BlockData().ItemId())) cell.GoUp();
    if (!cell.HasValue()) return;
    const int light = VisualLightOf(cell, locator).Tint.r;
    // The colour is set only when the light has changed. The last value outlives a stay in the
    // pool, which leaves the colour alone too.
    if (std::exchange(_lastLight, light) == light) return;
    const float share = static_cast<float>(light) / LightController::MaxLightIntensity;
    _text->SetColor({_initialColor.r * share, _initialColor.g * share, _initialColor.b * share, _initialColor.a});
}

}  // namespace Vantor::Cubora
