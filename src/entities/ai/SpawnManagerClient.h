#pragma once
#include "entities/ai/SpawnManagerBase.h"

namespace Vantor::Cubora {

// The game's own.
class SpawnManagerClient : public SpawnManagerBase {
public:
    SpawnManagerClient();
    const std::vector<Entity*>& Entities() const override;
    bool SpawnEntity(Chunk* chunk, const EntityData& entityData, bool dummy, bool repeatableMode, bool forced,
                     bool sendAnalytics) override;
};

}  // namespace Vantor::Cubora
