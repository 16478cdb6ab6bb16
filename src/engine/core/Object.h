#pragma once
#include <atomic>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <utility>

namespace Engine {

class Object;

struct MissingObject : std::runtime_error {
    using std::runtime_error::runtime_error;
};
[[noreturn]] void ThrowMissing();

// The pointed-to object, or an exception that callers log and survive.
template <class T>
T& Need(T* pointer) {
    if (!pointer) ThrowMissing();
    return *pointer;
}

// Outlives its object for as long as somebody refers to it.
struct ObjectHandle {
    std::atomic<int> holders{1};  // the object itself is one
    std::atomic<bool> alive{true};
    bool ownedByHolders = false;
    Object* object = nullptr;
    void Hold() { holders.fetch_add(1, std::memory_order_relaxed); }
    void Release();
};

// Whatever can be destroyed while others still refer to it: scene objects, components, textures, meshes, materials.
class Object {
public:
    Object() : Object(false) {}
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    bool Alive() const { return _handle->alive.load(std::memory_order_acquire); }
    ObjectHandle* Handle() const { return _handle; }

protected:
    explicit Object(bool ownedByHolders);
    // From here on every reference reads null.
    void MarkDead() { _handle->alive.store(false, std::memory_order_release); }

private:
    friend struct ObjectHandle;
    // Called when the last reference is gone; objects without another owner free themselves.
    virtual void OnUnreferenced() {}

    ObjectHandle* _handle;
};

// Refers to an object and reads as null once it is destroyed. Any thread may test it; only the main thread follows it.
// T may also be an interface that the object implements.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* pointer) : _pointer(pointer) {
        if (!pointer) return;
        if constexpr (std::is_convertible_v<T*, const Object*>) {
            _handle = static_cast<const Object*>(pointer)->Handle();
        } else {
            _handle = Need(dynamic_cast<const Object*>(pointer)).Handle();
        }
        _handle->Hold();
    }
    Ref(const Ref& other) : _pointer(other._pointer), _handle(other._handle) {
        if (_handle) _handle->Hold();
    }
    Ref(Ref&& other) noexcept
        : _pointer(std::exchange(other._pointer, nullptr)), _handle(std::exchange(other._handle, nullptr)) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.Get())) {}
    ~Ref() {
        if (_handle) _handle->Release();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(_pointer, other._pointer);
        std::swap(_handle, other._handle);
        return *this;
    }

    T* Get() const { return _handle && _handle->alive.load(std::memory_order_acquire) ? _pointer : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &Need(Get()); }
    T& operator*() const { return Need(Get()); }
    template <class U>
    Ref<U> As() const {
        return Ref<U>(dynamic_cast<U*>(Get()));
    }

    // Two references are equal when they were made for one object, also after its end; so is their hash.
    bool operator==(const Ref& other) const { return _handle == other._handle; }
    bool operator==(std::nullptr_t) const { return !Get(); }
    bool operator==(const T* pointer) const { return Get() == pointer; }

private:
    friend struct std::hash<Ref>;
    T* _pointer = nullptr;
    ObjectHandle* _handle = nullptr;
};

// An object that lives as long as somebody holds it, or until `Release` ends it for all: textures, sprites, meshes,
// materials, clips and other loaded data.
class Asset : public Object {
public:
    Asset() : Object(true) {}
    std::string name;
    // Ends the asset at once; every reference reads null from here on.
    void Release();

protected:
    // Frees what the asset holds. Main thread.
    virtual void OnRelease() {}

private:
    void OnUnreferenced() override;
};

template <class T, class... Args>
Ref<T> Make(Args&&... args) {
    return Ref<T>(new T(std::forward<Args>(args)...));
}

}  // namespace Engine

template <class T>
struct std::hash<Engine::Ref<T>> {
    size_t operator()(const Engine::Ref<T>& ref) const { return std::hash<const void*>()(ref._handle); }
};
