/*
 * Takes sprite views from the pool, sends them flying and puts each back when its movement
 * completes. FlyingSpriteViews holds those under way, and OnComplete is raised when a completion
 * leaves it empty, whether the flight ended by itself or through FinishFly.
 */
#include "ui/widgets/FlyingSpriteController.h"

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

void FlyingSpriteController::ReleaseSprites(Engine::Transform& parent, const Engine::Transform& startPoint,
                                            const Engine::Transform& finishPoint,
                                            const FlyingSpritesSettings& settings) {
    for (int i = 0; i < settings.SpritesCount; i++) {
        Engine::Ref<FlyingSpriteView> view = IServiceLocator::Current().PoolManager()->GetFlyingSpriteView();
        view->SetSprite(settings.Sprite);
        view->MovementCompleted.Add(this, &FlyingSpriteController::OnMovementCompleted);
        view->MoveTo(parent, startPoint, finishPoint, settings);
        FlyingSpriteViews.push_back(std::move(view));
    }
}

void FlyingSpriteController::FinishFly() {
    // Empty references go first, since OnMovementCompleted dereferences what it is given. If
    // nothing is left, OnComplete isn't raised.
    std::erase(FlyingSpriteViews, nullptr);
    // Runs from the back because each call erases its view from the list, which would make a
    // forward index skip views.
    for (size_t i = FlyingSpriteViews.size(); i-- > 0;) OnMovementCompleted(FlyingSpriteViews[i].Get());
}

void FlyingSpriteController::OnMovementCompleted(FlyingSpriteView* view) {
    std::erase(FlyingSpriteViews, view);
    // The view goes back to a pool, so the handler must come off first, or it would still hang
    // there on the next flight.
    view->MovementCompleted.Remove(this, &FlyingSpriteController::OnMovementCompleted);
    IServiceLocator::Current().PoolManager()->Put(view);
    if (FlyingSpriteViews.empty()) OnComplete.Raise();
}

}  // namespace Vantor::Cubora
