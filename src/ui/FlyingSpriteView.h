#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Tween.h"

namespace Vantor::Cubora {

struct FlyingSpritesSettings {
    Engine::Ease InEase = Engine::Ease::InSine, OutEase = Engine::Ease::OutSine;  // of the flight's two halves
    float Speed = 1;
    float Scale = 1;
    int SpritesCount = 20;
    bool ImmediateStart = false;  // else each waits a while, unseen
    Engine::Ref<Engine::Sprite> Sprite;

    void Fields(Engine::FieldList& fields);
};

// A coin or an icon on its flight across the screen.
class FlyingSpriteView : public Engine::Component, public Pool::IPoolable {
public:
    Engine::Event<FlyingSpriteView*> MovementCompleted;

    void Fields(Engine::FieldList& fields) override;
    void OnDestroy() override { StopMovingSequence(); }
    void OnPoolInitialize() override;
    void OnGetFromPool() override;
    void OnPutToPool() override;

    void SetSprite(Engine::Ref<Engine::Sprite> sprite);
    // In two bends, through a random point in the middle third of the way.
    void MoveTo(Engine::Transform& parent, const Engine::Transform& start, const Engine::Transform& finish,
                const FlyingSpritesSettings& settings);
    void StopMovingSequence();

private:
    Engine::Ref<Engine::Image> _image;
    float _baseLifeTime = 0.5f;  // of a flight at speed 1
    float _maxLifeTime = 2;      // the longest wait before it
    Engine::Tween _movingSequence;
};

}  // namespace Vantor::Cubora
