/*
 * Gives an entity its visible body: the model, material colours, shadow, sound and render layer. A
 * view is built once for its pool, is then lent to one entity after another through SetEntity, and
 * gives up what it took on from each when it goes back. While in use, Follow draws it towards its
 * entity and then refreshes the light. Light and hit colours go into a material that belongs to
 * this view alone, so other views of the same kind keep theirs.
 */
#include "entities/views/EntityGo.h"

#include <fmt/format.h>

#include "common/Utils.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/SceneObject.h"
#include "engine/particles/ParticleSystem.h"
#include "entities/EntityFamilies.h"
#include "entities/EntityGOUpdater.h"
#include "entities/LivingCreature.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "entities/views/AnimProp.h"
#include "entities/views/FireParticleSystemComponent.h"
#include "entities/views/Shadow.h"
#include "environment/DayNightTimeManager.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/INetworkPlayer.h"
#include "player/avatar/CamType.h"
#include "player/avatar/IHeadController.h"
#include "shared/util/EnumNames.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EntityGo);

namespace {

using Engine::Ref;
using Engine::Vector3;

// Where a view waits in its pool, and from there until it has an entity.
constexpr Vector3 CachePos{-10000, -10000, -10000}, BelowTheWorld{0, -1, 0};
constexpr Vector3 ShadowPosition{0, -0.5f, 0};
constexpr float ChildScale = 0.5f;

// Weak devices light models by the sky alone and show no shadows.
bool HasPlainLight() {
    return IServiceLocator::Current().GameSettings()->Performance() < DevicePerformance::Medium;
}

}  // namespace

EntityGo::EntityGo() : _blinkTask([this] { return BlinkOnHitRoutine(); }) {}

void EntityGo::Fields(Engine::FieldList& fields) {
    fields("Id", Id).Optional("EntityRenderers", EntityRenderers);
}

void EntityGo::OnCreate() {
    _layer = GetObject().RenderLayer();
    _headController = GetObject().GetComponentInChildren<IHeadController>();
}

void EntityGo::OnStart() {
    // A lag of 0 puts the view right on its entity, with no glide from the place where it waited.
    if (_entity) Place(0);
    ChangeLayer();
}

void EntityGo::OnLateUpdate() {
    if (_livingCreature) _livingCreature->UpdateLeadLine();
}

// --- In and out of the pool

void EntityGo::OnPoolInitialize() {
    // Has to come first, because the material read below is found through the renderers that this
    // collects.
    InitEntityCloneData();
    if (const Engine::Material* material = MainMaterial(); material && material->Has(Constants::Color2ColorPropId))
        _additionalColor = material->GetColor(Constants::Color2ColorPropId);
    _layer = GetObject().RenderLayer();
    IServiceLocator& locator = IServiceLocator::Current();
    locator.GameSettings()->OnCamTypeChange.Add(this, [this](int) { ChangeLayer(); });
    locator.EjectedGame().Subscribe(this, &EntityGo::OnEjectedGame);
    // Ends as if just returned, so new and used views wait in the same state.
    OnPutToPool();
}

void EntityGo::InitEntityCloneData() {
    const auto& models = IServiceLocator::Current().TemplateManager()->GetEntityTemplates(Id);
    // Without templates the object itself serves as the model.
    Ref<Engine::SceneObject> model = &GetObject();
    if (!models.empty()) {
        // The variant wraps around the number of templates: with 3 of them, variant 4 takes number
        // 1.
        model =
            Engine::Instantiate(*models[size_t(MathHelper::Mod(TemplateVariant, int(models.size())))], &GetTransform());
        _animator = model->GetComponentInChildren<Engine::Animator>(true);
        _headController = model->GetComponentInChildren<IHeadController>(true);
    }
    EntityRenderers = model->GetComponentsInChildren<Engine::Renderer>(true);
    if (EntityRenderers.empty())
        DebugVantor::LogWarning("No renderers on entity " + ToString(Id));
    else
        MakeMaterialUnique();
}

// Each view tints a copy of its own, which all its parts of that material share.
void EntityGo::MakeMaterialUnique() {
    // The common material is noted before the first renderer is asked for its own, so that the
    // others can still be compared with it. Parts with a different material keep theirs and don't
    // follow this view's tint.
    const Ref<Engine::Material> common = EntityRenderers[0]->SharedMaterial();
    if (!common) return;
    const Ref<Engine::Material> own = EntityRenderers[0]->OwnMaterial();
    for (const auto& renderer : EntityRenderers)
        if (renderer->SharedMaterial() == common) renderer->SetMaterial(own);
}

void EntityGo::OnGetFromPool() {
    _lastLight = {};
    GetTransform().SetPosition(BelowTheWorld);
    // ActiveItems lists the views that are out of the pool. Whatever ends a view's use must take
    // it out again, as OnPutToPool, OnEjectedGame and OnDestroy do.
    EntityGOUpdater::ActiveItems.insert(this);
    GetObject().SetActive(true);
}

void EntityGo::OnPutToPool() {
    // A stopped blink never reaches the step that restores the colour, so that is done here.
    // Otherwise the next entity would start in the blink colour.
    if (_blinkTask.IsRunning()) {
        _blinkTask.Stop();
        SetAdditionalColor(_colorBeforeBlink);
    }
    if (FireParticleSystem) FireParticleSystem->Stop(true, Engine::ParticleSystem::StopBehavior::StopEmittingAndClear);
    GetObject().SetActive(false);
    // Else the next entity with this view would begin dead or sitting.
    if (_animator) {
        _animator->SetBool(AnimProp::DeadId, false);
        _animator->SetBool(AnimProp::SitId, false);
    }
    EntityGOUpdater::ActiveItems.erase(this);
    GetTransform().SetParent(&IServiceLocator::Current().WorldObjects()->EntitiesContainer->GetTransform(), false);
    GetTransform().SetPosition(CachePos);
    GetTransform().SetLocalScale(Vector3::One);
    // Undoes what ChangeLayer did for an invisible creature.
    if (GetObject().RenderLayer() != _layer) GetObject().SetRenderLayerOfTree(_layer);
    _lastLight = {};
    _dummy = nullptr;
    SetEntity(nullptr);
}

void EntityGo::Dispose() {
    SetEntity(nullptr);
    Indestructible = false;
    IServiceLocator::Current().PoolManager()->Put(this);
}

void EntityGo::OnEjectedGame() {
    _blinkTask.Dispose();
    EntityGOUpdater::ActiveItems.erase(this);
    DropSubscriptions();
    SetEntity(nullptr);
}

void EntityGo::OnDestroy() {
    EntityGOUpdater::ActiveItems.erase(this);
}

// --- Its entity

void EntityGo::SetEntity(Cubora::Entity* entity) {
    // Both pointers change together, and the second is null for an entity that isn't a living
    // creature. Shadow and flames are set up last because they read the entity.
    _entity = entity;
    _livingCreature = dynamic_cast<LivingCreature*>(entity);
    if (!entity) return;
    InitShadow();
    InitFlames();
}

// Does nothing if the view has meanwhile been given to another entity.
void EntityGo::Forget(const Cubora::Entity& entity) {
    if (_entity == &entity) _entity = _livingCreature = nullptr;
}

void EntityGo::InitFlames() {
    if (auto* flames = _entity ? _entity->GetVantorComponent<FireParticleSystemComponent>() : nullptr)
        flames->InitParticle();
}

void EntityGo::Follow(float lag) {
    if (!_entity) return;
    Place(lag);
    _entity->OnViewTransformUpdated();
    // The entity is checked again because the call before may have taken it from this view.
    if (_entity && _entity->IsVisible()) SetLight();
}

// Lag is the share of the old distance that remains. With the entity at 10, the view at 8 and a
// lag of 0.25, the view moves to 9.5. The view must have an entity here.
void EntityGo::Place(float lag) {
    if (Position() != _entity->Position()) GetTransform().SetPosition(Lerp(_entity->Position(), Position(), lag));
    if (Rotation() != _entity->Rotation()) GetTransform().SetRotation(Lerp(_entity->Rotation(), Rotation(), lag));
}

Vector3 EntityGo::Position() const {
    return GetTransform().Position();
}

Engine::Quat EntityGo::Rotation() const {
    return GetTransform().Rotation();
}

// --- Light and colour

void EntityGo::SetLight() {
    const std::optional<ModelLight> light = SampleLight();
    // Stores the new light and compares the old one with it in one step, so the material is
    // touched only on a change. If no light can be told, the last one stays.
    if (!light || std::exchange(_lastLight, *light) == *light) return;
    if (_entity)
        _entity->SetLight(*light);
    else
        SetLight(*light);
}

std::optional<ModelLight> EntityGo::SampleLight() const {
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.World() || !locator.DayNightTime()) return {};
    if (HasPlainLight())
        return ModelLight::OfSky(locator.DayNightTime()->VisualSkyLightLevel() / LightController::MaxSkyLight);
    // An entity is lit by the cell of its head, a dummy by the cell above its position, and a view
    // with neither by the cell it is in.
    const VoxelPtr cell = _entity  ? _entity->MovementController().HeadPtr()
                          : _dummy ? VoxelPtr(locator, Utils::ToV3i(_dummy->TrPosition()) + Vector3i::Up)
                                   : VoxelPtr(locator, Utils::ToV3i(Position()));
    return cell.HasValue() ? std::optional(VisualLightOf(cell, locator)) : std::nullopt;
}

void EntityGo::SetLight(const ModelLight& light) {
    SetLightColor(light.Tint);
}

Engine::Material* EntityGo::MainMaterial() const {
    return EntityRenderers.empty() || !EntityRenderers[0] ? nullptr : EntityRenderers[0]->SharedMaterial().Get();
}

void EntityGo::SetLightColor(Engine::Color color) {
    // Light goes into the material's main colour and the hit tint into a second one, so neither
    // overwrites the other.
    _lightColor = color;
    if (Engine::Material* material = MainMaterial()) material->SetColor(color);
}

void EntityGo::SetAdditionalColor(Engine::Color color) {
    _additionalColor = color;
    if (Engine::Material* material = MainMaterial()) material->SetColor(Constants::Color2ColorPropId, color);
}

void EntityGo::PlayBlinkOnHit() {
    // A second hit during a blink is ignored. Starting again would save the blink colour as the
    // one to restore, and the model would keep it.
    if (_blinkTask.IsRunning()) return;
    _colorBeforeBlink = _additionalColor;
    _blinkTask.Start();
}

Engine::Routine EntityGo::BlinkOnHitRoutine() {
    return Blink(this);
}

// The routine holds a reference of its own and tests it again after the wait, since the view may
// be gone by then.
Engine::Routine EntityGo::Blink(Ref<EntityGo> self) {
    if (self) self->SetAdditionalColor(self->GetBlinkColor());
    co_yield LivingCreature::BlinkOnHitTime;
    if (self) self->SetAdditionalColor(self->_colorBeforeBlink);
}

// --- Appearance

bool EntityGo::IsVisible() const {
    // The first renderer stands for them all, as SetIsVisible switches them together.
    return !EntityRenderers.empty() && EntityRenderers[0] && EntityRenderers[0]->Enabled();
}

void EntityGo::SetIsVisible(bool value) {
    for (const auto& renderer : EntityRenderers)
        if (renderer) renderer->SetEnabled(value);
    UpdateShadowVisibility();
}

void EntityGo::InitShadow() {
    // The view may still have a shadow from an earlier entity, which is destroyed if this one
    // shouldn't have any.
    if (HasPlainLight() || !_entity->Info().HasShadow) {
        if (const auto shadow = std::exchange(_shadow, nullptr)) Engine::Destroy(&shadow->GetObject());
        return;
    }
    MakeShadow();
    const Vector3 size = _entity->BoundBox().Size();
    // The longer side of the box counts: 1.4 by 0.9 gives a width of 1.4 for adults and 0.7 for
    // children.
    const float width = std::max(size.x, size.z);
    _shadow->SetScale(width * ChildScale, width, _livingCreature && !_livingCreature->IsAdult());
}

void EntityGo::MakeShadow() {
    // A shadow made earlier is kept and only scaled anew for the next entity.
    if (_shadow) return;
    const auto blob = Engine::Instantiate(*IServiceLocator::Current().WorldObjects()->Shadow, &GetTransform());
    blob->GetTransform().SetLocalPosition(ShadowPosition);
    blob->SetRenderLayerOfTree(GetObject().RenderLayer());
    _shadow = blob->GetComponent<Shadow>();
}

void EntityGo::UpdateShadowVisibility() {
    // In liquid the shadow is hidden even while the model shows.
    if (_entity && _shadow) _shadow->GetObject().SetActive(IsVisible() && !_entity->InLiquid());
}

void EntityGo::SetScale(bool child) {
    // Kinds that are children by their id keep their full model size, but their shadow is still
    // told that they are children.
    ScaleModel(child && !Helper::IsChildEntity(Id) ? ChildScale : 1);
    if (_shadow) _shadow->ApplyScale(child);
}

void EntityGo::SetScale(float scale) {
    ScaleModel(scale);
    if (_shadow) _shadow->ApplyScale(false);
    InitFlames();
}

void EntityGo::ScaleModel(float scale) {
    // Scales the children and leaves the view's own transform alone. The shadow is one of these
    // children, so callers apply its scale afterwards.
    for (Engine::Transform* part : GetTransform().Children()) part->SetLocalScale(Vector3::One * scale);
}

// The first-person camera doesn't see the player's layer, and the others don't see that of the hands.
void EntityGo::ChangeLayer() {
    if (!_livingCreature) return;
    const bool isInvisible = _livingCreature->Effects() && _livingCreature->Effects()->IsInvisible();
    const bool isFirstPerson = CamType(IServiceLocator::Current().GameSettings()->CamType()) == CamType::FPC;
    // An invisible creature goes to the layer that the current camera leaves out: the player's in
    // first person, that of the hands otherwise.
    const int layer = !isInvisible ? _layer : isFirstPerson ? Engine::Layer::Player : Engine::Layer::Hand;
    if (GetObject().RenderLayer() != layer) GetObject().SetRenderLayerOfTree(layer);
}

// --- The model's parts

Engine::Animator* EntityGo::Animator() const {
    return _animator.Get();
}

IHeadController* EntityGo::HeadController() const {
    return _headController.Get();
}

Engine::AudioSource* EntityGo::Sound() {
    // Looked up on first use and then kept; a model without a sound source is searched again on
    // each call.
    if (!_sound) _sound = GetObject().GetComponentInChildren<Engine::AudioSource>();
    return _sound.Get();
}

void EntityGo::PlaySound() {
    // A sound that is still playing isn't started over.
    if (Sound() && !_sound->IsPlaying()) _sound->Play();
}

// --- For developers

void EntityGo::ToggleSpawn() {
    std::atomic<bool>& disabled = IServiceLocator::Current().SpawnManager()->DisableSpawn;
    disabled = !disabled;
    DebugVantor::Log(fmt::format("[EntityGo] - Disable Spawn Toggled: {0}", disabled.load()));
}

void EntityGo::KillAllButThis() const {
    SpawnManagerBase& spawner = *IServiceLocator::Current().SpawnManager();
    for (Cubora::Entity* entity : spawner.Entities())
        if (entity != _entity) spawner.DisposeEntity(entity->Chunk(), entity);
}

void EntityGo::ShowHealth() const {
    if (_livingCreature) DebugVantor::Log(fmt::format("[EntityGo] - ShowHealth: {0}", _livingCreature->CurHealth()));
}

void EntityGo::SetPositionFromGO() {
    // Runs against the usual direction: here the entity takes the view's position, where Place
    // moves the view to the entity.
    if (_entity) _entity->SetPosition(Position());
}

}  // namespace Vantor::Cubora
