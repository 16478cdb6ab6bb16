#pragma once
#include <string>
#include <vector>

#include "shared/types/EnchantmentType.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class ILocalizationController;

// What blocks and enchantments are called in commands: their English names, in every language.
struct ConsoleNames {
    struct BlockName {
        std::string Name;
        ItemId Id;
        uint8_t Decor;
    };

    struct EnchantName {
        std::string Name;
        EnchantmentType Type;
    };

    explicit ConsoleNames(const ILocalizationController& texts);

    // By kind, then by decor; of a kind's equal names the first.
    std::vector<BlockName> Blocks;
    std::vector<EnchantName> Enchants;
};

}  // namespace Vantor::Cubora
