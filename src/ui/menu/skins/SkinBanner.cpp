/*
 * Shows one skin as a toggle with a preview and a price, and reports it through SkinSelected when
 * it is chosen. It comes from a pool, so Init has to fill it after each taking, and OnPutToPool
 * strips it again.
 */
#include "ui/menu/skins/SkinBanner.h"

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "frame/services/IServiceLocator.h"
#include "player/avatar/SkinsManager.h"
#include "ui/menu/skins/SkinOwnership.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SkinBanner);

void SkinBanner::Fields(Engine::FieldList& fields) {
    fields("toggle", _toggle)("priceContainer", _priceContainer)("priceText", _priceText)("skinImage", _skinImage);
}

void SkinBanner::OnCreate() {
    if (!_toggle) return;
    _toggle->valueChanged.Add(this, [this](bool on) {
        // Switching off raises nothing, so a change within the group is reported once, by the
        // banner that is now on.
        if (on) SkinSelected.Raise(Skin());
    });
}

void SkinBanner::Init(const ShopSkin& shopSkin, bool selected) {
    _shopSkin = std::make_shared<ShopSkin>(shopSkin);
    _priceContainer->SetActive(!SkinOwnership::IsOwned(Skin()));
    _priceText->SetText(std::to_string(Skin().Price));
    // The index must be in the current table, or `at` throws.
    _skinImage->SetSprite(IServiceLocator::Current().SkinsManager()->CurSkinDatas().at(Skin().SkinIndex)->Preview());
    selected ? Select() : _toggle->SetOn(false);
}

void SkinBanner::Select() {
    // A toggle that is already on has no change to report, so the event is raised directly.
    _toggle->IsOn() ? SkinSelected.Raise(Skin()) : _toggle->SetOn(true);
}

void SkinBanner::AddToToggleGroup(Engine::ToggleGroup& toggleGroup) {
    _toggle->SetGroup(&toggleGroup);
}

void SkinBanner::OnGetFromPool() {
    GetObject().SetActive(true);
}

void SkinBanner::OnPutToPool() {
    if (_skinImage) _skinImage->SetSprite(nullptr);
    if (_toggle) {
        // Leaves the group before switching off, so that the group has no part in it.
        _toggle->SetGroup(nullptr);
        _toggle->SetOn(false);
    }
    GetObject().SetActive(false);
    if (const auto& container = IServiceLocator::Current().WorldObjects()->SkinBannersContainer)
        GetTransform().SetParent(&container->GetTransform(), false);
}

}  // namespace Vantor::Cubora
