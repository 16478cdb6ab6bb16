#pragma once
#include <memory>
#include <vector>

namespace Vantor::Cubora {

class Item;

// Where the player works, for as long as its panel is open. What he lays there has left the backpack but is still his,
// and is saved with him: a kill leaves nobody to give it back.
class IStation {
public:
    virtual ~IStation() = default;
    virtual std::vector<std::shared_ptr<const Item>> LaidStacks() const = 0;
};

}  // namespace Vantor::Cubora
