/*
 * Draws a held crossbow from three renderers, the weapon and the two projectiles that can lie on
 * it, and drives its loading animation. SetRenderer remembers the id of the loaded projectile, and
 * EnableRenderer consults it again when the weapon is shown or hidden, so at most one projectile
 * is visible. Light, tint, queue and shaders go to hidden parts too, so a projectile that appears
 * later already matches.
 */
#include "player/avatar/hands/CrossbowController.h"

#include "items/Item.h"
#include "player/avatar/hands/HandMaterials.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CrossbowController);

void CrossbowController::Fields(Engine::FieldList& fields) {
    fields("Crossbow", _crossbow)("Arrow", _arrow)("Rocket", _rocket)("Animator", _animator);
}

// Turns on the projectile without asking whether the crossbow itself is shown, so for a hidden one
// EnableRenderer(false) has to come afterwards.
void CrossbowController::SetRenderer(const Item* projectileItem) {
    _itemId = projectileItem ? projectileItem->ItemId : ItemId::Void;
    _arrow->SetEnabled(_itemId == ItemId::Arrow);
    _rocket->SetEnabled(_itemId == ItemId::Rocket);
    if (_itemId == ItemId::Rocket) HandMaterials::ColourRocket(*_rocket, *projectileItem);
}

void CrossbowController::EnableRenderer(bool enabled) {
    _crossbow->SetEnabled(enabled);
    _arrow->SetEnabled(enabled && _itemId == ItemId::Arrow);
    _rocket->SetEnabled(enabled && _itemId == ItemId::Rocket);
}

void CrossbowController::SetCharge(bool charging, bool charged, float duration) {
    constexpr float ClipSeconds = 2, SnapSpeed = 10;
    // Loading in 1.25 s gives speed 2 / 1.25 = 1.6. Times under one second count as one, which
    // caps the loading speed at 2 and keeps a zero from dividing.
    _animator->SetSpeed(charging ? ClipSeconds / std::max(duration, 1.0f) : SnapSpeed);
    _animator->SetBool("Charged", charged);
    _animator->SetBool("Charging", charging);
}

void CrossbowController::SetRenderQueue(int value) {
    for (const auto& part : {_crossbow, _arrow, _rocket}) HandMaterials::SetQueue(*part, value);
}

void CrossbowController::UpdateSortingOrder() {
    // Copies the crossbow's order as it is now, so this must be called again after that order
    // changes.
    for (const auto& part : {_arrow, _rocket}) part->SetSortingOrder(_crossbow->SortingOrder());
}

void CrossbowController::SetLight(const ModelLight& light) {
    for (const auto& part : {_crossbow, _arrow, _rocket}) HandMaterials::Light(*part, light);
}

void CrossbowController::Tint(Engine::Color color) {
    for (const auto& part : {_crossbow, _arrow, _rocket}) HandMaterials::Tint(*part, color);
}

void CrossbowController::SetShader(const Engine::Ref<Engine::Shader>& mainShader,
                                   const Engine::Ref<Engine::Shader>& rocketShader) {
    for (const auto& part : {_crossbow, _arrow}) HandMaterials::Dress(*part, mainShader);
    HandMaterials::Dress(*_rocket, rocketShader);
}

}  // namespace Vantor::Cubora
