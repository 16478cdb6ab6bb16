/*
 * Finds the views and the models of entities and keeps them by id. The constructor starts Load,
 * which spreads the work over frames: it waits for the bundle, collects the models, then registers
 * each view and has its pool prepared. LoadCompleted fires at the end, even if the bundle failed,
 * and until the models are complete GetEntityTemplates gives an empty list. Leaving the game stops
 * the loading and forgets the models.
 */
#include "entities/TemplateManager.h"

#include <fmt/format.h>

#include "common/bundles/AssetBundleManager.h"
#include "engine/core/Engine.h"
#include "engine/resources/Assets.h"
#include "entities/views/EntityGo.h"
#include "frame/DebugVantor.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/Clones.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// Models are named after the edition that they were made for; the first edition's serve all others.
constexpr CloneKind CommonVariant = CloneKind::Skarn;

// One model for each variant, with the common one in place of a missing one. If that is missing
// too, the variant is skipped, so the list can be shorter than MobVariants and a place in it
// doesn't tell the variant.
static std::vector<TemplateManager::Template> ModelsOf(EntityId id) {
    auto find = [id](CloneKind variant) {
        // The id stands twice: a pig of the common variant is sought as Entities/Pig/SkarnPig.
        const std::string name = fmt::format("Entities/{0}/{1}{0}", ToString(id), ToString(variant));
        return AssetBundleManager::Instance().GetAssetFromBundle<Engine::SceneObject>(AssetBundleType::Entities, name);
    };
    std::vector<TemplateManager::Template> models;
    for (CloneKind variant : Clones::MobVariants) {
        TemplateManager::Template model = find(variant);
        if (!model) model = find(CommonVariant);
        if (model) models.push_back(std::move(model));
    }
    return models;
}

TemplateManager::TemplateManager(IServiceLocator* container, bool isPeer2PeerClient) : _container(container) {
    _container->EjectedGame().Subscribe(this, &TemplateManager::OnEjectedGame);
    _load = Task(Load(this, isPeer2PeerClient));
}

TemplateManager::~TemplateManager() {
    OnEjectedGame();
}

void TemplateManager::OnEjectedGame() {
    // Stopped first, since the routine works on this object through a plain pointer and would go
    // on filling what is cleared below.
    _load.Dispose();
    DropSubscriptions();
    _areModelsFound = false;
    _entitiesTemplates.clear();
    LoadCompleted.Clear();
}

Engine::Routine TemplateManager::ReadAhead() {
    // The shared pointer keeps the manager of bundles alive while the routine sleeps between
    // frames.
    const auto bundles = AssetBundleManager::Instance().shared_from_this();
    if (!bundles->IsBundleLoaded(AssetBundleType::Entities)) bundles->LoadBundle(AssetBundleType::Entities);
    using enum AssetBundleManager::StateType;
    while (bundles->State() == Initializing || bundles->State() == Loading) co_yield Engine::NextFrame;
    for (EntityId id : ValuesOf<EntityId>()) {
        // Asked for each id, as the bundle may have failed to load or been unloaded during a
        // pause.
        if (!bundles->IsBundleLoaded(AssetBundleType::Entities)) co_return;
        // The models are not kept; looking them up is the whole point. Only ids that have some
        // cost a frame.
        if (!ModelsOf(id).empty()) co_yield Engine::NextFrame;
    }
}

Engine::Routine TemplateManager::Load(TemplateManager* self, bool dummy) {
    const auto views = Engine::Assets::LoadFolder<Engine::SceneObject>("Mobs");
    co_yield Engine::NextFrame;

    AssetBundleManager& bundles = AssetBundleManager::Instance();
    if (!bundles.IsBundleLoaded(AssetBundleType::Entities)) {
        // Subscribed before the loading starts, so that even an immediate end is noticed.
        bundles.BundleLoadingFinished.Add(self, &TemplateManager::OnBundleLoadingFinished);
        bundles.LoadBundle(AssetBundleType::Entities);
        while (!self->_entitiesBundleEnded) co_yield Engine::NextFrame;
    }
    const ThreadProcessor& processor = ThreadProcessor::Instance();
    double frameStart = Engine::Clock::Stopwatch();
    if (bundles.IsBundleLoaded(AssetBundleType::Entities)) {
        for (EntityId id : ValuesOf<EntityId>()) {
            self->_entitiesTemplates[id] = ModelsOf(id);
            // As many ids as the time budget allows share a frame; the clock starts anew after
            // each pause.
            if (processor.IsInBudget(frameStart)) continue;
            co_yield Engine::NextFrame;
            frameStart = Engine::Clock::Stopwatch();
        }
        // Set only after the last id, so nobody sees a half-filled table.
        self->_areModelsFound = true;
    }
    for (const Template& view : views) {
        self->AddView(view, dummy);
        if (processor.IsInBudget(frameStart)) continue;
        co_yield Engine::NextFrame;
        frameStart = Engine::Clock::Stopwatch();
    }
    self->LoadCompleted.Fire();
}

void TemplateManager::OnBundleLoadingFinished(const BundleKey& key, bool success) {
    // The event tells of other bundles too; only the one for entities ends the wait.
    if (key->AssetBundleType != AssetBundleType::Entities) return;
    AssetBundleManager::Instance().BundleLoadingFinished.Remove(this, &TemplateManager::OnBundleLoadingFinished);
    // Set on failure as well, or Load would wait for ever.
    _entitiesBundleEnded = true;
    // The world lives on with the views alone.
    if (!success) DebugVantor::LogError("The models of entities can't be loaded");
}

void TemplateManager::AddView(const Template& view, bool dummy) {
    const auto go = view->GetComponent<EntityGo>();
    // Without this component there is no id to register the view under, so it is reported and left
    // out.
    if (!go) return DebugVantor::LogError("The template " + view->Name() + " is no view of an entity");
    _entityTemplates[go->Id] = view;
    // Caught for each view, so one whose pool can't be prepared doesn't end the loading of the
    // rest.
    try {
        _container->PoolManager()->InitEntityCache(go->Id, dummy);
    } catch (const std::exception&) {
        DebugVantor::LogError("Failed to InitEntityCache(): id=" + ToString(go->Id));
        DebugVantor::LogException();
    }
}

// The reference points into the table, which is emptied when the game is left, so callers
// shouldn't keep it.
const std::vector<TemplateManager::Template>& TemplateManager::GetEntityTemplates(EntityId id) const {
    static const std::vector<Template> none;
    if (!_areModelsFound) return none;
    const auto known = _entitiesTemplates.find(id);
    return known == _entitiesTemplates.end() ? none : known->second;
}

}  // namespace Vantor::Cubora
