/*
 * Keeps the entities in two lists, those already walkable and those waiting for the next Save,
 * with a set for quick membership tests. A member stands in exactly one of the lists.
 */
#include "entities/ai/EntityRegistry.h"

#include <algorithm>

#include "entities/Entity.h"

namespace Vantor::Cubora {

bool EntityRegistry::Add(Entity* entity) {
    if (!_members.insert(entity).second) return false;
    _added.push_back(entity);
    return true;
}

bool EntityRegistry::Remove(Entity* entity) {
    if (!_members.erase(entity)) return false;
    // An entity not found among the waiting must be in _saved, so the find succeeds. Its slot is
    // nulled instead of erased, which keeps the indices of running walks valid.
    if (!std::erase(_added, entity)) *std::ranges::find(_saved, entity) = nullptr;
    return true;
}

void EntityRegistry::Save(const std::function<void(Entity&)>& onAdded) {
    std::erase(_saved, nullptr);
    const size_t firstNew = _saved.size();
    _saved.insert(_saved.end(), _added.begin(), _added.end());
    _added.clear();
    // Goes by index and tests for null because onAdded may remove entities; those it adds wait in
    // _added.
    for (size_t i = firstNew; i < _saved.size(); i++)
        if (_saved[i]) onAdded(*_saved[i]);
}

std::vector<Entity*> EntityRegistry::WithNewcomers() const {
    std::vector<Entity*> all = _saved;
    std::erase(all, nullptr);
    all.insert(all.end(), _added.begin(), _added.end());
    return all;
}

Entity* EntityRegistry::Find(const Orbweave::Guid& guid) const {
    for (const auto* list : {&_saved, &_added})
        for (Entity* entity : *list)
            if (entity && entity->Guid() == guid) return entity;
    return nullptr;
}

void EntityRegistry::Clear() {
    _saved.clear();
    _added.clear();
    _members.clear();
}

}  // namespace Vantor::Cubora
