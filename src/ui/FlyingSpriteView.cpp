/*
 * Flies a pooled sprite from one place to another in two halves, by way of a random point between
 * them. After it is taken from the pool, MoveTo sets it up and starts a tween sequence, whose last
 * step raises MovementCompleted. Putting it back stops the sequence, so a sprite in the pool no
 * longer moves or raises the event.
 */
#include "ui/FlyingSpriteView.h"

#include "engine/core/Transform.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FlyingSpriteView);

void FlyingSpritesSettings::Fields(Engine::FieldList& fields) {
    fields("inEase", InEase)("outEase", OutEase)("speed", Speed)("scale", Scale)("spritesCount", SpritesCount);
    fields("immediateStart", ImmediateStart).Optional("sprite", Sprite);
}

void FlyingSpriteView::Fields(Engine::FieldList& fields) {
    fields.Optional("image", _image)("baseLifeTime", _baseLifeTime)("maxLifeTime", _maxLifeTime);
}

void FlyingSpriteView::OnPoolInitialize() {
    GetObject().SetActive(false);
}

void FlyingSpriteView::OnGetFromPool() {
    GetObject().SetActive(true);
    // Keeps the sprite from showing at its old place until MoveTo gives it a scale.
    GetTransform().SetLocalScale(Engine::Vector3::Zero);
}

void FlyingSpriteView::OnPutToPool() {
    // The callbacks of the sequence hold this object, so they must not run on once it is in the
    // pool.
    StopMovingSequence();
    GetObject().SetActive(false);
    // The locator or the world's objects may be missing; the sprite then stays under its present
    // parent.
    IServiceLocator* locator = IServiceLocator::Instance();
    if (!locator || !locator->WorldObjects()) return;
    if (auto& home = locator->WorldObjects()->FlyingSpritesContainer)
        GetTransform().SetParent(&home->GetTransform(), false);
}

void FlyingSpriteView::SetSprite(Engine::Ref<Engine::Sprite> sprite) {
    _image->SetSprite(std::move(sprite));
    // The size comes from the sprite, so this has to follow SetSprite.
    _image->SetNativeSize();
}

void FlyingSpriteView::MoveTo(Engine::Transform& parent, const Engine::Transform& start,
                              const Engine::Transform& finish, const FlyingSpritesSettings& settings) {
    using Engine::Tween;
    Engine::Transform& own = GetTransform();
    const Engine::Vector3 from = start.Position(), to = finish.Position(), way = to - from;
    own.SetParent(&parent, false);
    own.SetLocalScale(Engine::Vector3::One * settings.Scale);
    own.SetLocalRotation(Engine::Quat::Identity);
    own.SetPosition(from);

    StopMovingSequence();
    _movingSequence = Tween::Sequence();
    _image->SetEnabled(settings.ImmediateStart);
    if (!settings.ImmediateStart) {
        // Spreads the starts of several sprites, each hidden while it waits. With a _maxLifeTime
        // of 2 and two draws of 0.5 the wait is 0.5.
        _movingSequence.AppendInterval(RandomManager::NextFloat() * RandomManager::NextFloat() * _maxLifeTime)
            .AppendCallback([this] { _image->SetEnabled(true); });
    }
    // A _baseLifeTime of 1 at speed 2 gives 0.25 for each half. Speed must not be 0.
    const float half = _baseLifeTime * 0.5f / settings.Speed;
    // A way of 90 gets its middle 30 to 60 from the start. X and y draw separately, which bends
    // the path off the straight line.
    auto middle = [](float length) { return RandomManager::NextFloat(length / 3, 2 * length / 3); };
    _movingSequence.Append(Tween::PositionX(&own, from.x + middle(way.x), half).SetEase(settings.InEase));
    _movingSequence.Join(Tween::PositionY(&own, from.y + middle(way.y), half).SetEase(settings.InEase));
    // Only x and y are moved; z stays as it was at the start.
    _movingSequence.Append(Tween::PositionX(&own, to.x, half).SetEase(settings.OutEase))
        .Join(Tween::PositionY(&own, to.y, half).SetEase(settings.OutEase))
        .AppendCallback([this] { MovementCompleted.Raise(this); });
}

void FlyingSpriteView::StopMovingSequence() {
    // The member is emptied before the old sequence is killed, so it never refers to a dead one.
    std::exchange(_movingSequence, {}).Kill();
}

}  // namespace Vantor::Cubora
