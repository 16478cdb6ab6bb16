#pragma once
#include <atomic>
#include <map>
#include <vector>

#include "common/bundles/AssetBundleType.h"
#include "engine/core/SceneObject.h"
#include "frame/events/Signal.h"
#include "frame/tasks/Task.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;

// The templates of what entities look like: the views that come with the game, and the models of each kind from the
// bundle of entities.
class TemplateManager : public Engine::Subscriber {
public:
    using Template = Engine::Ref<Engine::SceneObject>;

    TemplateManager(IServiceLocator* container, bool isPeer2PeerClient);
    virtual ~TemplateManager();

    // Reads the models before the first world asks for them, a kind a frame. They stay.
    static Engine::Routine ReadAhead();

    // The view of each kind. Main thread.
    virtual const std::map<EntityId, Template>& EntityTemplates() const { return _entityTemplates; }
    // The kind's models, one for each variant; none before the bundle is there. Any thread.
    virtual const std::vector<Template>& GetEntityTemplates(EntityId id) const;
    // The pools of all kinds are ready.
    BufferedSignal LoadCompleted;

private:
    // `dummy`: entities only follow what the host tells.
    static Engine::Routine Load(TemplateManager* self, bool dummy);
    void AddView(const Template& view, bool dummy);
    void OnBundleLoadingFinished(const BundleKey& key, bool success);
    void OnEjectedGame();

    IServiceLocator* _container;
    Task _load;
    std::map<EntityId, Template> _entityTemplates;
    std::map<EntityId, std::vector<Template>> _entitiesTemplates;
    std::atomic<bool> _areModelsFound{false};  // from then on they stay as they are
    bool _entitiesBundleEnded = false;         // loaded or not
};

}  // namespace Vantor::Cubora
