#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/core/SceneObject.h"

namespace Engine {

enum class LoadMode { Single, Additive };

// A load in the background. Progress stops at 0.9 until activation is allowed. Routines can wait for it.
struct SceneLoad : KeepWaiting {
    std::string scene;
    float progress = 0;
    bool allowActivation = true;
    bool done = false;
    bool Waiting() const override { return !done; }
};

namespace Scenes {
// The switch happens at the end of the frame, after the caller's remaining lines.
void Load(const std::string& name, LoadMode mode = LoadMode::Single);
void Load(int index);
std::shared_ptr<SceneLoad> LoadInBackground(const std::string& name);
const std::string& ActiveName();
Event<const std::string&, LoadMode>& Loaded();

std::vector<SceneObject*> Roots();
// Every root, kept ones too: for a clean second start inside one process.
void DestroyAllRoots();
// Raised by DestroyAllRoots: single-instance components clear their "already destroyed" marks.
Event<>& Reset();

// Active objects only; of several matches the most recently activated wins. Paths "a/b" may start at any depth.
Ref<SceneObject> Find(const std::string& nameOrPath);
void VisitActive(const std::function<void(SceneObject&)>& visit);
template <class T>
std::vector<Ref<T>> FindAll();
template <class T>
Ref<T> FindFirst();
}  // namespace Scenes

template <class T>
std::vector<Ref<T>> Scenes::FindAll() {
    std::vector<Ref<T>> found;
    VisitActive([&](SceneObject& object) {
        for (auto& match : object.GetComponents<T>()) found.push_back(std::move(match));
    });
    return found;
}

template <class T>
Ref<T> Scenes::FindFirst() {
    Ref<T> found;
    uint64_t latest = 0;
    VisitActive([&](SceneObject& object) {
        if (object.Activation() < latest) return;
        if (auto match = object.GetComponent<T>()) {
            found = std::move(match);
            latest = object.Activation();
        }
    });
    return found;
}

}  // namespace Engine
