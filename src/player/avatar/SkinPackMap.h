#pragma once
#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace Vantor::Cubora {

struct SkinPackMapData {
    std::string Name;
    int32_t Id = 0;
    int32_t Gender = 0;
    Engine::Color32 HairColor;
    // Names of assets in the same bundle.
    std::string TexturePath, SpritePath, ExportSpritePath;
    int32_t Version = 0;

    void Fields(Engine::FieldList& fields);
};

// The list of all skins: the asset "SkinPackMap" of their bundle.
class SkinPackMap : public Engine::Component {
public:
    std::vector<SkinPackMapData> Datas;

    void Fields(Engine::FieldList& fields) override { fields("Datas", Datas); }
};

}  // namespace Vantor::Cubora
