#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <mutex>
#include <string>

#include "engine/core/Log.h"
#include "engine/core/Scenes.h"
#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

// A component of which there is one, found in the loaded scenes or made at its first use: from the template with its
// name, else on an object of its own that survives scene changes. Once destroyed it doesn't come back, until all roots
// were destroyed for a clean second start.
//
//     class UIManager : public Singleton<UIManager> { public: static constexpr const char* SingletonName = "UIManager";
//     … };
template <class T>
class Singleton : public Engine::Component {
public:
    // Null once it was destroyed.
    static T* Instance() {
        State& state = GetState();
        if (state.shuttingDown) {
            Engine::Log::Warning(std::string("[Singleton] Instance '") + T::SingletonName +
                                 "' already destroyed. Returning null.");
            return nullptr;
        }
        std::lock_guard lock(state.lock);
        if (!state.instance) state.instance = Engine::Scenes::FindFirst<T>();
        if (!state.instance) state.instance = Make();
        return state.instance.Get();
    }
    void OnDestroy() override { GetState().shuttingDown = true; }

private:
    struct State {
        std::recursive_mutex lock;
        Engine::Ref<T> instance;
        bool shuttingDown = false;
        State() {
            Engine::Scenes::Reset().Add([this] {
                instance = nullptr;
                shuttingDown = false;
            });
        }
    };
    static State& GetState() {
        static State state;
        return state;
    }
    static Engine::Ref<T> Make() {
        if (auto copyOf = Engine::Assets::Load<Engine::SceneObject>(T::SingletonName)) {
            auto copy = Engine::Instantiate(*copyOf);
            copy->KeepAcrossScenes();
            return copy->template GetComponent<T>();
        }
        Engine::SceneObject* object = Engine::SceneObject::Create(std::string(T::SingletonName) + " (Singleton)");
        object->KeepAcrossScenes();
        return object->AddComponent<T>();
    }
};

}  // namespace Vantor::Cubora
