#pragma once
#include "tools/structures/BaseGenerator.h"

// The structures that are part of the program.
namespace Vantor::Cubora {

// Planted fields, a small and a large one.
struct FieldGenerator : BaseGenerator {
    FieldGenerator();
};

// A village well with a roof.
struct WellGenerator : BaseGenerator {
    WellGenerator();
};

// An open house with railings and a glass roof.
struct GardenHouseGenerator : BaseGenerator {
    GardenHouseGenerator();
};

}  // namespace Vantor::Cubora
