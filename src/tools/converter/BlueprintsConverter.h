#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "tools/converter/CompassController.h"

namespace Vantor::Cubora {

class Blueprint;

// Makes blueprints of structures that web pages show layer by layer. A page names a script, the layer map:
//
//     var LayerMap = {"1": [{"x": 10, "y": 30, "h": "Oak Wood Plank"}, …], "2": …}
//
// Layers count from the ground up; x and y say where on the page a block is drawn, north at the top unless the page's
// compass says otherwise.
//
//     ./play --tool convert-blueprint PAGE [COMPASS]
class BlueprintsConverter {
public:
    static void Run(const std::vector<std::string>& arguments);

    struct Source {
        std::string Name, LayerMap;
        CompassController Compass;
    };
    // Of a page or a layer map; a page's script is beside it or in a folder there. Throws for a page without layers.
    static Source ReadFile(const std::string& path, std::optional<CompassController> compass = {});
    static Source ReadAddress(const std::string& address, std::optional<CompassController> compass = {});
    // Air for blocks with unknown names, which are logged.
    static std::shared_ptr<Blueprint> Process(const Source& source);
};

}  // namespace Vantor::Cubora
