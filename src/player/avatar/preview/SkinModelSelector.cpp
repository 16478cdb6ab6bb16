#include "player/avatar/preview/SkinModelSelector.h"
#include "engine/text/LowerCase.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/SkinsManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SkinModelSelector);

void SkinModelSelector::Fields(Engine::FieldList& fields) {
    fields("boy", _boy)("girl", _girl)("modelsContainer", _modelsContainer);
}

void SkinModelSelector::OnCreate() {
    for (Figure* figure : {&_boy, &_girl}) {
        figure->Model = Engine::Instantiate(*figure->Template, &_modelsContainer->GetTransform());
        for (const auto& part : figure->Model->GetComponentsInChildren<Engine::Transform>())
            if (Engine::LowerCase(part->GetObject().Name()).starts_with("armor")) part->GetObject().SetActive(false);
        figure->Model->SetActive(false);
    }
}

void SkinModelSelector::OnStart() {
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.MenuInjected() && !locator.GameInjected()) return;
    locator.GameSettings()->OnGenderChange.Add(this, &SkinModelSelector::CheckActiveModel);
    locator.EjectedMenu().Subscribe(this, &SkinModelSelector::DropSubscriptions);
}

void SkinModelSelector::CheckModelAppearance() {
    const IServiceLocator& locator = IServiceLocator::Current();
    IGameSettings& settings = *locator.GameSettings();
    const SkinsManager::Table& skins = locator.SkinsManager()->CurSkinDatas();
    if (skins.empty()) return;
    if (!skins.contains(settings.GetSavedSkinIdForCurGender())) settings.SetSavedSkinId(settings.Gender(), 0);
    SetModelAppearance(skins.at(settings.GetSavedSkinIdForCurGender()));
}

void SkinModelSelector::SetModelAppearance(std::shared_ptr<SkinMapValue> skin) {
    _skin = std::move(skin);
    IServiceLocator::Current().SkinsManager()->Initialized().Subscribe(
        this, &SkinModelSelector::SetModelAppearanceAfterLoading);
}

void SkinModelSelector::SetModelAppearanceAfterLoading() {
    const IServiceLocator& locator = IServiceLocator::Current();
    locator.SkinsManager()->Initialized().Unsubscribe(this, &SkinModelSelector::SetModelAppearanceAfterLoading);
    const SkinMapValue& skin = Engine::Need(_skin.get());
    const Figure& figure = skin.Gender() != 0 ? _boy : _girl;
    figure.HairMaterial->SetColor("_Color2", skin.HairColor());
    figure.MainMaterial->SetMainTexture(skin.Texture());
    CheckActiveModel(locator.GameSettings()->Gender());
}

void SkinModelSelector::CheckActiveModel(int gender) {
    _girl.Model->SetActive(gender == 0 && _girl.MainMaterial->MainTexture());
    _boy.Model->SetActive(gender == 1 && _boy.MainMaterial->MainTexture());
}

}  // namespace Vantor::Cubora
