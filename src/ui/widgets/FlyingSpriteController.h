#pragma once
#include <vector>

#include "ui/FlyingSpriteView.h"

namespace Vantor::Cubora {

// Sends a swarm of small pictures across a panel.
class FlyingSpriteController : public Engine::Subscriber {
public:
    std::vector<Engine::Ref<FlyingSpriteView>> FlyingSpriteViews;  // in flight, in order of their start
    Engine::Event<> OnComplete;                                    // the last one has arrived

    void ReleaseSprites(Engine::Transform& parent, const Engine::Transform& startPoint,
                        const Engine::Transform& finishPoint, const FlyingSpritesSettings& settings);
    // Ends every flight at once. Owners call it when they close.
    void FinishFly();

private:
    void OnMovementCompleted(FlyingSpriteView* view);
};

}  // namespace Vantor::Cubora
