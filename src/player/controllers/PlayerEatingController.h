#pragma once

#include <memory>

#include "frame/tasks/Task.h"
#include "shared/types/Guid.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;
class Item;
enum class FoodType;

// A held press eats or drinks what is in the hand; letting go early costs nothing.
class PlayerEatingController {
public:
    PlayerEatingController(IServiceLocator& container, ClientPlayerController& player)
        : _container(container), _player(player) {}

    ~PlayerEatingController() { _eatingTask.Dispose(); }

    bool CanEat() const;
    bool CanDrink() const;
    void StartEat();
    void StartDrink();
    bool IsInProgress() const { return _meal != nullptr; }
    // Whether that very stack is being eaten or drunk.
    bool IsEating(const Item* item) const { return item && _meal.get() == item; }
    // Ends it unfinished.
    void StopEating();

private:
    void ShowEating(FoodType foodType);
    Engine::Routine EatRoutine(FoodType foodType);
    void SetEatingPose(bool isEating);
    void FinishEat(const Item& food);
    void FinishDrink(const Item& drink);

    IServiceLocator& _container;
    ClientPlayerController& _player;
    std::shared_ptr<Item> _meal;
    Task _eatingTask;
    std::shared_ptr<Orbweave::Guid> _eatingId;  // of the sound, filled in once that plays
};

}  // namespace Vantor::Cubora
