#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Vantor::Cubora {

class Blueprint;

// The bytes of an older ".bp" file: size, cells and named tags, low byte first, mostly packed in chunks. It has no
// name and no local id, and no room for the last two bytes of a cell. The game only reads such files.
namespace LegacyBlueprintFile {

constexpr const char *SharedInfoTag = "SharedInfo", *SharedInfoCategoryTag = "SharedInfoCategory",
                     *SharedInfoCategoryIndexTag = "SharedInfoCategoryIndex", *BpIdTag = "BpId", *IsFreeTag = "FreeTag",
                     *IconDigestTag = "IconDigestTag";

std::vector<uint8_t> Serialize(const Blueprint& blueprint);  // spare
// Packed or not. Throws for damaged bytes.
void LoadLegacy(std::span<const uint8_t> file, Blueprint& blueprint);
std::shared_ptr<Blueprint> LegacyClone(const Blueprint& blueprint);  // spare

}  // namespace LegacyBlueprintFile

}  // namespace Vantor::Cubora
