#pragma once

#include <cstdint>

#include <functional>
#include "shared/types/EntityId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class IServiceLocator;

using namespace Orbweave;

class SpawnEgg {
public:
    // The creature in an egg; throws for an unknown decor.
    static EntityId GetEntityId(uint8_t decorId);
    // 255 for a kind without an egg.
    static uint8_t GetDecorId(EntityId entityId);
    // Any trade that a young trader may grow up to.
    static EntityId GetRandomTrader();
    // Whether players can have this egg; throws for an unknown decor.
    static bool IsDecorAllowed(uint8_t decorId);
    // Against the face with this normal, looking where `yaw` says; the callback hears of success.
    static void EggSpawn(uint8_t decorId, Vector3i position, float yaw, Vector3i normal,
                         const std::function<void()>& callback, IServiceLocator& container);
};

}  // namespace Vantor::Cubora
