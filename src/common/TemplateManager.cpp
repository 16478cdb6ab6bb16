/*
 * Loads the templates of entity views and the models that go with them, spread over frames by the
 * coroutine Load. Load waits for the entities bundle, fills the model cache through
 * GetEntityTemplates, then registers each view, prepares its pool and fires LoadCompleted.
 * OnEjectedGame undoes all subscriptions and stops the coroutine; it serves both the ejection
 * signal and the destructor.
 */
#include "common/TemplateManager.h"

#include "common/bundles/AssetBundleManager.h"
#include "common/pools/IPoolManager.h"
#include "engine/resources/Assets.h"
#include "entities/EntityGo.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// Models are named after the edition that they were made for; the first edition's serve all others.
constexpr const char* MobVariants[] = {"Ironholm"};
constexpr const char* CommonVariant = "Skarn";

TemplateManager::TemplateManager(IServiceLocator* container, bool isPeer2PeerClient) : _container(container) {
    _container->EjectedGame().Subscribe(this, &TemplateManager::OnEjectedGame);
    _load = Task(Load(this, isPeer2PeerClient));
}

TemplateManager::~TemplateManager() {
    OnEjectedGame();
}

void TemplateManager::OnEjectedGame() {
    // A null container marks the work as done, so the destructor may follow an ejection without
    // harm.
    if (!_container) return;
    // Comes first, because the coroutine holds a bare pointer to this object and must not resume
    // once the cleanup has begun. It may be stopped while waiting for the bundle, which is why its
    // handler is removed here as well.
    _load.Dispose();
    _load = {};
    AssetBundleManager::Instance().BundleLoadingFinished.Remove(this, &TemplateManager::OnBundleLoadingFinished);
    _entitiesTemplates.clear();
    LoadCompleted.Clear();
    _container->EjectedGame().Unsubscribe(this, &TemplateManager::OnEjectedGame);
    _container = nullptr;
}

void TemplateManager::OnBundleLoadingFinished(const BundleKey& key, bool) {
    // Set for failure too, or Load would wait forever; Load itself checks afterwards whether the
    // bundle is there.
    if (key->Type == AssetBundleType::Entities) _entitiesBundleEnded = true;
}

Engine::Routine TemplateManager::Load(TemplateManager* self, bool dummy) {
    const auto templates = Engine::Assets::LoadFolder<Engine::SceneObject>("Mobs");
    co_yield Engine::NextFrame;

    AssetBundleManager& bundles = AssetBundleManager::Instance();
    if (!bundles.IsBundleLoaded(AssetBundleType::Entities)) {
        // Subscribed before the request, so that an end signalled within LoadBundle isn't missed.
        bundles.BundleLoadingFinished.Add(self, &TemplateManager::OnBundleLoadingFinished);
        bundles.LoadBundle(AssetBundleType::Entities);
        while (!self->_entitiesBundleEnded) co_yield Engine::NextFrame;
        bundles.BundleLoadingFinished.Remove(self, &TemplateManager::OnBundleLoadingFinished);
        // The world lives on with the views alone.
        if (!bundles.IsBundleLoaded(AssetBundleType::Entities))
            DebugVantor::LogError("The models of entities can't be loaded");
    }
    // The results are dropped; the calls only fill the cache, so that later requests needn't
    // search the bundle.
    for (EntityId id : ValuesOf<EntityId>()) self->GetEntityTemplates(id);

    for (const Template& view : templates) {
        const auto go = view->GetComponent<EntityGo>();
        if (!go) {
            DebugVantor::LogError("The template " + view->Name() + " is no view of an entity");
            continue;
        }
        // Stored before the pool is prepared, so the view stays known even if that fails. One
        // failing kind doesn't stop the others.
        self->_entityTemplates[go->Id] = view;
        try {
            Engine::Need(self->_container->PoolManager()).InitEntityCache(go->Id, dummy);
        } catch (const std::exception&) {
            DebugVantor::LogError("Failed to InitEntityCache(): id=" + ToString(go->Id));
            DebugVantor::LogException();
        }
        // One view per frame keeps the load from stalling the game.
        co_yield Engine::NextFrame;
    }
    // Also reached after a missing bundle or failed pools: it means that loading has ended, not
    // that everything is there.
    self->LoadCompleted.Fire();
}

std::vector<TemplateManager::Template> TemplateManager::GetEntityTemplates(EntityId id) {
    if (auto known = _entitiesTemplates.find(id); known != _entitiesTemplates.end()) return known->second;
    const AssetBundleManager& bundles = AssetBundleManager::Instance();
    // Not cached, so a request made too early doesn't hide the models that come with the bundle.
    if (!bundles.IsBundleLoaded(AssetBundleType::Entities)) return {};
    const std::string kind = ToString(id);
    auto find = [&](const char* variant) {
        return bundles.GetAssetFromBundle<Engine::SceneObject>(AssetBundleType::Entities,
                                                               "Entities/" + kind + "/" + variant + kind);
    };
    std::vector<Template> models;
    for (const char* variant : MobVariants) {
        Template model = find(variant);
        // For a kind named Cow, "Entities/Cow/IronholmCow" is tried first, then
        // "Entities/Cow/SkarnCow". With neither, the variant is left out.
        if (!model) model = find(CommonVariant);
        if (model) models.push_back(std::move(model));
    }
    // An empty list is cached too, so a kind without models is searched for only once. Callers get
    // a copy.
    return _entitiesTemplates[id] = std::move(models);
}

}  // namespace Vantor::Cubora
