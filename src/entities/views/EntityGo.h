#pragma once
#include <optional>
#include <vector>

#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/graphics/Renderer.h"
#include "entities/views/CellLight.h"
#include "frame/tasks/TaskContainer.h"
#include "shared/types/EntityId.h"

namespace Engine {
class Animator;
class AudioSource;
class ParticleSystem;
}  // namespace Engine

namespace Vantor::Cubora {

class Entity;
class IHeadController;
class INetworkPlayer;
class LivingCreature;
class Shadow;

// What the player sees of an entity: a model that follows it, lit by the cell of its head. Pooled for each kind and
// look.
class EntityGo : public Engine::Component, public Pool::IPoolable {
public:
    EntityGo();

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

    // --- In and out of the pool. Idle views aren't shown.
    void OnPoolInitialize() override;
    void OnGetFromPool() override;
    void OnPutToPool() override;
    // Gives it back.
    virtual void Dispose();

    Orbweave::EntityId Id = Orbweave::EntityId::NotSet;
    // Which of the kind's models it shows.
    int TemplateVariant = 0;
    // It stays out of its pool without an entity.
    bool Indestructible = false;

    // --- Whom it shows; null for nobody.
    Cubora::Entity* Entity() const { return _entity; }
    virtual void SetEntity(Cubora::Entity* entity);
    // The entity is being destroyed.
    void Forget(const Cubora::Entity& entity);
    // A player on another device, in place of an entity.
    void SetPlayerDummy(const INetworkPlayer* dummy) { _dummy = dummy; }

    // Each frame: a fifth of the way to its entity.
    virtual void UpdateCore() { Follow(FollowLag); }
    // All the way.
    void JumpToPosition() { Follow(0); }
    Engine::Vector3 Position() const;
    Engine::Quat Rotation() const;

    // --- Light and colour
    // From where it stands.
    void SetLight();
    virtual void SetLight(const ModelLight& light);
    const ModelLight& LastLight() const { return _lastLight; }
    Engine::Color LightColor() const { return _lightColor; }
    virtual void SetLightColor(Engine::Color color);
    Engine::Color AdditionalColor() const { return _additionalColor; }
    void SetAdditionalColor(Engine::Color color);
    // Unless it blinks already.
    void PlayBlinkOnHit();

    // --- Appearance
    bool IsVisible() const;
    void SetIsVisible(bool value);
    void UpdateShadowVisibility();
    void SetScale(bool child);
    void SetScale(float scale);
    // Takes an invisible creature out of the camera's sight, and brings it back.
    void ChangeLayer();

    // --- The model's parts; each may be missing. The first renderer has the tinted material.
    std::vector<Engine::Ref<Engine::Renderer>> EntityRenderers;
    Engine::Ref<Engine::ParticleSystem> FireParticleSystem;
    Engine::Animator* Animator() const;
    IHeadController* HeadController() const;
    Engine::AudioSource* Sound();
    // Its own sound, unless that plays already.
    void PlaySound();  // spare

    // --- For developers who look at one creature
    // Natural spawning stops, or goes on.
    static void ToggleSpawn();    // spare
    void KillAllButThis() const;  // spare
    void ShowHealth() const;      // spare
    // Its entity goes where the view is.
    void SetPositionFromGO();  // spare

protected:
    // Builds the model.
    virtual void InitEntityCloneData();
    virtual void InitShadow();
    // A shadow at its feet, unless it has one.
    void MakeShadow();
    virtual Engine::Routine BlinkOnHitRoutine();
    virtual Engine::Color GetBlinkColor() const { return Engine::Color::Red; }
    // Null without a model.
    Engine::Material* MainMaterial() const;

    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Shadow> _shadow;

private:
    static constexpr float FollowLag = 0.8f;

    static Engine::Routine Blink(Engine::Ref<EntityGo> self);
    void MakeMaterialUnique();
    void Follow(float lag);
    void Place(float lag);
    std::optional<ModelLight> SampleLight() const;
    void ScaleModel(float scale);
    void InitFlames();
    void OnEjectedGame();

    Cubora::Entity* _entity = nullptr;
    LivingCreature* _livingCreature = nullptr;  // the same, where it is one
    const INetworkPlayer* _dummy = nullptr;
    Engine::Ref<IHeadController> _headController;
    Engine::Ref<Engine::AudioSource> _sound;

    int _layer = 0;  // while it isn't invisible
    ModelLight _lastLight;
    Engine::Color _lightColor = Engine::Color::White, _additionalColor = Engine::Color::White;
    Engine::Color _colorBeforeBlink;
    TaskContainer<> _blinkTask;
};

}  // namespace Vantor::Cubora
