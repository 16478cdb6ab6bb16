#pragma once
#include <string>

namespace Vantor::Cubora {

// The furniture of one folder.
class FurnitureSerializer {
public:
    virtual ~FurnitureSerializer() = default;
    explicit FurnitureSerializer(const std::string& savePath);
};

}  // namespace Vantor::Cubora
