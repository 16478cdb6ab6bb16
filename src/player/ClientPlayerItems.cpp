// How things come to the local player and leave it.
#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "entities/effects/IEffectManager.h"
#include "environment/ISoundManager.h"
#include "frame/panels/IPanels.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "items/DropableItem.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/NetworkBehaviourProxy.h"
#include "player/EarnCoins.h"
#include "player/ItemHandling.h"
#include "player/avatar/PlayerGo.h"
#include "player/controllers/ClientPlayerParts.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/GameServices.h"
#include "shared/util/EnumNames.h"
#include "ui/UIManager.h"
#include "ui/quests/QuestCompletedPanel.h"
#include "world/blocks/BlockMeaning.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
constexpr int ScatterSide = 5;  // of the square around the player
}

// --- Picking up

void ClientPlayerController::PickUp(DropableItem& item, const std::string& playerId) {
    // What flies here while the world is left stays there: the player's last record is written.
    if (_gameToEnd || PlayerStats()->Health() <= 0) return;
    // The lock is held from the test of IsInPlay to the Pickup calls below, so another taker that
    // uses it can't come between them and get the same item twice.
    std::lock_guard lock(DropableItem::Passing);
    if (!item.IsInPlay()) return;
    if (!item.CanBeAddedToInventory() || item.ItemProperties.Durability() <= 0) return item.Dispose();
    FirebaseAnalyticsController::Instance().UpdatePickItemCounter(&item);

    // Taken before Pickup, since the count, the experience and the kind are still read from it
    // afterwards.
    const Stack copy = item.Clone();
    if (item.ItemId == ItemId::XpOrb) {
        // When ApplyMending returns true the orb is used up: it leaves the world either way, but
        // then gives neither experience nor sound.
        const bool isSpent = PlayerMob().Effects()->ApplyMending(copy->ExperienceCount);
        item.Pickup(1, playerId);
        if (isSpent) return;
        PlayerStats()->ChangeExperience(copy->ExperienceCount);
        return _container->SoundsManager()->PlayExperienceOrb(TrPosition());
    }
    if (item.ItemId == ItemId::Coin) {
        // In games on a server that pays them itself.
        if (_container->GameData()->WorldData.MultiplayerType == MultiplayerType::None) EarnCoins(item.StackCount());
        return item.Pickup(item.StackCount(), playerId);
    }
    // A creative player's trident never left the backpack.
    const WorldData& world = _container->GameData()->WorldData;
    if (item.ItemId == ItemId::Trident && world.GameType == GameType::Creative &&
        std::ranges::any_of(Backpack().GetItems(), [&](const Stack& stack) { return stack->IsSameItem(item); }))
        return item.Pickup(item.StackCount(), playerId);

    // Only what fits is taken: of 10 with room for 4, the copy is set to 4 and Pickup is told 4.
    const int count = Helper::CanSwapCount(item, Backpack());
    if (count < 1) return item.OnItemMovemenFinished();  // it set out when there was room
    copy->SetStackCount(count);
    Backpack().AddItem(copy);
    item.Pickup(count, playerId);
    if (copy->ItemId == ItemId::Wood)
        GameServices::Instance().AchievementsController().UnlockAchievement(AchievementName::CollectWood,
                                                                            world.WasCreative, 0);
    QuestsJournal().ProcessCollect(*copy, count);
    _container->SoundsManager()->PlayPickUp(TrPosition());
}

void ClientPlayerController::RaisePickUp(const DropableItem& item, const std::string&) {
    PickedUp.Raise(item);
}

void ClientPlayerController::OnItemToHotbarAdded(const Stack& item) {
    Hotbar().AddItem(*item);
}

void ClientPlayerController::OnQuestCompleted(const std::shared_ptr<Quest>& quest) {
    for (const QuestReward& reward : quest->QuestRewards) {
        if (reward.RewardType == RewardType::Experience) PlayerStats()->ChangeExperience(reward.Count);
        if (reward.RewardType == RewardType::Item)
            Helper::TakeItemToBackpack(*this, reward.RewardItem->Clone(), *_container);
        FirebaseAnalyticsController::Instance().SendRewardCollect(ToString(reward.RewardType), RewardSource::Quest,
                                                                  reward.Count);
        GameAnalyticsController::Instance().SendCoinsCollect("Quest", reward.Count);
    }
    _container->SoundsManager()->PlayQuestCompleted();
    QuestCompletedPanel::Present(QuestsJournal(), quest);
}

// --- Dropping

void ClientPlayerController::RequestDropOnHotbarViewerHold(const Stack& item, float holdTime) {
    if (item->StackCount() == 1 && holdTime < Constants::HOLD_TIME_HOTBAR) return;
    // Land that isn't there yet would save nothing of what falls into it.
    if (!_container->World()->GetBlockDataPosition(CurrentPosWorld(), false).Chunk) return;
    // The hold time is the share that falls: a stack of 64 drops 32 at 0.5, one at 0.01 (0.64
    // raised to 1) and the whole 64 at 2, as the product is kept between 1 and the count.
    const auto all = static_cast<float>(item->StackCount());
    Hotbar().DropItem(item, static_cast<int>(Engine::Clamp(all * holdTime, 1.0f, all)));
}

void ClientPlayerController::OnItemDroped(const Stack& item, int count) {
    if (count <= 0 || !Backpack().ContainsItem(item.get())) return;
    Helper::ThrowItem(*this, *item, *_container, count, true);
    _container->SoundsManager()->PlayDrop(TrPosition());
    Backpack().RemoveItem(*item, count);
    const bool hasFriendsHere =
        Rules::IsShared(*_container->GameData()) && _container->Network()->PlayerManager()->Count() > 1;
    // The exchange runs only with friends here, so the hint isn't used up while the player is
    // alone; after it has shown once, the flag keeps it back.
    if (hasFriendsHere && !std::exchange(_parts->KnowsWhoSeesThrown, true))
        IPanels::Current().ShowPopUp(UIElement::ThrownUnseen);
}

// Picks the cell where a scattered item falls, or nothing when the item is to vanish: its first
// enchantment is VanishingCurse, no place was found, lava is there, or the effects forbid it. The
// callers drop nothing then, and the item is gone.
std::optional<Vector3i> ClientPlayerController::ScatterCell(const Item& item, int index) const {
    const auto& enchantments = item.ItemProperties.Enchantment.Enchantments;
    if (!enchantments.empty() && enchantments.front().EnchantmentType == EnchantmentType::VanishingCurse) return {};
    // The index walks a square of 5 by 5 with the player in the middle: 0 gives (-2, -2), 7 gives
    // (0, -1), 12 the player's own cell, 24 gives (2, 2), and 25 starts again at the first.
    const Vector3i step(index % ScatterSide - ScatterSide / 2, 0, index / ScatterSide % ScatterSide - ScatterSide / 2);
    const Vector3i cell = Helper::GetDropPosition(CurrentPosWorld() + step, *_container);
    // Down stands for no place found, and is tested first so that no block is looked up there.
    const bool isLost = cell == Vector3i::Down || Helper::IsLavaId(_container->World()->GetBlockData(cell).ItemId());
    if (isLost || !PlayerMob().Effects()->CanDrop(item)) return {};
    return cell;
}

// The list is taken by value, since the backpack changes during the loop. A caller may thus pass
// the backpack's own items.
void ClientPlayerController::ThrowItems(std::vector<Stack> items) {
    constexpr bool FromBackpack = true;
    int index = 0;
    for (const Stack& item : items) {
        // Cloned before the removal, which may lower the count of the stack itself.
        const Stack copy = item->Clone();
        Backpack().RemoveItem(*item, item->StackCount());
        if (const auto cell = ScatterCell(*copy, index++))
            _container->DropManager()->Drop(Utils::ToV3(*cell), copy, DropType::InstantPlace, Guid::Empty,
                                            FromBackpack);
    }
}

void ClientPlayerController::ClearInventory() {
    // Armour first: a piece that comes off can land in the backpack through
    // UpdateBackpackOnEquipArmor, and is then cleared with the rest.
    for (const Stack& piece : IArmor::Slots(Armor().ArmorItems())) Armor().Disarm(piece.get());
    Backpack().ClearInventory();
}

bool ClientPlayerController::HasDeadItems() const {
    // The armour list can hold a null for an empty slot, so its pieces are looked at, not its
    // size.
    return !_parts->DeadBackpack.empty() ||
           std::ranges::any_of(_parts->DeadArmor, [](const Stack& piece) { return piece != nullptr; });
}

void ClientPlayerController::KeepItems(bool keep) {
    // Both lists are emptied as they are read, so a second call finds nothing to give or drop
    // twice.
    std::vector<Stack> items = std::exchange(_parts->DeadBackpack, {});
    for (const Stack& piece : std::exchange(_parts->DeadArmor, {})) {
        if (!piece) continue;
        // A worn piece can be in the backpack list too; without this it would be returned or
        // dropped twice.
        std::erase(items, piece);
        if (keep) {
            Armor().EquipArmor(piece.get());
        } else {
            items.push_back(piece);
        }
    }
    int index = 0;
    for (const Stack& item : items) {
        if (keep) {
            Helper::TakeItemToBackpack(*this, item, *_container);
        } else if (const auto cell = ScatterCell(*item, index++)) {
            _container->DropManager()->DropItem(*cell, item->Clone());
        }
    }
    // Kept things change the player's record, dropped ones lie in the world, so the one or the
    // other is saved.
    if (keep) return SavePlayer();
    _container->World()->SaveWorld(nullptr);
}

// --- Armour

void ClientPlayerController::OnArmorEquiped(const Stack& removed, const Stack& equipped, ArmorChange change) {
    IPlayerStats& stats = *PlayerStats();
    PlayerGo& view = *PlayerMob().PlayerGo();
    // The old piece goes before the new one counts: with armour 10, giving up 3 points and gaining
    // 5 makes 7, then 12. Either may be null, when a slot is only emptied or only filled.
    if (removed) {
        const ArmorProperties& piece = removed->ItemProperties.Armor;
        stats.SetArmor(stats.Armor() - piece.DefensePoints);
        view.EnableArmor(piece.ArmorType, piece.ItemMaterial, {.enable = false});
    }
    if (equipped) {
        stats.SetArmor(stats.Armor() + equipped->ItemProperties.Armor.DefensePoints);
        view.Wear(*equipped);
    }
    // Pieces from a save were already worn, so the backpack has nothing to give or take back.
    if (!change.fromSave) UpdateBackpackOnEquipArmor(removed, equipped);
    if (Rules::IsShared(*_container->GameData()) && Peers()) Peers()->UpdateArmors();
    HandsController()->FpHand().SetArmorMaterial(view.ChestplateArmorMaterial());

    ShieldController& shields = HandsController()->ShieldController();
    if (removed && removed->ItemId == ItemId::Shield) shields.UnequipShield(ShieldType::ShieldLeft);
    shields.TryEquipShield(ShieldType::ShieldLeft, equipped);
}

void ClientPlayerController::UpdateBackpackOnEquipArmor(const Stack& removed, const Stack& equipped) {
    // The new piece leaves the backpack first, which can make the room that the old one needs
    // below.
    if (equipped) Backpack().RemoveItem(*equipped, 1);
    if (!removed) return;
    if (removed->ItemProperties.Durability() <= 0) {
        _container->SoundsManager()->PlayItemBroken(TrPosition());
        return UIManager::Instance().ShowAlert(Localized(UIElement::WornOut, removed->GetDescription()));
    }
    // Without room, the living throw the piece at once; after death nothing is thrown from here.
    if (Helper::CanSwapCount(*removed, Backpack()) > 0) {
        Backpack().AddItem(removed->Clone());
    } else if (!PlayerMob().IsDead()) {
        Helper::ThrowItem(*this, *removed, *_container, 0, false);
    }
}

}  // namespace Vantor::Cubora
