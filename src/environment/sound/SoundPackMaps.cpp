/*
 * Names the fields of the bundle tables for the engine and tells which edition and biomes a row is
 * meant for.
 */
#include "environment/sound/SoundPackMaps.h"

#include "frame/records/FixedConstants.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SoundPackMap);
REGISTER_COMPONENT(BiomeMusicPackMap);
REGISTER_COMPONENT(BackgroundMusicPackMap);

bool ClipRow::IsOfThisEdition() const {
    // One shared bit is enough: a CloneId of 6 matches 2 or 4 but not 1, and 0 matches nothing.
    return CloneId & static_cast<uint32_t>(Constants::CLONE);
}

void ClipRow::Fields(Engine::FieldList& fields) {
    fields("Id", Id)("ClipPath", ClipPath)("Version", Version)("CloneId", CloneId)("SortingIndex", SortingIndex);
}

void SoundPackMapData::Fields(Engine::FieldList& fields) {
    ClipRow::Fields(fields);
    fields("ClipType", ClipType);
}

bool BiomeMusicPackMapData::Serves(Orbweave::BiomeId biome) const {
    const uint64_t sets[] = {BiomeId1, BiomeId2, BiomeId3, BiomeId4};
    const auto id = static_cast<uint8_t>(biome);
    // The shift binds tighter than the &. Biome 70 is bit 6 of BiomeId2, and the highest id, 255,
    // is bit 63 of BiomeId4.
    return sets[id / 64] >> id % 64 & 1;
}

void BiomeMusicPackMapData::Fields(Engine::FieldList& fields) {
    ClipRow::Fields(fields);
    fields("BiomeId1", BiomeId1)("BiomeId2", BiomeId2)("BiomeId3", BiomeId3)("BiomeId4", BiomeId4);
}

void BackgroundMusicPackMapData::Fields(Engine::FieldList& fields) {
    ClipRow::Fields(fields);
    fields("EnabledForMinigames", EnabledForMinigames);
}

}  // namespace Vantor::Cubora
