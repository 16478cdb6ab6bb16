// What a minigame tells its server of the local player, and the maker of the game.
#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/ai/IDropManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "network/minigames/DataMapper.h"
#include "network/minigames/MinigameManager.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/ReportNames.h"
#include "shared/messages/ItemMessages.h"
#include "shared/types/PlayerData.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// From here on, events of the player and of the drop manager drive the reports below. Init calls
// this once; a second call could register the handlers again and double the messages.
void MinigameManager::SubscribeToEvents() {
    Player->Shooted.Add(this, &MinigameManager::OnShot);
    Player->ReceiveDamage.Add(this, &MinigameManager::OnReceiveDamage);
    Player->ItemUsed.Add(this, &MinigameManager::OnItemUsed);
    Player->PickedUp.Add(this, &MinigameManager::OnPickedUp);
    Player->PlayerStats()->OnArmorChange.Add(this, [this](int current, int max) { ArmorChanged.Raise(current, max); });
    Container->DropManager()->ItemDropped.Add(this, &MinigameManager::OnItemDropped);
    Container->DropManager()->ItemMultilayerConditionChanged.Add(this, &MinigameManager::OnDropVanished);
}

// --- Fights

void MinigameManager::OnShot(const std::shared_ptr<Item>& item, Engine::Vector3 position, Engine::Vector3 angle,
                             Engine::Vector3 direction) {
    // A shot without an item is neither sent nor counted.
    if (!item) return;
    ShootMessage message;
    message.UserId = UserId();
    message.Item = DataMapper::ConvertToMinigameItem(*item);
    // Each tie copies three coordinates at once, matched by position, so the order on both sides
    // must agree.
    std::tie(message.PosX, message.PosY, message.PosZ) = std::tie(position.x, position.y, position.z);
    std::tie(message.DirX, message.DirY, message.DirZ) = std::tie(direction.x, direction.y, direction.z);
    std::tie(message.AngleX, message.AngleY, message.AngleZ) = std::tie(angle.x, angle.y, angle.z);
    Send(message);
    PlayerShootsCount++;
}

void MinigameManager::OnSpectatorHit(float damage, Engine::Vector3 position, Engine::Vector3 direction,
                                     int64_t userId) {
    // The id that comes with the event is that of the player who was hit; the local player is the
    // one who hits.
    ReportHit(userId, damage, position, direction);
}

void MinigameManager::OnReceiveDamage(float damage, Engine::Vector3 direction) {
    // The same 0 that OnHit reads as harm from the world, with the sender as the victim.
    constexpr int64_t Nobody = 0;
    ReportHit(Nobody, damage, Player->TrPosition(), direction);
}

void MinigameManager::ReportHit(int64_t target, float damage, Engine::Vector3 position, Engine::Vector3 direction) {
    // A hit is only a claim: no health changes here, but when the server answers with Hit and
    // UpdateHealth. Outside the running game, or from a dead player, nothing is claimed.
    if (!IsMinigameInProgress() || Player->Deceased()) return;
    HitMessage message;
    message.UserId = UserId();
    message.TargetId = target;
    message.Damage = damage;
    std::tie(message.PosX, message.PosY, message.PosZ) = std::tie(position.x, position.y, position.z);
    std::tie(message.DirectionX, message.DirectionY, message.DirectionZ) =
        std::tie(direction.x, direction.y, direction.z);
    Send(message);
    PlayerHitsCount++;
}

void MinigameManager::ReportDeath() const {
    // OnHit stores the player's own id when the world hurt him. So if player 7 was last hurt by
    // the world, he fell; if by player 5, it was a weapon.
    const bool isFall = LastHitterId == UserId();
    const bool isSnowballFight = HelloData.MultiplayerType == MultiplayerType::SnowballFight;
    const std::string reason =
        isFall ? (isSnowballFight ? "SB Falling" : "EW Falling") : (isSnowballFight ? "Snowball" : "EW User");
    GameAnalyticsController::Instance().SendPlayerDead(reason);
    const DeathType type = isFall ? DeathType::Falling : DeathType::Weapon;
    FirebaseAnalyticsController::Instance().SendPlayerDeath(type, ToString(type), &Player->Armor());
}

// --- Things

void MinigameManager::OnItemUsed(const Item& item) {
    constexpr uint8_t Healing = 9;
    // Healing is asked for in a message of its own, ahead of the one that reports the item as
    // used. A potion of level 0 asks for 8 less 4, that is 4, and one of another level for the
    // full 8. The player's health here waits for the server's answer.
    if (item.ItemId == ItemId::Potion && item.DecorId == Healing) {
        UpdateHealthMessage healing;
        healing.UserId = UserId();
        healing.MaxHealth = _maxHealth;
        healing.ChangeHealth = item.ItemProperties.Potion.Lvl != 0 ? 8 : 4;
        Send(healing);
    }
    UseItemMessage message;
    message.UserId = UserId();
    message.Item = DataMapper::ConvertToMinigameItem(item);
    Send(message);
    ItemsUsed[item.ItemId]++;
}

// Only asks; the item enters the backpack in TakeCollected, once the server has named this player
// as the one who gets it.
void MinigameManager::OnPickedUp(const Item& item) {
    constexpr float AskAgainAfter = 1;  // seconds
    const float now = Engine::Clock::Now();
    // Asked for at 10.0, a thing is not asked for again at 10.4, as its entry still stands; at
    // 11.0 the entry goes and a new request is sent. Clearing old entries of other things as well
    // keeps unanswered requests from piling up.
    std::erase_if(_askedFor, [&](const auto& asked) { return now - asked.second >= AskAgainAfter; });
    if (!_askedFor.emplace(item.Guid, now).second) return;
    CollectItemMessage message;
    message.UserId = UserId();
    message.Guid = item.Guid;
    Send(message);
}

void MinigameManager::OnDropVanished(const Guid& guid) {
    // UserId is left unset, as nobody picked the thing up.
    CollectItemMessage message;
    message.Guid = guid;
    Send(message);
}

void MinigameManager::OnItemDropped(const Item& item, Vector3i position, bool fromBackpack) {
    if (IsDestroyableSacredObject(position, item.ItemId, item.DecorId)) return;
    DropItemMessage message;
    message.UserId = UserId();
    message.FromBackpack = fromBackpack;
    // Neither the item nor the position tells the dimension, so the drop is reported in the
    // player's own.
    message.Dimension = Player->PlayerData()->DimensionType;
    message.WorldPos = position;
    message.Item = DataMapper::ConvertToMinigameItem(item);
    Send(message);
}

void MinigameManager::RemoveFromInventory(const Item& item) {
    // The namespace is needed: inside this method the bare name means the method itself and not
    // the message.
    Orbweave::RemoveFromInventory message;
    message.UserId = UserId();
    message.Item = DataMapper::ConvertToMinigameItem(item);
    Send(message);
}

// The same kind of message runs both ways. From the server it brings an item, which goes to Keep;
// from here it reports one that the player got in the shop.
void MinigameManager::OnItemShopItemAdded(const Item& item) {
    ReceiveItemMessage message;
    message.UserId = UserId();
    message.Item = DataMapper::ConvertToMinigameItem(item);
    Send(message);
}

}  // namespace Vantor::Cubora
