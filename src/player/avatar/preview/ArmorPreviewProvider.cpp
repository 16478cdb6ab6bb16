/*
 * Draws the player's figure into a picture through a camera and a stage of its own. The first Open
 * builds the stage and puts the saved skin on, later ones reuse both, and Close switches the stage
 * off but keeps it. Each Open, and each outside call of UpdateArmorObjects, brings the armour
 * parts in line with what the player wears at that moment. UpdateArmorObjects therefore needs an
 * earlier Open, which provides the figure and the player.
 */
#include "player/avatar/preview/ArmorPreviewProvider.h"
#include "engine/graphics/Camera.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/IArmor.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/SkinsManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ArmorPreviewProvider);

void ArmorPreviewProvider::Fields(Engine::FieldList& fields) {
    fields("stageTemplate", _stageTemplate)("picture", _picture);
    fields("boyModelTemplate", _boyModelTemplate)("girlModelTemplate", _girlModelTemplate);
}

void ArmorPreviewProvider::Open(IClientPlayerController& player) {
    // The model has to be loaded before the skin, which is put on it.
    if (!_stage) {
        LoadModel();
        ApplyCurrentSkin();
    }
    _stage->SetActive(true);
    // Kept as a plain pointer, so the player must live as long as UpdateArmorObjects may be
    // called.
    _player = &player;
    UpdateArmorObjects();
}

void ArmorPreviewProvider::Close() {
    if (_stage) _stage->SetActive(false);
}

void ArmorPreviewProvider::LoadModel() {
    constexpr float PixelsPerUnit = 1.5f;
    _stage = Engine::Instantiate(*_stageTemplate);
    _modelsContainer = _stage->GetTransform().Find("Models");
    // A picture of 200 by 300 gets a target of 300 by 450. The casts below drop fractions.
    const Engine::Vector2 size = _picture->GetRectTransform()->Size() * PixelsPerUnit;
    const auto target = Engine::Make<Engine::RenderTarget>(static_cast<int>(size.x), static_cast<int>(size.y));
    target->SetFilterMode(Engine::Texture::Filter::Bilinear);
    // The camera draws into the same target that the picture shows, so no frame has to be copied.
    _stage->GetComponentInChildren<Engine::Camera>()->SetTarget(target);
    _picture->SetTexture(target);

    const bool isBoy = IServiceLocator::Current().GameSettings()->Gender() != 0;
    _playerModel = Engine::Instantiate(isBoy ? _boyModelTemplate : _girlModelTemplate, _modelsContainer.Get());
    _playerModel->GetObject().SetActive(true);
}

void ArmorPreviewProvider::ApplyCurrentSkin() {
    const IServiceLocator& locator = IServiceLocator::Current();
    const IGameSettings& settings = *locator.GameSettings();
    const auto skin = locator.SkinsManager()->SkinOrDefault(settings.Gender(), settings.GetSavedSkinIdForCurGender());
    if (skin) _playerModel->Wear(*skin);
}

void ArmorPreviewProvider::UpdateArmorObjects() {
    const PlayerModelContainer& model = *_playerModel;
    const std::pair<ArmorType, Engine::Ref<Engine::Renderer>> parts[] = {
        {ArmorType::Boots, model.ArmorBoots},      {ArmorType::Leggings, model.ArmorPants},
        {ArmorType::Chestplate, model.ArmorChest}, {ArmorType::Helmet, model.ArmorHelmet},
        {ArmorType::Shield, model.ArmorShield},
    };
    const IArmor& armor = _player->Armor();
    // Parts that aren't worn are switched off too, since the figure is reused and may still show
    // an earlier piece.
    for (const auto& [type, part] : parts) {
        const bool isWorn = armor.GetArmorItemFromType(type) != nullptr;
        part->GetObject().SetActive(isWorn);
        part->SetEnabled(isWorn);
        const auto worn = isWorn ? _player->PlayerMob().PlayerGo()->GetArmorMaterial(type) : nullptr;
        // Without a material the part stays switched on and keeps the look it had.
        if (!worn) continue;
        const auto material = part->OwnMaterial();
        material->SetShader(worn->GetShader());
        material->TakeOver(*worn);
        // Set after TakeOver, so that white wins over whatever colour came with the worn material.
        material->SetColor(Engine::Color::White);
    }
    model.Hair->SetEnabled(!armor.Helmet());
}

}  // namespace Vantor::Cubora
