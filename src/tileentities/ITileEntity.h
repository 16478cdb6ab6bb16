#pragma once

#include <string>

namespace Vantor::Cubora {

// What a block keeps beyond its cell.
class ITileEntity {
public:
    virtual ~ITileEntity() = default;

    virtual std::string TileName() const = 0;
};

}  // namespace Vantor::Cubora
