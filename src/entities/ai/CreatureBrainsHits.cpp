/*
 * Carries a creature from a blow to the removal of its corpse. ProduceImpact drops the hits that
 * don't count, notes who struck and how, allows for armour, and then either ends the life through
 * OnDead and ReportKill or goes on to fire, knock-back and OnHit, which picks flight or revenge.
 * Loot and reward read LastHitType, LastPlayerHitTime and _player, so these must be written before
 * OnDead runs. DeathRoutine shows the fall and takes the body away.
 */
#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/CreatureInfo.h"
#include "entities/DamageCalculator.h"
#include "entities/IVehicle.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/effects/IEffectManager.h"
#include "entities/views/EntityGo.h"
#include "environment/ISoundManager.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemHelper.h"
#include "items/ItemSet.h"
#include "items/PotionSet.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IPlayerController.h"
#include "quests/QuestsJournal.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/GameServices.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

// After a hit, others of its type do nothing for so long.
constexpr int SameHitProtectionTicks = 10;
// A death so soon after a player's hit is that player's doing.
constexpr float KillCreditSeconds = 5;
constexpr float MinCorpseSeconds = 1.5f;
constexpr float KnockUpForce = 0.6666667f, KnockBackForce = 0.33333334f;

// Magma is not among these; ProduceImpact tests it apart and earlier.
bool IsFireDamage(DamageType type) {
    return type == DamageType::Fire || type == DamageType::Lava || type == DamageType::AfterBurning;
}

bool IsTamed(const LivingCreature* creature) {
    const auto* tameable = creature ? dynamic_cast<const ITameable*>(creature->Controller()) : nullptr;
    return tameable && tameable->HasOwner();
}

}  // namespace

// One blow, built on the stack of ProduceImpact; its pointers are borrowed and must not be kept.
// Where Player is set, Attacker must be too: CatchFire and KnockBack test only the first and then
// use the second.
struct CreatureBrains::Hit {
    DamageType Type;
    Vector3 Direction;
    // Each may be missing.
    Cubora::Item* Item;
    LivingCreature* Attacker;
    IPlayerController* Player;

    PotionType Potion() const { return Item ? Item->ItemProperties.Potion.PotionType : PotionType::None; }
    bool IsThrownPotion() const;
    bool IsPlayersBlow() const { return Type == DamageType::Player || Type == DamageType::PlayerProjectile; }
    // A credited hit may still have no Player, as with a blast or the bite of a tamed creature.
    bool IsCredited() const {
        return IsPlayersBlow() || Type == DamageType::Blast || (Player && Type == DamageType::RocketBlast) ||
               IsTamed(Attacker);
    }
    // For the statistics.
    std::string WeaponText() const;
};

std::string CreatureBrains::Hit::WeaponText() const {
    // ReportKill lets an uncredited hit through only if it is of type Potion, hence this answer.
    if (!IsCredited()) return "Potion";
    if (IsTamed(Attacker)) return ToString(Attacker->Id());
    if (!Item) return "Punch";
    const auto held = Player ? Player->ItemInHand() : nullptr;
    // An arrow counts as shot when the player holds something else; with an arrow in hand as well
    // it was a stab.
    const bool isShot = Item->ItemId == ItemId::Arrow && held && held->ItemId != ItemId::Arrow;
    const bool isArm = Item->ItemProperties.Weapon.WeaponType != WeaponType::None ||
                       Item->ItemProperties.Tool.ToolType != ToolType::None;
    return isShot || isArm ? Item->GetDescription(Item::CustomItemDescriptionType::OneEnchantsInDescription, true)
                           : "Punch";
}

// None is not in the list, so a hit without a potion counts as hostile.
bool CreatureBrains::IsPositivePoition(PotionType type) {
    using enum PotionType;
    constexpr PotionType Positive[] = {Regeneration, Swiftness,      FireResistance, Healing, NightVision, Strength,
                                       Leaping,      WaterBreathing, Invisibility,   Luck,    Experience};
    return std::ranges::find(Positive, type) != std::end(Positive);
}

bool CreatureBrains::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    LivingCreature& body = Body();
    const bool resistsFire = body.Effects() && body.Effects()->IsFireResistance();
    if (IsDead() || (damageType == DamageType::Magma && (resistsFire || body.IsFireresistant()))) return false;
    // Only the last type is remembered. After a fire hit at tick 100, fire is ignored up to tick
    // 110, but a blow at 105 counts, and then fire at 106 does too.
    if (damageType == body.LastHitType && Now() - _lastDamageTick <= SameHitProtectionTicks) return false;

    // Its own arrow, sent back by a shield, doesn't make it its own enemy.
    if (who == &body) who = nullptr;
    const Hit hit{damageType, dir, item, dynamic_cast<LivingCreature*>(who), PlayerOf(who)};
    // Comes before the next two returns, so an attacker becomes an enemy even if his fire or his
    // bottle does no damage here.
    if (!IsPositivePoition(hit.Potion())) body.AddEnemy(hit.Attacker);
    if (resistsFire && IsFireDamage(damageType)) return false;
    if (hit.IsThrownPotion()) return true;

    body.LastHitType = damageType;
    // An uncredited hit leaves the earlier credit alone: a fall three seconds after a player's
    // blow still counts as his kill. A credited hit without a player renews the time but sets
    // _player to null.
    if (hit.IsCredited()) {
        body.LastPlayerHitTime = Engine::Clock::Now();
        _player = hit.Player;
    }
    ShowHurt();
    // A player tells of his blows himself.
    if (!hit.IsPlayersBlow() && Rules::IsHost(*Container->GameData()))
        Container->Network()->Peer2PeerManager()->EntityRpc().SendHit(body, damage, dir, nullptr, damageType, "");
    damage = DamageCalculator::CalculateDamageWithArmor(GetArmor(), damage, hit.Player, body);
    // Damage equal to the health kills. Health is zeroed first, so that IsDead already holds for
    // all that OnDead calls.
    if (CurHealth() - damage <= 0) {
        SetCurHealth(0);
        OnDead();
        ReportKill(hit);
        return false;
    }
    CatchFire(hit);
    KnockBack(hit);
    // The cap matters if damage is negative: 18 health less -5 gives 23, which becomes 20 when
    // that is the maximum.
    SetCurHealth(std::min(CurHealth() - damage, MaxHealth()));
    // Set only for a hit that was survived, so ignored hits don't prolong the protection.
    _lastDamageTick = Now();
    OnHit(damage, damageType, dir, hit.Attacker);
    return false;
}

// The bottle hurts nobody, and what was in it works where it bursts.
bool CreatureBrains::Hit::IsThrownPotion() const {
    // Potion() is None without an item, so Item can be used after that test. Arrows and ranged
    // weapons that carry a potion still hurt in the usual way.
    return Player && Type == DamageType::PlayerProjectile && Potion() != PotionType::None &&
           Item->ItemId != ItemId::Arrow && !ItemHelper::IsRangedWeapons(Item->ItemId);
}

void CreatureBrains::ShowHurt() {
    if (View()) View()->PlayBlinkOnHit();
    Body().PlaySound(SoundEntityType::Hurt);
}

// Only a player's effects set it alight. For a projectile the fire arrow ticks are applied after
// the general ones.
void CreatureBrains::CatchFire(const Hit& hit) {
    const IEffectManager* effects = hit.Player ? hit.Attacker->Effects() : nullptr;
    if (!effects || Body().IsFireresistant()) return;
    if (effects->FireTicks() > 0) Body().SetFire(effects->FireTicks());
    if (hit.Type == DamageType::PlayerProjectile && effects->FireArrowTicks() > 0)
        Body().SetFire(effects->FireArrowTicks());
}

// A kind with no strength of its own is neither lifted nor pushed, whatever the attacker's effects
// add.
void CreatureBrains::KnockBack(const Hit& hit) {
    float strength = Info().KnockBackStrength;
    if (strength <= 0) return;
    if (hit.IsPlayersBlow()) Body().Propel(Vector3::Up, KnockUpForce);
    // Without a direction there is nothing to normalise; the lift above has been given all the
    // same.
    if (hit.Direction == Vector3::Zero) return;
    if (hit.Type == DamageType::PlayerProjectile) strength *= 2;
    // Added after the doubling: strength 1, a projectile and an effect of 2 make 1 * 2 + 2 = 4.
    if (hit.Player && hit.Attacker->Effects()) strength += static_cast<float>(hit.Attacker->Effects()->KnockBack());
    const Vector3 way = hit.Direction.Normalised();
    // Height is dropped after normalising, so a steep blow pushes less: (3, 4, 0) becomes (0.6,
    // 0.8, 0), and only 0.6 of the strength goes sideways.
    Body().Propel(Vector3(way.x, 0, way.z) * strength, KnockBackForce);
}

void CreatureBrains::OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) {
    IPlayerController* player = PlayerOf(attacker);
    // Raised before the early return below, so listeners also hear of hits in a creative world.
    GlobalHitEvent.RaiseGuarded([] { DebugVantor::LogException(); }, player, damageType, damage, Body());
    if (!Info().CanAttack()) {
        if (damageType != DamageType::Falling) StartPanic(dir);
    } else if (player) {
        if (IsCreativeWorld() || !WillHitBack(*player)) return;
        PlayChaseAndAttackAction(*attacker, false);
        if (IsInNether()) InformNerebyCreatures(*attacker);
    } else if (attacker && WillAttack(*attacker)) {
        PlayChaseAndAttackAction(*attacker, false);
    }
}

// --- Dying

void CreatureBrains::ReportKill(const Hit& hit) const {
    // A kill by potion goes to the statistics but not to the quests.
    if (!hit.IsCredited() && hit.Type != DamageType::Potion) return;
    if (hit.IsCredited() && hit.Player) hit.Player->QuestsJournal().ProcessKill(Id());
    const std::string name = ToString(Id()), weapon = hit.WeaponText();
    FirebaseAnalyticsController::Instance().SendMobKill(name, weapon);
    GameAnalyticsController::Instance().SendMobKill(name, weapon, Chunk());
}

bool CreatureBrains::WasHitByPlayerLately() const {
    // Zero stands for no hit yet; without the first test, a death in the clock's first five
    // seconds would count as a player's.
    return Body().LastPlayerHitTime > 0 && Engine::Clock::Now() - Body().LastPlayerHitTime < KillCreditSeconds;
}

bool CreatureBrains::WasLastHitByFire() const {
    // Lava is left out here, unlike in IsFireDamage, so a death in lava doesn't ask for burnt
    // loot.
    return Body().LastHitType == DamageType::Fire || Body().LastHitType == DamageType::AfterBurning;
}

IPlayerController* CreatureBrains::CreditedPlayer() const {
    return WasHitByPlayerLately() ? _player : nullptr;
}

void CreatureBrains::OnDead() {
    LivingCreature& body = Body();
    if (IVehicle* vehicle = Vehicle()) vehicle->RemoveCreature(body);
    body.DamageController().ResetParameters();
    if (_activeAction) _activeAction->OnDead();
    // Whatever its age and its loot, and at once: a corpse has no second lead to give.
    if (body.LeadKnot) body.RemoveLeadLine(true);
    // The young leave neither loot nor reward, but go through all the other steps.
    if (IsAdult()) {
        DoDeathDrop(WasLastHitByFire());
        if (WasHitByPlayerLately()) RewardKiller();
        body.DisableLoveMode();
    }
    Container->SpawnManager()->EntityPositionChanged(VoxelPosition(), body);
    body.StopBurning(true);
    if (View()) View()->ChangeLayer();
    DeathTask.Start();
    if (Rules::IsHost(*Container->GameData()))
        Container->Network()->Peer2PeerManager()->EntityRpc().SendDeathEntity(body);
}

void CreatureBrains::RewardKiller() {
    const GameData& game = *Container->GameData();
    const Vector2i range = Info().ExperienceRange;
    // IsAdult can be overridden, so the age is tested again: a kind that calls itself adult below
    // the delimiter gives no experience.
    const int experience = AgeLove() >= AdultDelimiter ? RandomManager::Next(range.x, range.z) : 0;
    if (experience > 0 && Rules::CreaturesLeaveLoot(game))
        Container->DropManager()->DropItem(VoxelPosition(), ItemSet::GetXpOrbItem(experience));
    if (!game.WorldData.WasCreative) GameServices::Instance().LeaderboardController().UpdateKillScore(false);
}

void CreatureBrains::DoDeathDrop(bool isBurning) {
    Container->DropManager()->DropItem(VoxelPosition(), Id(), CreditedPlayer(), 0, isBurning);
}

Engine::Routine CreatureBrains::DeathRoutine() {
    PlayAnimation(AnimantionType::Dead);
    co_yield Engine::EndOfFrame;
    const float shortest = Animator() ? MinCorpseSeconds : 0;
    co_yield Engine::Seconds{shortest};
    // The model may have ended another movement first; by now it falls.
    const Engine::AnimatorState fall = Animator() ? Animator()->State() : Engine::AnimatorState{.time = 1};
    const float rest = fall.loop ? 0 : fall.length * std::max(1 - fall.time, 0.0f);
    co_yield Engine::Seconds{rest};
    // Must come before Vanish, while there is still a creature for Body() to return.
    Body().RaiseDeathDisposedAction();
    Vanish();
}

}  // namespace Vantor::Cubora
