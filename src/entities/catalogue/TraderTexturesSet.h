/*
 * Pairs trader ids with textures in a plain list. Both types name their members to a FieldList
 * through Fields.
 */
#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Texture.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

struct TraderTextureData {
    // Stays NotSet in an entry whose trader was not filled in.
    Orbweave::EntityId TraderId = Orbweave::EntityId::NotSet;
    Engine::Ref<Engine::Texture> TraderTexture;
    void Fields(Engine::FieldList& fields) { fields("Trader", TraderId)("Texture", TraderTexture); }
};

// What grown traders of each trade wear.
class TraderTexturesSet : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("TradersTextures", TradersTextures); }
    std::vector<TraderTextureData> TradersTextures;
};

}  // namespace Vantor::Cubora
