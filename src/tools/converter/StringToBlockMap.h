#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "shared/types/BlockData.h"
#include "tools/converter/CompassController.h"

namespace Vantor::Cubora {

// The cells of blocks that a page names, as in "Oak Wood Stairs (East, Upside-down)". The order of words, their case
// and marks don't count. A name that isn't in the table may be that of an ItemId.
class StringToBlockMap {
public:
    explicit StringToBlockMap(const CompassController& compass);

    // Throws for a name that is neither. The halves of doors still have to be put together.
    BlockData Block(const std::string& element) const;
    // The words of a name in their order, in lower case.
    static std::string Normalize(std::string_view name);

private:
    std::unordered_map<std::string, BlockData> _data;
};

}  // namespace Vantor::Cubora
