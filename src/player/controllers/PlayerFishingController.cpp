/*
 * Casts a bobber, draws the line to it and takes it in again. A non-null `_bobber` means that the
 * line is out, and UseFishingRod casts or reels in by that alone. OnUpdate redraws the line and
 * ends the cast when the bobber is too far off or out of play, or when the rod has left the hand.
 * ReturnBobber settles catch, report and wear before PutLineAway drops the line, the bobber and
 * the subscriptions; leaving the game goes straight to PutLineAway.
 */
#include "player/controllers/PlayerFishingController.h"

#include "engine/core/Transform.h"
#include "engine/graphics/Renderer.h"
#include "entities/ai/IDropManager.h"
#include "environment/ISoundManager.h"
#include "environment/weather/WeatherViewController.h"
#include "frame/RandomManager.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "items/projectiles/Bobber.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/CubeCursor.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/BaseHandController.h"
#include "player/building/BuildManager.h"
#include "services/FirebaseAnalyticsController.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/DropSet.h"

namespace Vantor::Cubora {

namespace {

constexpr float FishingRodHoldDuration = 0.25f;  // seconds
constexpr float LongestLine = 32;
constexpr int MostFishingExperience = 6;
constexpr float LineWidthAtRod = 0.005f, LineWidthAtBobber = 0.01f, LineAboveBobber = 0.3f;

bool IsRod(const Item* item) {
    return item && item->ItemId == ItemId::Fishing_Rod;
}

}  // namespace

// Claims the press as soon as a rod is in hand and the cube cursor is off, but acts once per
// press. At 0.1 s it returns true and does nothing, at 0.25 s it casts or reels in, and at 0.3 s
// `_bobberReacted` holds it back until PointerUp. The hold time is tested first, so a short hold
// doesn't use up the flag.
bool PlayerFishingController::TryFishOnDigBlock(Engine::Vector3, float holdDuration) {
    if (!IsRod(_player.ItemInHand().get()) || _player.BuildManager()->CubeCursor->Enabled()) return false;
    if (holdDuration >= FishingRodHoldDuration && !std::exchange(_bobberReacted, true)) UseFishingRod();
    return true;
}

void PlayerFishingController::UseFishingRod() {
    _bobber ? ReturnBobber(true) : ThrowUpFishingRod();
}

// With the bobber still out the counter is left alone.
void PlayerFishingController::TakeItemInHand(const Item* item, const Item* prevItem) {
    if (IsRod(prevItem) && !IsRod(item) && !_bobber) FirebaseAnalyticsController::Instance().ResetFishingCounter();
}

void PlayerFishingController::StartFishBiteAnimation() {
    if (_bobber) _bobber->StartFishBiteAnimation();
}

// Takes the larger of the distances along x and z and ignores height. With a border of 48, 47
// cells away is inside and 48 is outside.
bool PlayerFishingController::IsPosInBorders(Vector3i pos) const {
    const Vector3i way = pos - _player.CurrentPosWorld();
    return std::max(std::abs(way.x), std::abs(way.z)) < _player.BorderSize();
}

void PlayerFishingController::OnUpdate() {
    if (!_bobber) return;
    DrawFishingLine();
    const bool isTooFar = Engine::Distance(_bobber->ShownPosition(), _player.TrPosition()) > LongestLine;
    // These endings pass false, so nothing is caught even if something could be.
    if (isTooFar || !_bobber->IsInPlay() || !IsRod(_player.ItemInHand().get())) ReturnBobber(false);
}

// --- Casting and reeling in

void PlayerFishingController::ThrowUpFishingRod() {
    const Engine::Transform& camera = _player.Camera()->GetTransform();
    const Engine::Vector3 start = _player.TrPosition() + camera.Forward() + Engine::Vector3::Up;
    _bobber = std::make_shared<Cubora::Bobber>(_container, start, *ItemSet::GetItem(ItemId::Bobber, 0));
    // Subscribed anew for each cast, as PutLineAway drops the subscriptions at its end.
    _container.EjectedGame().Subscribe(this, &PlayerFishingController::PutLineAway);
    _player.PlayerStats()->PlayerDied.Add(this, [this](DamageType) { ReturnBobber(false); });

    // Rain, lure and the lava handler are set before Shoot, so the bobber has them from the start
    // of its flight.
    _bobber->IsRaining = _player.WeatherView() && _player.WeatherView()->IsRaining();
    // Lava counts as reeling in by hand: it may land a catch, and otherwise reports Fail and not
    // Cancel.
    _bobber->FallInLava.Add(this, [this] { ReturnBobber(true); });
    if (const auto rod = _player.ItemInHand()) {
        // The first Lure in the list is kept; a second one finds `Lure` set and is passed over.
        for (const EnchantElement& enchantment : rod->ItemProperties.Enchantment.Enchantments)
            if (enchantment.EnchantmentType == EnchantmentType::Lure && !_bobber->Lure) _bobber->Lure = enchantment;
        _player.UseItemInHand(false, ItemAction::Firing, BlockDatas::AirBlock);
    }
    _container.SoundsManager()->PlayProjectileShoot(start, ItemId::Bobber);
    _bobber->Shoot(Constants::FISHING_PROJECTILE_SPEED, camera.LocalEulerAngles(), camera.Forward(),
                   ShotOptions{.firstBlocks = true, .isBobber = true}.From(_player.PlayerMob()));
}

// If nothing can be caught, the outcome is reported as Fail when reeled in and as Cancel
// otherwise. If something can, LandCatch sends the report, and a line merely taken in sends none.
void PlayerFishingController::ReturnBobber(bool catching) {
    if (!_bobber) return;
    if (!_bobber->CanCatch()) {
        FirebaseAnalyticsController::Instance().SendFishing(nullptr, catching ? ResultType::Fail : ResultType::Cancel,
                                                            0, FishingLootType::None);
    } else if (catching) {
        LandCatch();
    }
    const auto held = _player.ItemInHand();
    // The wear applies with or without a catch, but only to a rod that is still in hand.
    if (IsRod(held.get()) && _container.GameData()->WorldData.GameType != GameType::Creative)
        held->ChangeDurability(_bobber->GetDurabilityPenalty());

    _bobber->OnReturn(_player.TrPosition() + Engine::Vector3::Up);
    // Clears `_bobber`, so whatever asks it for the penalty or the position has to come before.
    PutLineAway();
    if (catching) _container.SoundsManager()->PlayPullTheBaitSound(_player.TrPosition());
}

// Needs a live `_bobber` for the place where the loot appears. Without loot the experience is
// still given and Success reported.
void PlayerFishingController::LandCatch() {
    IDropManager& drops = *_container.DropManager();
    FishingLootType lootType = FishingLootType::None;
    const auto loot = drops.GetFishingItem(_player, lootType);
    if (loot) drops.DropFishingItem(_player, loot, _bobber->ItemPosition());
    // The upper bound is exclusive, hence the + 1: 1 to 6 points.
    const int experience = RandomManager::Next(1, MostFishingExperience + 1);
    _player.PlayerStats()->ChangeExperience(experience);
    FirebaseAnalyticsController::Instance().SendFishing(loot.get(), ResultType::Success, experience, lootType);
}

// --- The line

void PlayerFishingController::PutLineAway() {
    // Each member is emptied before its object is ended, so a repeated call finds nothing left to
    // end.
    if (const auto line = std::exchange(_fishingLine, nullptr)) Engine::Destroy(&line->GetObject());
    if (const auto bobber = std::exchange(_bobber, nullptr)) bobber->Dispose();
    DropSubscriptions();
}

void PlayerFishingController::DrawFishingLine() {
    if (!_bobber) return;
    // Made on the first draw of a cast and reused until PutLineAway.
    if (!_fishingLine) {
        _fishingLine = Engine::SceneObject::Create("FishingLine")->AddComponent<Engine::LineRenderer>();
        _fishingLine->SetMaterial(Engine::Make<Engine::Material>("Sprite"));
        _fishingLine->SetColors(Engine::Color::Black, Engine::Color::Black);
        _fishingLine->SetWidth(LineWidthAtRod, LineWidthAtBobber);
    }
    _fishingLine->SetPoints(
        std::array{_player.Hand()->FishingRodPos(), _bobber->ShownPosition() + Engine::Vector3::Up * LineAboveBobber});
}

}  // namespace Vantor::Cubora
