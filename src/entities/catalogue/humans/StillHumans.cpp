#include "entities/catalogue/humans/StillHumans.h"

#include "common/Vector3Extension.h"
#include "common/helpers/Helper.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "ui/UIElement.h"
#include "ui/UIManager.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

void StillHumanBase::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    Human::Init(chunk, entityData, loaded);
    CreatureActions::PlayIdle(*this);
}

bool StillHumanBase::ForceMoveTo(Vector3i& pos, bool) {
    pos = VoxelPosition();
    return true;
}

bool StillHumanBase::Serves(const IPlayerController& player) const {
    return !player.Deceased() && !player.PlayerMob().IsDead() &&
           SquareDistanceTo(player.TrPosition(), Position()) <= SquareDistanceForButtonAppearance;
}

void Shopkeeper::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    StillHuman::Init(chunk, entityData, loaded);
    if (View()) Helper::SetTraderTexture(*Container, EntityId::Butcher, true, *View());
}

UIElement Shopkeeper::GetUsableActionCore(Item*, IPlayerController& playerController) {
    return Serves(playerController) ? UIElement::ItemShopTitle : UIElement::None;
}

void Shopkeeper::DoUsableActionCore(Item*, IPlayerController& playerController) {
    if (!Serves(playerController)) return;
    const auto options = std::make_shared<ItemShopPanelOptions>();
    options->Player = Container->LocalPlayer();
    options->Items = Config;
    UIManager::Instance().Show(PanelType::ItemShopEggWarsPanel, options);
}

UIElement Distributor::GetUsableActionCore(Item*, IPlayerController& playerController) {
    return Serves(playerController) ? UIElement::UpgradeButton : UIElement::None;
}

void Distributor::DoUsableActionCore(Item*, IPlayerController& playerController) {
    if (!Serves(playerController)) return;
    const auto options = std::make_shared<UpgradeDistributorPanelOptions>();
    options->Player = Container->LocalPlayer();
    options->DistributorData = Config;
    UIManager::Instance().Show(PanelType::UpgradeDistributorPanel, options);
}

}  // namespace Vantor::Cubora
