/*
 * Makes a cart explode, either when its fuse runs out or at once after a hard jolt or fall. Flint
 * and steel, an activator rail or a deadly hit by fire or blast light the fuse, which OnTick then
 * burns down. The fuse is kept in AdditionalData[0], and _sinceBlast marks that the cart has gone
 * off, so that Explode works once until Init resets it.
 */
#include "entities/vehicles/CartTNT.h"

#include "entities/EntityData.h"
#include "entities/views/EntityGo.h"
#include "frame/RandomManager.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/processes/ExplosionManager.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

constexpr int TicksOfACartBlink = 8;
// A change of speed within one frame, in blocks a second.
constexpr float JoltThatSetsOff = 16;
constexpr float LeastCartBlast = 4, MostBlastFromSpeed = 5, BlastOfEachSpeed = 1.5f, SpeedOfEachBlockFallen = 0.1f;
constexpr float ThrowOfABlast = 3;
// It breaks by itself when its own blast has spared it for so long.
constexpr int TicksOfAWreck = 20;

bool LightsFuse(DamageType type) {
    return type == DamageType::Blast || type == DamageType::RocketBlast || type == DamageType::Fire ||
           type == DamageType::Lava || type == DamageType::AfterBurning;
}

}  // namespace

void CartTNT::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    _sinceBlast.reset();
    CargoCart::Init(chunk, entityData, options);
    _ownerId = entityData.StrData;
    // Fuse reads the first entry with at, which throws on an empty list.
    if (AdditionalData.empty()) AdditionalData = {NotPrimed};
    AdditionalData[0] = std::clamp<int>(Fuse(), NotPrimed, ExplosionManager::TNTFuse);
}

bool CartTNT::IsLive() const {
    // Where this is false, the cart takes damage and dies like any other.
    return Rules::TntCartsExplode(*Container->GameData());
}

void CartTNT::SetFuse(int ticks) {
    AdditionalData.at(0) = ticks;
    if (Chunk()) Chunk()->MarkAsChanged(true);
}

void CartTNT::Prime() {
    // Lighting it again doesn't restart a burning fuse.
    if (Fuse() == NotPrimed) SetFuse(ExplosionManager::TNTFuse);
}

void CartTNT::OnTick(int64_t tick) {
    CargoCart::OnTick(tick);
    if (!IsLive() || IsDisposed()) return;
    if (_sinceBlast) {
        // Once it has gone off, the count comes before every other cause; the 21st tick breaks it.
        if (++*_sinceBlast > TicksOfAWreck) Break();
    } else if (Fuse() != NotPrimed) {
        BurnFuse();
    } else if (_railType == RailType::Activated) {
        Prime();
    } else if (_onCollider && _prevOnCollider && Distance(_inp, _previnp) > JoltThatSetsOff) {
        // Turning from 10 to -10 is a jolt of 20 and sets it off, while stopping dead from 10 is
        // not enough. The greater speed counts, since a crash may leave none.
        Explode(std::max(_previnp.Length(), _inp.Length()));
    }
}

void CartTNT::BurnFuse() {
    // The colour changes every 8 ticks: 80 / 8 = 10 is even and gives red, 72 / 8 = 9 gives white.
    if (Fuse() % TicksOfACartBlink == 0)
        View()->SetLightColor(Fuse() / TicksOfACartBlink % 2 == 0 ? Engine::Color::Red : Engine::Color::White);
    Fuse() > 0 ? SetFuse(Fuse() - 1) : Explode(Vector3(_inp.x, 0, _inp.z).Length());
}

void CartTNT::Explode(float speed) {
    if (_sinceBlast) return;
    // Set before the explosion, so that a hit from its own blast can't start another.
    _sinceBlast = 0;
    _enableUpdate = false;
    SetFuse(0);
    if (IsDead()) SetCurHealth(1);
    // Power lies between 4 and 9: a random 0.5 at speed 4 adds 3, and at speed 10 its 7.5 is cut
    // to 5.
    const float power =
        LeastCartBlast + Engine::Clamp(RandomManager::NextFloat() * speed * BlastOfEachSpeed, 0.0f, MostBlastFromSpeed);
    Container->ExplosionManager()->ActivateController().Explosion(
        _pos, power, {.Causer = Container->Network()->PlayerManager()->GetPlayer(_ownerId), .Source = this});
}

bool CartTNT::ProduceImpact(float damage, Vector3 dir, Item*, DamageType damageType, Cubora::Entity* who) {
    CargoCart::ProduceImpact(damage, dir, nullptr, damageType, who);
    if (!IsLive() || IsDisposed()) return false;
    // Off rails a harmful landing is enough; on rails the fall must kill it. A fall of 20 counts
    // as a speed of 2.
    if (_lastHitType == DamageType::Falling && (IsDead() || !IsOnRail())) Explode(_falldiff * SpeedOfEachBlockFallen);
    if (damageType == DamageType::Blast) AddInp(dir * ThrowOfABlast);
    return false;
}

void CartTNT::OnDead() {
    const bool canGoOff = IsLive() && !_sinceBlast;
    // Burning down the fuse takes the place of dying.
    if (canGoOff && LightsFuse(_lastHitType)) return Prime();
    // A deadly fall is left alone while the cart can go off, because ProduceImpact explodes it
    // right after.
    if (!canGoOff || _lastHitType != DamageType::Falling) CargoCart::OnDead();
}

bool CartTNT::IsLitBy(const Item* item) const {
    return item && item->ItemId == ItemId::Flint_and_Steel && IsLive();
}

UIElement CartTNT::GetUsableActionCore(Item* item, IPlayerController& player) {
    return IsLitBy(item) && !player.PlayerMob().IsSneaking() ? UIElement::UseMobFire : UIElement::None;
}

void CartTNT::DoUsableActionCore(Item* item, IPlayerController&) {
    if (IsLitBy(item)) Prime();
}

}  // namespace Vantor::Cubora
