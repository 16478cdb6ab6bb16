#pragma once

#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class Entity;
class IServiceLocator;

// The entities that a player may aim at: a single one, or those on show in the nine columns around a place.
//
//     candidates.Reset();
//     candidates.Set(position);
//     for (Entity* entity : candidates) ...
class EntityEnumerator {
public:
    explicit EntityEnumerator(IServiceLocator* container) : _container(container) {}

    void Reset();
    // Only the first since Reset counts.
    void Set(Entity& entity);
    void Set(Orbweave::Vector3i pos);
    // Leaves only those.
    template <class Predicate>
    void Filter(Predicate stays) {
        std::erase_if(_entities, [&](Entity* entity) { return !stays(*entity); });
    }

    auto begin() const { return _entities.begin(); }
    auto end() const { return _entities.end(); }

private:
    bool IsTarget(const Entity& entity) const;

    IServiceLocator* _container;
    bool _inited = false;
    std::vector<Entity*> _entities;
};

}  // namespace Vantor::Cubora
