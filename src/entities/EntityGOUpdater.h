#pragma once

#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/Component.h"

namespace Vantor::Cubora {

class EntityGo;

// Updates all views of entities from one place, and gives back those that have lost their entity. The game's scene has
// one.
class EntityGOUpdater : public Engine::Component {
public:
    // Those that are out of their pool.
    static inline std::unordered_set<EntityGo*> ActiveItems;

    void OnCreate() override { ActiveItems.clear(); }
    void OnUpdate() override;

private:
    void CheckOrphans();

    std::vector<EntityGo*> _walked;
    // The tick of the last check, and how many checks in a row have found each view alone.
    int64_t _lastLog = 0;
    std::unordered_map<EntityGo*, int> _blacklist;
};

}  // namespace Vantor::Cubora
