#pragma once

namespace Vantor::Cubora {

// A piece of furniture that was made out of blocks.
struct FurnitureInfo {
    int BlocksCount() const;
};

}  // namespace Vantor::Cubora
