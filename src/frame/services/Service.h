#pragma once
#include <atomic>
#include <memory>
#include <utility>
#include <vector>

#include "frame/services/ServicePtr.h"

namespace Vantor::Cubora {

// The services of one scope; they end together, the last made first.
class ServiceScope {
public:
    void Clear();

private:
    template <class T>
    friend class Service;
    struct Entry {
        void* service;
        void (*clear)(void* service);
    };
    std::vector<Entry> _made;
};

// A place for one service. The main thread fills it; any thread reads it.
template <class T>
class Service {
public:
    explicit Service(ServiceScope& scope) : _scope(scope) {}

    Service& operator=(std::shared_ptr<T> service) {
        Exchange(std::move(service));
        return *this;
    }
    // Returns the one before.
    std::shared_ptr<T> Exchange(std::shared_ptr<T> service) {
        Put(service.get());
        return std::exchange(_owner, std::move(service));
    }
    // One that a scene owns.
    void Refer(T* service) { Put(service); }
    operator T*() const { return _pointer.load(std::memory_order_acquire); }
    operator ServicePtr<T>() const { return static_cast<T*>(*this); }
    ServicePtr<T> operator->() const { return static_cast<T*>(*this); }

private:
    void Put(T* service) {
        if (!*this && service) _scope._made.push_back({this, &Service::Clear});
        _pointer.store(service, std::memory_order_release);
    }
    static void Clear(void* service) {
        auto self = static_cast<Service*>(service);
        self->_pointer.store(nullptr, std::memory_order_release);
        auto owner = std::move(self->_owner);  // meets the locator without it
    }

    ServiceScope& _scope;
    std::shared_ptr<T> _owner;
    std::atomic<T*> _pointer{nullptr};
};

}  // namespace Vantor::Cubora
