#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class Blueprint;

// The bytes of a ".bp2" file: what is known of the blueprint, then its cells as one LZ4 block.
namespace BlueprintFile {

constexpr int32_t Version = 3;

std::vector<uint8_t> Write(const Blueprint& blueprint);
// Any version. Throws for damaged bytes.
void Read(std::span<const uint8_t> bytes, Blueprint& blueprint);

// Whether an id may name a folder.
bool IsSafeId(std::string_view id);
// Throws for a size that no blueprint has.
void CheckSize(Orbweave::Vector3i size);

}  // namespace BlueprintFile

}  // namespace Vantor::Cubora
