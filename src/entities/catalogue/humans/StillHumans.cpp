/*
 * Keeps minigame staff on their spot and opens their panels. Init leaves a figure idle and without
 * a configuration, so it offers no button until the minigame has set one. Both the button and the
 * press then ask Serves, which wants a configuration and a living player close by. The panels are
 * filled from that configuration, while a distributor's look comes from the world's records.
 */
#include "entities/catalogue/humans/StillHumans.h"

#include "common/Vector3Extension.h"
#include "engine/graphics/Renderer.h"
#include "engine/resources/Assets.h"
#include "entities/views/Coats.h"
#include "entities/views/EntityGo.h"
#include "frame/panels/IPanels.h"
#include "frame/panels/ShopPanelOptions.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// Idling has to be started here, because OnTick and PlanAction are empty and won't choose an
// action later.
void StillHumanBase::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    Human::Init(chunk, entityData, loaded);
    CreatureActions::PlayIdle(*this);
}

// Puts its own cell in place of the wanted one and reports success, so the caller goes on with the
// place where it already stands.
bool StillHumanBase::ForceMoveTo(Vector3i& pos, bool) {
    pos = VoxelPosition();
    return true;
}

// The limit is a squared distance: 9 means three cells, and a player exactly that far away still
// counts.
bool StillHumanBase::IsInReach(const IPlayerController& player) const {
    return !player.Deceased() && !player.PlayerMob().IsDead() &&
           SquareDistanceTo(player.TrPosition(), Position()) <= SquareDistanceForButtonAppearance;
}

void Shopkeeper::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    StillHuman::Init(chunk, entityData, loaded);
    // The coat needs a view, so it is skipped without one.
    if (View()) Helper::SetTraderTexture(*Container, EntityId::Butcher, true, *View());
}

UIElement Shopkeeper::GetUsableActionCore(Item*, IPlayerController& playerController) {
    return Serves(playerController) ? UIElement::ItemShopTitle : UIElement::None;
}

void Shopkeeper::DoUsableActionCore(Item*, IPlayerController& playerController) {
    // Asked again, as the player may have died or walked off since the button appeared.
    if (!Serves(playerController)) return;
    const auto options = std::make_shared<ItemShopPanelOptions>();
    // The panel is made for the local player, not for the one passed in.
    options->Player = Container->LocalPlayer();
    options->Items = Config;
    IPanels::Current().Show(PanelType::ItemShopEggWarsPanel, options);
}

void Distributor::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    StillHuman::Init(chunk, entityData, loaded);
    const auto& known = Container->GameData()->WorldData.Distributors;
    // The record is found by the exact position in the entity's data. Config can't serve here,
    // since the base Init has just emptied it.
    const auto record = std::ranges::find(known, entityData.Pos, &DistributorData::Position);
    if (!View() || record == known.end()) return;
    const auto isCrystal = [](const auto& renderer) { return renderer->GetObject().Name() == "Lights"; };
    const auto crystal = std::ranges::find_if(View()->EntityRenderers, isCrystal);
    const auto look = Engine::Assets::Load<Engine::Texture>("Art/Distributors/" + ToString(record->Id));
    // Without a matching renderer or texture the crystal keeps the look it had.
    if (crystal != View()->EntityRenderers.end() && look) (*crystal)->OwnMaterial()->SetMainTexture(look);
}

UIElement Distributor::GetUsableActionCore(Item*, IPlayerController& playerController) {
    return Serves(playerController) ? UIElement::UpgradeButton : UIElement::None;
}

void Distributor::DoUsableActionCore(Item*, IPlayerController& playerController) {
    if (!Serves(playerController)) return;
    const auto options = std::make_shared<UpgradeDistributorPanelOptions>();
    options->Player = Container->LocalPlayer();
    options->DistributorData = Config;
    IPanels::Current().Show(PanelType::UpgradeDistributorPanel, options);
}

}  // namespace Vantor::Cubora
