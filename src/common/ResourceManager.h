#pragma once
#include <map>
#include <string>
#include <unordered_map>

#include "engine/graphics/Sprite.h"
#include "entities/CreatureInfo.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

// The pictures of items and clouds, and the numbers of every kind of entity: read once, then shared by all who ask.
class ResourceManager {
public:
    // Throws for a damaged resource.
    ResourceManager();

    // Null, with a line in the log, when there is none.
    Engine::Ref<Engine::Sprite> GetItemIcon(ItemId itemId, uint8_t decorId) const;
    Engine::Ref<Engine::Sprite> GetCloudSprite(int number) const;
    // Any thread. Throws std::out_of_range for a kind without settings.
    const CreatureInfo& GetInfo(EntityId entityId) const;

private:
    using Sprites = std::unordered_map<std::string, Engine::Ref<Engine::Sprite>>;
    static Sprites ReadAtlas(const std::string& name);
    void LoadEntities();

    Sprites _items1, _items2, _items4, _clouds;
    std::map<EntityId, std::map<CloneId, CreatureInfo>> _entitySettings;
};

}  // namespace Vantor::Cubora
