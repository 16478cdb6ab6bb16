/*
 * Queues scene changes for the main loop and searches the live tree of objects. A load only adds
 * an entry to the loop's `loads`, so the caller carries on in the old scene. Searches walk down
 * from the roots through active objects, and the activation number decides between several
 * matches.
 */
#include "engine/core/Scenes.h"

#include "engine/core/Loop.h"

namespace Engine::Scenes {

void Load(const std::string& name, LoadMode mode) {
    AssertMainThread();
    Loop::Get().loads.push_back({name, mode, nullptr});
}

void Load(int index) {
    static const char* const names[]{"Start", "Menu", "Main"};
    if (index < 0 || index > 2) return Log::Error("There is no scene of number " + std::to_string(index));
    Load(names[index]);
}

std::shared_ptr<SceneLoad> LoadInBackground(const std::string& name) {
    AssertMainThread();
    auto load = std::make_shared<SceneLoad>();
    load->scene = name;
    Loop::Get().loads.push_back({name, LoadMode::Single, load});
    return load;
}

const std::string& ActiveName() {
    return Loop::Get().sceneName;
}

Event<const std::string&, LoadMode>& Loaded() {
    static Event<const std::string&, LoadMode> loaded;
    return loaded;
}

Event<>& Reset() {
    static Event<> reset;
    return reset;
}

std::vector<SceneObject*> Roots() {
    return Loop::Get().roots;
}

void DestroyAllRoots() {
    // The front is read afresh on each pass, so the loop ends only because DestroyNow takes the
    // root out of the list. Loads are cleared afterwards, which also drops those queued by hooks
    // during the destruction.
    Loop& loop = Loop::Get();
    while (!loop.roots.empty()) DestroyNow(loop.roots.front());
    loop.loads.clear();
    loop.sceneName.clear();
    Reset().Raise();
}

static void Visit(SceneObject& object, const std::function<void(SceneObject&)>& visit) {
    if (!object.ActiveInHierarchy() || object.Dying()) return;
    visit(object);
    auto& children = object.GetTransform().Children();
    // Goes by index and reads the size each time, as `visit` may add children and move the
    // vector's storage.
    for (size_t i = 0; i < children.size(); i++) Visit(children[i]->GetObject(), visit);
}

void VisitActive(const std::function<void(SceneObject&)>& visit) {
    // Walks a copy, since a visit may add or remove roots.
    for (SceneObject* root : std::vector(Loop::Get().roots)) Visit(*root, visit);
}

Ref<SceneObject> Find(const std::string& nameOrPath) {
    // "a/b/c" looks for active objects named "a", then for "b/c" below each.
    size_t slash = nameOrPath.find('/');
    std::string name = nameOrPath.substr(0, slash);
    SceneObject* found = nullptr;
    uint64_t latest = 0;
    VisitActive([&](SceneObject& object) {
        if (object.Name() != name) return;
        SceneObject* match = &object;
        if (slash != std::string::npos) {
            Transform* below = object.GetTransform().Find(nameOrPath.substr(slash + 1));
            match = below ? &below->GetObject() : nullptr;
        }
        if (!match || !match->ActiveInHierarchy() || match->Activation() < latest) return;
        found = match;
        latest = match->Activation();
    });
    return found;
}

}  // namespace Engine::Scenes
