/*
 * Keeps two figures, a boy and a girl, and shows at most one of them. Both are made hidden. A skin
 * handed to SetModelAppearance is held until the skins manager reports that it is initialized;
 * then the figure of the skin's gender is dressed, and CheckActiveModel picks by the gender in the
 * settings. A later change of that setting runs the same choice again.
 */
#include "player/avatar/preview/SkinModelSelector.h"
#include "engine/core/SceneObject.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/SkinsManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SkinModelSelector);

void SkinModelSelector::Fields(Engine::FieldList& fields) {
    fields("boy", _boy.Template)("girl", _girl.Template)("modelsContainer", _modelsContainer);
}

void SkinModelSelector::OnCreate() {
    for (Figure* figure : {&_boy, &_girl}) {
        figure->Model = Engine::Instantiate(figure->Template, &_modelsContainer->GetTransform());
        figure->Model->GetObject().SetActive(false);
    }
}

void SkinModelSelector::OnStart() {
    IServiceLocator& locator = IServiceLocator::Current();
    // With neither the menu nor the game injected, the figures don't follow the gender setting.
    if (!locator.MenuInjected() && !locator.GameInjected()) return;
    locator.GameSettings()->OnGenderChange.Add(this, &SkinModelSelector::CheckActiveModel);
    locator.EjectedMenu().Subscribe(this, &SkinModelSelector::DropSubscriptions);
}

void SkinModelSelector::CheckModelAppearance() {
    const IServiceLocator& locator = IServiceLocator::Current();
    IGameSettings& settings = *locator.GameSettings();
    const SkinsManager::Table& skins = locator.SkinsManager()->CurSkinDatas();
    if (skins.empty()) return;
    // A saved id that the table lacks is replaced by 0 in the settings as well, so the table must
    // hold a skin 0.
    if (!skins.contains(settings.GetSavedSkinIdForCurGender())) settings.SetSavedSkinId(settings.Gender(), 0);
    SetModelAppearance(skins.at(settings.GetSavedSkinIdForCurGender()));
}

void SkinModelSelector::SetModelAppearance(std::shared_ptr<SkinMapValue> skin) {
    // A second call before the skins are loaded replaces the first skin, so the last one is worn.
    _skin = std::move(skin);
    IServiceLocator::Current().SkinsManager()->Initialized().Subscribe(
        this, &SkinModelSelector::SetModelAppearanceAfterLoading);
}

void SkinModelSelector::SetModelAppearanceAfterLoading() {
    const IServiceLocator& locator = IServiceLocator::Current();
    locator.SkinsManager()->Initialized().Unsubscribe(this, &SkinModelSelector::SetModelAppearanceAfterLoading);
    const SkinMapValue& skin = Engine::Need(_skin.get());
    // The skin's own gender picks the figure, not the setting. A girl's skin set while a boy is
    // chosen dresses the hidden girl, who appears once the setting changes.
    Figure& figure = skin.Gender() != 0 ? _boy : _girl;
    figure.Model->Wear(skin);
    figure.IsDressed = true;
    CheckActiveModel(locator.GameSettings()->Gender());
}

void SkinModelSelector::CheckActiveModel(int gender) {
    // Gender 0 shows the girl, 1 the boy, and any other value neither.
    WomanModel().SetActive(gender == 0 && _girl.IsDressed);
    ManModel().SetActive(gender == 1 && _boy.IsDressed);
}

}  // namespace Vantor::Cubora
