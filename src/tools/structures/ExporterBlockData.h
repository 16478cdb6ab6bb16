#pragma once
#include <string>
#include <vector>

#include "shared/types/Vector3i.h"
#include "tools/structures/BaseGenerator.h"

namespace Vantor::Cubora {

// Makes templates of what was built in a world.
class ExporterBlockData {
public:
    // The cells from a corner on, to the east, upwards and to the north; void where nothing is loaded.
    static StructureData Read(Vector3i start, Vector3i size);

    // --- Developers' commands
    // World, file and size; then the corner, or else it is where the player stands, with the ground below him.
    static void RunExport(const std::vector<std::string>& arguments);
    // The text of a structure, the file to make of it, and the side that its door is on.
    static void RunCompile(const std::vector<std::string>& arguments);
};

}  // namespace Vantor::Cubora
