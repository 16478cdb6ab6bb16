#pragma once

namespace Vantor::Cubora {

// Where the world's chunks come from.
class IGenerator {
public:
    virtual ~IGenerator() = default;
};

}  // namespace Vantor::Cubora
