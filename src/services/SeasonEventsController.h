#pragma once
#include "shared/types/Guid.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// What is special at some times of the year.
class SeasonEventsController {
public:
    virtual ~SeasonEventsController() = default;

    virtual void RegisterDropFromSave(ItemId itemId, uint8_t decorId, const Guid& guid, Vector3i worldPos) = 0;
};

}  // namespace Vantor::Cubora
