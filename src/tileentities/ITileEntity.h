#pragma once

#include <string>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;

// What a block keeps beyond its cell.
class ITileEntity {
public:
    virtual ~ITileEntity() = default;

    // Shown on its panel; may be empty.
    virtual std::string TileName() const = 0;
    virtual Vector3i WorldPos() const = 0;
    // Claims it for a player, where the kind allows it.
    virtual bool Lock(IPlayerController* playerController) = 0;
};

}  // namespace Vantor::Cubora
