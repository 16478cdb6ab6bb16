#pragma once
#include <string>

#include "tools/structures/BaseGenerator.h"

// A structure as the statements that build it cell by cell.
namespace Vantor::Cubora::StructureText {

// Keeps kind, decor, shape, directions and additional data of each cell, and no door.
std::string Write(const StructureData& structure);
// Reads what Write makes. Throws, and names the line, at anything else and at a cell that is missing.
StructureData Read(const std::string& text);

}  // namespace Vantor::Cubora::StructureText
