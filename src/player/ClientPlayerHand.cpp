// What the local player holds, and what the action button offers.
#include <utility>

#include "entities/IVehicle.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/CrossbowHelper.h"
#include "entities/movement/MovementController.h"
#include "environment/ISoundManager.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/ItemHelper.h"
#include "network/p2p/NetworkBehaviourProxy.h"
#include "player/ItemHandling.h"
#include "player/controllers/ClientPlayerParts.h"
#include "services/FirebaseAnalyticsController.h"
#include "ui/hud/ActionButtonPanelOptions.h"

namespace Vantor::Cubora {

// --- Holding

std::shared_ptr<Item> ClientPlayerController::ItemInHand() const {
    return PlayerMob().ItemInHand();
}

void ClientPlayerController::TakeItemInHand(std::shared_ptr<Item> item) {
    // Both are read before anything changes. The item of the body and the one in the shown hands
    // are set by separate calls and can differ, as when OnDeath empties the shown hands.
    const Stack shown = HandsController()->ItemInHand(), previous = ItemInHand();
    if (!_parts->Eating.IsEating(item.get())) _parts->Eating.StopEating();
    StopShooting();
    PlayerStats()->ChangeDamage(previous.get(), item.get());

    // The handler moves from the old item to the new one. Removing comes first, so that taking the
    // same item again leaves a single subscription.
    if (previous) previous->OnItemBroken.Remove(this, &ClientPlayerController::OnItemBroken);
    PlayerMob().SetItemInHand(item);
    if (item) {
        item->OnItemBroken.Add(this, &ClientPlayerController::OnItemBroken);
        // Animals look again whether it is their food.
        if (SpawnManagerBase* spawner = _container->SpawnManager())
            spawner->EntityPositionChanged(PlayerMob().VoxelPosition(), PlayerMob());
    }
    OnItemInHandChange.Raise(previous, item);
    if (Rules::IsShared(*_container->GameData()) && Peers()) Peers()->UpdateItemInHand(item.get());

    HandsController()->SetItem(item);
    if (item && ItemHelper::IsProjectile(item->ItemId)) SetEnableCrosshair(true);
    _parts->Fishing.TakeItemInHand(item.get(), shown.get());
    UpdateActionButton();
}

void ClientPlayerController::OnItemSelected(const Stack& item, int slot) {
    TakeItemInHand(item);
    // What flies into the empty hand leaves a dig going.
    const bool isOtherSlot = std::exchange(_slotInHand, slot) != slot;
    // With _slotInHand at 2, a new item in slot 2 gives false and the cursor is left alone;
    // choosing slot 5 gives true. The slot is stored either way.
    if (isOtherSlot && BuildManager()) BuildManager()->ProcessShowCursor(Engine::Vector3::Down.XY(), false);
}

void ClientPlayerController::OnHotbarItemRemoved(int slot) {
    if (slot == Hotbar().SelectedSlot && !Hotbar().GetSelected()) TakeItemInHand(nullptr);
}

void ClientPlayerController::OnItemRemoved(const Stack& item) {
    const Stack held = ItemInHand();
    // Kind and backpack id are compared, not the pointers, so a copy of the held stack counts as
    // that stack, while one of the same kind with another id does not.
    if (held && held->ItemId == item->ItemId && held->BackpackId == item->BackpackId) TakeItemInHand(nullptr);
}

// Puts a full stack of the item into the hotbar, unless its kind is there already and the selected
// slot is filled: then the stack that is there is handed to PutItem. Null clears the selected
// slot.
void ClientPlayerController::SelectItemInCreativeBackpack(const Item* item) {
    Cubora::Hotbar& hotbar = Hotbar();
    const Stack selected = hotbar.GetSelected();
    if (!item) return hotbar.RemoveItem(hotbar.GetSlot(selected.get()));

    const Stack sameKind = hotbar.ContainsItemId(*item);
    if (sameKind && selected) return hotbar.PutItem(*sameKind);

    const Stack full = item->Clone();
    full->SetStackCount(full->MaxStackCount);
    if (hotbar.SelectedSlot == Hotbar::NoSlot) hotbar.SelectItem(0);
    // One stack goes at most: past the return above, a stack of the same kind means that the
    // selected slot was empty. It goes before the test for a free id, since its own id may be the
    // one that becomes free.
    if (const Stack replaced = sameKind ? sameKind : selected) Backpack().RemoveItem(*replaced, replaced->StackCount());
    if (Backpack().GetFreeId() < 0) return;
    // Neither merged nor sent to the hotbar by the backpack: full must stay a stack of its own, as
    // SetItem puts this very one in the slot.
    Backpack().AddItem(full, {.addToHotbar = false, .merge = false});
    hotbar.SetItem(*full);
}

// --- Using and wearing out

bool ClientPlayerController::SpendResources() const {
    return _canSpendResources || _container->GameData()->WorldData.GameType == GameType::Survival;
}

void ClientPlayerController::UseItemInHand(bool build, ItemAction itemAction, const BlockData& onWhichUsed) {
    const Stack held = ItemInHand();
    if (!held) return;
    const GameType gameType = _container->GameData()->WorldData.GameType;
    if (!build) {
        if (!PlayerMob().IsBoatDriving()) held->Use(itemAction, onWhichUsed, gameType);
        return;
    }

    const bool isFullBucket = held->ItemId == ItemId::Water_Bucket || held->ItemId == ItemId::Lava_Bucket;
    if (!isFullBucket || gameType == GameType::Creative) return;
    // The full bucket goes first, so that the place it leaves can take the empty one.
    Backpack().RemoveItem(*held, 1);
    Helper::TakeItemToBackpack(*this, ItemSet::GetItemClone(ItemId::Bucket, 0, 1), *_container);
}

void ClientPlayerController::OnItemBroken(Item& item) {
    // An item that isn't in the backpack is left alone, and so is a trident. The shared pointer
    // keeps the stack readable after its removal below.
    const Stack broken = Backpack().ContainsItem(&item);
    if (!broken || broken->ItemId == ItemId::Trident) return;
    _container->SoundsManager()->PlayItemBroken(TrPosition());
    Backpack().RemoveItem(*broken, 1);
    if (broken->ItemId != ItemId::Carrot_On_A_Stick) return TakeItemInHand(nullptr);

    const Stack rod = ItemSet::GetItemClone(ItemId::Fishing_Rod, 0, 1);
    // The bare rod gets the backpack id of the broken one and so takes its place; the hand isn't
    // emptied as for other items.
    Backpack().AddItem(rod, {.backpackId = broken->BackpackId, .addToHotbar = false});
    Hotbar().SetItem(*rod);
}

void ClientPlayerController::OnShieldBroken(ShieldType type, Stack item) {
    if (type == ShieldType::ShieldRight) return OnItemBroken(*item);
    if (type == ShieldType::ShieldLeft) return Armor().Disarm(item.get(), {.send = true});
    DebugVantor::LogError("ShieldType " + std::to_string(static_cast<int>(type)) + " is not handled!");
}

// --- Shooting and fishing

void ClientPlayerController::SetEnableCrosshair(bool value) {
    if (std::exchange(_enableCrosshair, value) != value) CrosshairEnabled.Raise(value);
}

void ClientPlayerController::StopShooting() {
    const Stack held = ItemInHand();
    // A crossbow counts as loaded while DecorId is not 0. It then keeps its crosshair and
    // projectile when shooting stops; the other cases get neither. held may be null, so
    // GetProjectile is asked only when loaded.
    const bool isLoaded = held && held->ItemId == ItemId::Crossbow && held->DecorId != 0;
    PlayerMob().MovementController().EnableShoot(false);
    Camera()->OnBow(false, 1);
    SetEnableCrosshair(isLoaded);
    Animator().PlayBowAnimation(false, 0);
    Animator().PlayTridentAnimation(false);
    Animator().PlayCrossbowAnimation(
        {.duration = isLoaded ? 0.0f : 1.0f, .projectile = isLoaded ? CrossbowHelper::GetProjectile(*held) : nullptr});
}

// Finds what to shoot without taking it away: the trident itself, or a copy, counting one, of the
// first matching stack. The hotbar is searched before the backpack, and place beats kind:
// projectileId2 in slot 0 wins over projectileId1 in slot 3. With no match, a creative player
// still gets projectileId1 and others get null.
std::shared_ptr<Item> ClientPlayerController::GetShootingItem(ItemId projectileId1, ItemId projectileId2) const {
    if (projectileId1 == ItemId::Trident) return ItemInHand();
    std::vector<Stack> stacks;
    for (int slot = 0; slot < Hotbar().SlotsCount(); slot++) stacks.push_back(Hotbar().GetItemInSlot(slot));
    stacks.insert(stacks.end(), Backpack().GetItems().begin(), Backpack().GetItems().end());
    for (const Stack& stack : stacks) {
        if (!stack || (stack->ItemId != projectileId1 && stack->ItemId != projectileId2)) continue;
        const Stack piece = stack->Clone();
        piece->SetStackCount(1);
        return piece;
    }
    const bool isCreative = _container->GameData()->WorldData.GameType == GameType::Creative;
    return isCreative ? ItemSet::GetItemClone(projectileId1, 0, 1) : nullptr;
}

void ClientPlayerController::UseFishingRod() {
    _parts->Fishing.UseFishingRod();
}
void ClientPlayerController::DrawFishingLine() {
    _parts->Fishing.DrawFishingLine();
}
Bobber* ClientPlayerController::Bobber() const {
    return _parts->Fishing.Bobber();
}

// --- The action button

Entity* ClientPlayerController::EntitySelected() const {
    Entity* entity = _parts->EntitySelected.Get();
    // A disposed entity reads as none, so callers test for null and nothing more.
    return entity && !entity->IsDisposed() ? entity : nullptr;
}

void ClientPlayerController::SetEntitySelected(Entity* entity) {
    _parts->EntitySelected = entity;
}

Entity* ClientPlayerController::CheckHitTarget(Engine::Vector3 screenPos, float& distance, HitQuery query) const {
    return _parts->Touch.CheckHitTarget(screenPos, distance, query);
}

void ClientPlayerController::SetActionButtonPanelOptions(std::shared_ptr<Cubora::ActionButtonPanelOptions> options) {
    if (_actionButtonPanelOptions && _actionButtonPanelOptions->UIElement == options->UIElement) return;
    _actionButtonPanelOptions = options;
    ActionButtonStateChanged.Raise(options);
}

void ClientPlayerController::UpdateActionButton() {
    const bool isHidden = !Rules::HasActionButton(*_container->GameData()) || PlayerMob().IsDead() || _deceased;
    const UIElement label = isHidden ? UIElement::None : ChooseAction();
    // The actions hold no entity, so the old options stay right when the selection moves between
    // entities with the same label: UseEntity asks for the selection when pressed.
    if (_actionButtonPanelOptions && _actionButtonPanelOptions->UIElement == label) return;

    const Engine::Ref<ClientPlayerController> self(this);
    auto options = std::make_shared<Cubora::ActionButtonPanelOptions>();
    options->UIElement = label;
    if (label == UIElement::FishButton) {
        options->Action = [self] { self->UseFishingRod(); };
    } else if (label != UIElement::None) {
        options->Action = [self] { self->UseEntity(); };
    }
    SetActionButtonPanelOptions(std::move(options));
}

UIElement ClientPlayerController::ChooseAction() {
    // Asking for the label can change the selection: with nothing selected, the vehicle the player
    // sits in becomes the selected entity.
    if (IVehicle* vehicle = PlayerMob().Vehicle(); vehicle && !EntitySelected()) SetEntitySelected(&vehicle->Entity());
    const Stack held = ItemInHand();
    if (held && held->ItemId == ItemId::Fishing_Rod) return UIElement::FishButton;
    if (Entity* entity = EntitySelected()) return entity->GetUsableAction(held.get(), *this);
    FirebaseAnalyticsController::Instance().ResetMobTameCounter();
    return UIElement::None;
}

void ClientPlayerController::UseEntity() {
    if (!EntitySelected()) return;
    EntitySelected()->DoUsableAction(ItemInHand().get(), *this);
    // Asked anew, as the action may have disposed the entity or changed the selection or the item
    // in hand.
    Entity* still = EntitySelected();
    // An entity with nothing more to offer is let go before the button is worked out; in a
    // vehicle, ChooseAction then selects the vehicle again.
    if (still && still->GetUsableAction(ItemInHand().get(), *this) == UIElement::None) SetEntitySelected(nullptr);
    UpdateActionButton();
    Animator().PlayPutAnimation();
}

}  // namespace Vantor::Cubora
