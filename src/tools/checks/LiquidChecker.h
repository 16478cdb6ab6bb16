#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct XmlElement;

// Compares the water or the lava of the four columns around the world's origin with a record of it that is kept among
// the resources.
class LiquidChecker {
public:
    struct Liquid {
        Vector3i Position;
        int32_t Height = 0, Depth = 0, Additional = 0;

        void Fields(const XmlElement& fields);
    };
    struct LiquidXml {
        std::vector<Liquid> Liquids;

        void Fields(const XmlElement& fields);
        std::string ToXml() const;
    };

    // Only of water and lava. Each difference is an error in the log.
    static bool CheckLiquid(ItemId liquid);
    static bool CheckLiquid(ItemId liquid, const LiquidXml& record);
    // What is there now, as far as it is loaded.
    static LiquidXml Record(ItemId liquid);
    static void SaveLiquidBlocks(ItemId liquid, const std::filesystem::path& folder);
    // Fails without such a resource.
    static LiquidXml Load(ItemId liquid);

private:
    static std::string GetLiquidXmlPath(ItemId liquid);
};

}  // namespace Vantor::Cubora
