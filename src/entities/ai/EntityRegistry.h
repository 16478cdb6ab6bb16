#pragma once

#include <functional>
#include <mutex>
#include <unordered_set>
#include <vector>

#include "common/LockExtensions.h"
#include "shared/types/Guid.h"

namespace Vantor::Cubora {

class Entity;

// The live entities, in the order of their coming. It may change while it is walked: who was removed is passed over at
// once, and who was added is met after the next Save.
class EntityRegistry {
public:
    // Both return whether they changed anything.
    bool Add(Entity* entity);
    bool Remove(Entity* entity);
    // Not during a walk. `onAdded` is told of each newcomer.
    void Save(const std::function<void(Entity&)>& onAdded);
    void Clear();

    // Also those that wait for the next Save.
    int Count() const { return static_cast<int>(_members.size()); }
    bool Contains(Entity* entity) const { return _members.contains(entity); }
    std::vector<Entity*> WithNewcomers() const;
    // Null without one.
    Entity* Find(const Orbweave::Guid& guid) const;

    struct End {};
    class Iterator {
    public:
        explicit Iterator(const std::vector<Entity*>& list) : _list(list) { SkipRemoved(); }
        Entity* operator*() const { return _list[_index]; }
        void operator++() {
            _index++;
            SkipRemoved();
        }
        bool operator==(End) const { return _index >= _list.size(); }

    private:
        void SkipRemoved() {
            while (_index < _list.size() && !_list[_index]) _index++;
        }

        const std::vector<Entity*>& _list;
        size_t _index = 0;
    };
    Iterator begin() const { return Iterator(_saved); }
    End end() const { return {}; }

private:
    std::vector<Entity*> _saved;  // null for the removed
    std::vector<Entity*> _added;
    std::unordered_set<Entity*> _members;
};

// The live entities, which no other thread changes while this exists.
class LockedEntities {
public:
    LockedEntities(const EntityRegistry& entities, TimedLock& lock) : _guard(lock), _entities(entities) {}

    EntityRegistry::Iterator begin() const { return _entities.begin(); }
    EntityRegistry::End end() const { return {}; }
    int Count() const { return _entities.Count(); }
    // A copy, which is not locked by itself.
    std::vector<Entity*> WithNewcomers() const { return _entities.WithNewcomers(); }

private:
    std::lock_guard<TimedLock> _guard;
    const EntityRegistry& _entities;
};

}  // namespace Vantor::Cubora
