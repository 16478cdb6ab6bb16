#pragma once
#include <atomic>
#include <mutex>

namespace Vantor::Cubora {

// Keeps the objects of which a run of the program has one each. They end with the engine.
class OncePerRun {
public:
    // Made on first use. Any thread.
    template <class T>
    static T& Get() {
        if (T* made = _instance<T>.load(std::memory_order_acquire)) return *made;
        std::lock_guard lock(Lock());
        if (!_instance<T>.load()) {
            _instance<T>.store(new T, std::memory_order_release);
            NoteMade(Drop<T>);
        }
        return *_instance<T>.load();
    }

    // These two while nobody uses the objects.
    template <class T>
    static void Drop() {
        delete _instance<T>.exchange(nullptr);
    }
    static void DropAll();

private:
    static std::recursive_mutex& Lock();
    static void NoteMade(void (*drop)());

    template <class T>
    static inline std::atomic<T*> _instance = nullptr;
};

}  // namespace Vantor::Cubora
