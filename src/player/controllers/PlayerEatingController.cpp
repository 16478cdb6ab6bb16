/*
 * Runs a meal or drink of two seconds as a routine and applies it at the end. StartEat and
 * StartDrink both lead to ShowEating, which keeps the stack in hand as `_meal` and starts
 * EatRoutine. `_meal` also marks that something is in progress, so StopEating does nothing while
 * it is null. An early end and a finished one both pass through StopEating, but only the routine
 * goes on to FinishEat or FinishDrink, where stats, effects and the cost are settled.
 */
#include "player/controllers/PlayerEatingController.h"

#include "engine/core/Engine.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "environment/ISoundManager.h"
#include "environment/sound/AudioSourceData.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/FoodType.h"
#include "items/ItemSet.h"
#include "items/PotionSet.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/ItemHandling.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/HandsController.h"
#include "quests/QuestsJournal.h"

namespace Vantor::Cubora {

namespace {
constexpr float EatTime = 2;  // seconds
// 1.8 of the 2 seconds: an eating hand is lowered for the last 0.2, while a drinking one stays up
// until StopEating.
constexpr float LowerHandTime = 0.9f * EatTime;
}  // namespace

bool PlayerEatingController::CanEat() const {
    const auto held = _player.ItemInHand();
    return held && held->ItemProperties.Food.FoodPoints > 0 &&
           _container.GameData()->WorldData.GameType != GameType::Creative;
}

// Unlike CanEat, this has no check for Creative. A potion with a DecorId of 0 is refused.
bool PlayerEatingController::CanDrink() const {
    const auto held = _player.ItemInHand();
    return held && ((held->ItemId == ItemId::Potion && held->DecorId != 0) || held->ItemId == ItemId::Milk_Bucket);
}

void PlayerEatingController::StartEat() {
    ShowEating(FoodType::Eatable);
}

void PlayerEatingController::StartDrink() {
    ShowEating(FoodType::Drinkable);
}

void PlayerEatingController::ShowEating(FoodType foodType) {
    if (_player.Deceased()) return;
    // Ends a meal still running, so that its sound and pose don't overlap with the new one.
    StopEating();
    // The hand must hold something by now, since EatRoutine dereferences the meal when the time is
    // up.
    _meal = _player.ItemInHand();
    SetEatingPose(true);
    _eatingTask = Task(EatRoutine(foodType));
}

void PlayerEatingController::SetEatingPose(bool isEating) {
    _player.RaiseAnimationChanged(AnimantionType::Eat, isEating);
    _player.HandsController()->PlayEatAnimation(isEating);
    _player.PlayerMob().MovementController().EnableEat(isEating);
}

// The task never outlives this object: the destructor disposes of it.
Engine::Routine PlayerEatingController::EatRoutine(FoodType foodType) {
    const float start = Engine::Clock::Now();
    // The callback of the sound holds its own share of this id, so it can still write to it after
    // StopEating has let go of `_eatingId`.
    _eatingId = std::make_shared<Guid>();
    if (auto sound = _container.SoundsManager()->PlayEat(_player.TrPosition(), foodType))
        sound->Execute([id = _eatingId](AudioSourceData& source) { *id = source.Guid(); });

    while (Engine::Clock::Now() - start <= LowerHandTime) co_yield Engine::NextFrame;
    if (foodType == FoodType::Eatable) _player.HandsController()->PlayEatAnimation(false);
    while (Engine::Clock::Now() - start < EatTime) co_yield Engine::NextFrame;

    // StopEating empties `_meal`. This share keeps the item alive while it is finished, even when
    // its last piece leaves the backpack.
    const std::shared_ptr<Item> meal = _meal;
    // Stops the very task that runs these lines, so the steps below rely on the current run going
    // on to its end.
    StopEating();
    if (foodType == FoodType::Eatable) {
        FinishEat(*meal);
    } else {
        FinishDrink(*meal);
    }
}

void PlayerEatingController::StopEating() {
    if (!std::exchange(_meal, nullptr)) return;
    _eatingTask.Stop();
    if (auto id = std::exchange(_eatingId, nullptr)) _container.SoundsManager()->StopPlayingAudioClip(*id, true);
    SetEatingPose(false);
}

void PlayerEatingController::FinishEat(const Item& food) {
    _player.QuestsJournal().ProcessEat(food);
    _player.PlayerStats()->EatFood(food.ItemProperties.Food);
    Engine::Need(_player.PlayerMob().Effects()).AddFood(food);
    if (_container.GameData()->WorldData.GameType == GameType::Survival) _player.Backpack().RemoveItem(food, 1);
}

void PlayerEatingController::FinishDrink(const Item& drink) {
    // Listeners get a copy with a count of one, as a single piece is used up and not the whole
    // stack.
    const auto sip = drink.Clone();
    sip->SetStackCount(1);
    _player.ItemUsed.Raise(*sip);

    // The bottle changes hands first: a harmful potion may kill, and the dead are saved at once.
    const bool isMilk = drink.ItemId == ItemId::Milk_Bucket;
    if (_player.SpendResources()) {
        _player.Backpack().RemoveItem(drink, 1);
        const auto vessel = ItemSet::GetItemClone(isMilk ? ItemId::Bucket : ItemId::Glass_Bottle, 0, 1);
        if (!_player.CanSpendResources()) Helper::TakeItemToBackpack(_player, vessel, _container);
    }

    IEffectManager& effects = Engine::Need(_player.PlayerMob().Effects());
    const PotionProperties& brew = drink.ItemProperties.Potion;
    if (isMilk) {
        effects.ResetPotionEffects(true);
    } else if (auto potion = PotionSet::GetPotion(brew.PotionType, brew.Lvl, false)) {
        effects.AddPotion(std::move(potion));
    }
}

}  // namespace Vantor::Cubora
