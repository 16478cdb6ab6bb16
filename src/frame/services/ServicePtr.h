#pragma once

namespace Engine {
[[noreturn]] void ThrowMissing();
}

namespace Vantor::Cubora {

// A service as the locator hands it out: it can be tested and passed on as a pointer, and following it throws
// Engine::MissingObject while there is none.
template <class T>
class ServicePtr {
public:
    ServicePtr(T* service = nullptr) : _service(service) {}

    T* Get() const { return _service; }
    operator T*() const { return _service; }
    T* operator->() const {
        if (!_service) Engine::ThrowMissing();
        return _service;
    }
    T& operator*() const { return *operator->(); }

private:
    T* _service;
};

}  // namespace Vantor::Cubora
