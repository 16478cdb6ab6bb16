#pragma once
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "shared/types/BiomeId.h"

// The tables that tell what is in the bundles of sounds and music.
namespace Vantor::Cubora {

// What the rows of all tables have.
struct ClipRow {
    int32_t Id = 0;
    std::string ClipPath;  // in the table's bundle
    int32_t Version = 0;
    uint32_t CloneId = 0;  // the editions that use the row, as bits
    std::string SortingIndex;

    bool IsOfThisEdition() const;
    void Fields(Engine::FieldList& fields);
};

struct SoundPackMapData : ClipRow {
    std::string ClipType;  // the name by which the game plays it
    void Fields(Engine::FieldList& fields);
};

struct BiomeMusicPackMapData : ClipRow {
    uint64_t BiomeId1 = 0, BiomeId2 = 0, BiomeId3 = 0, BiomeId4 = 0;  // a bit for each biome

    bool Serves(Orbweave::BiomeId biome) const;
    void Fields(Engine::FieldList& fields);
};

struct BackgroundMusicPackMapData : ClipRow {
    bool EnabledForMinigames = false;
    void Fields(Engine::FieldList& fields);
};

template <class Row>
class PackMap : public Engine::Component {
public:
    std::vector<Row> Datas;
    void Fields(Engine::FieldList& fields) override { fields("Datas", Datas); }
};

using SoundPackMap = PackMap<SoundPackMapData>;
using BiomeMusicPackMap = PackMap<BiomeMusicPackMapData>;
using BackgroundMusicPackMap = PackMap<BackgroundMusicPackMapData>;

}  // namespace Vantor::Cubora
