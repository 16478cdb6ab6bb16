/*
 * Shows the worlds found on the local network as clickable banners. Opening the panel subscribes
 * to updates and starts listening; every update rebuilds all banners from the controller's current
 * list, and closing stops the listening. A banner keeps just the keys of its world and looks the
 * world up again when clicked.
 */
#include "ui/menu/worlds/NearbyWorldsPanel.h"

#include "common/PathHelper.h"
#include "common/Utils.h"
#include "frame/texts/Localized.h"
#include "network/chat/ForeignText.h"
#include "network/p2p/OpenWorlds.h"
#include "network/p2p/lan/LanWorldsController.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NearbyWorldBanner);
REGISTER_COMPONENT(NearbyWorldsPanel);

constexpr size_t LongestName = 60;  // characters; the label cuts off what has no room

static UIElement KindOf(const LanWorldData& world) {
    // Survival is tested first, so a survival world on flat ground is labelled as survival, and
    // the flat label is left to the other game types.
    if (world.GameType == GameType::Survival) return UIElement::SurviveButton;
    return world.WorldType == WorldType::Flat ? UIElement::FlatWorld : UIElement::CreativeButton;
}

void NearbyWorldBanner::Fields(Engine::FieldList& fields) {
    fields("button", _button)("name", _name)("owner", _owner)("kind", _kind);
}

void NearbyWorldBanner::OnCreate() {
    _button->clicked.Add(this, [this] { Enter(); });
}

void NearbyWorldBanner::Show(const LanWorldData& world) {
    _worldId = world.WorldId;
    _ownerKey = world.Owner.PublicKey;
    _name->SetText(ForeignText(PathHelper::GetPureName(world.WorldName), LongestName));
    _owner->SetText(ForeignText(world.Owner.Name, LongestName));
    _kind->SetText(Localized(KindOf(world)));
}

void NearbyWorldBanner::Enter() const {
    // The world may have closed since the banner was drawn, so it is sought in the current list.
    // Both keys must match, because a copy of a world in a friend's hands has the same WorldId.
    for (const LanWorldData& world : LanWorldsController::Instance().GetAllWorlds())
        if (world.WorldId == _worldId && world.Owner.PublicKey == _ownerKey) return OpenWorlds::Enter(world);
    Menus::ShowPopUp(UIElement::WorldNotThere);
}

void NearbyWorldsPanel::Fields(Engine::FieldList& fields) {
    fields("banner", _banners.Template)("grid", _banners.Parent)("searching", _searching)("spinner", _spinner);
}

void NearbyWorldsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    LanWorldsController& neighbours = LanWorldsController::Instance();
    // Subscribed before listening starts, so that no early update is missed.
    neighbours.LanWorldsUpdated.Add(WhileOpen(), [this](const std::string&, auto) { ShowWorlds(); });
    neighbours.StartListening();
    _spinner->Rotate();
    // Worlds that are already known appear at once, without waiting for an update.
    ShowWorlds();
}

void NearbyWorldsPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    LanWorldsController::Instance().StopListening();
}

void NearbyWorldsPanel::ShowWorlds() {
    _banners.Clear();
    for (const LanWorldData& world : LanWorldsController::Instance().GetAllWorlds()) _banners.Add().Show(world);
    _searching->SetActive(_banners.Empty());
}

}  // namespace Vantor::Cubora
