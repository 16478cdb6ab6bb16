/*
 * Loads the sprites of four atlases and the settings of entities into maps in the constructor;
 * afterwards the maps are only read. Item icons are found by a text key built from item and decor,
 * with furniture handed on to its own manager. Settings are kept by kind and then by edition, and
 * GetInfo picks the edition that applies.
 */
#include "common/ResourceManager.h"

#include <filesystem>

#include "engine/resources/Assets.h"
#include "engine/text/LowerCase.h"
#include "entities/catalogue/Rocket.h"
#include "frame/DebugVantor.h"
#include "frame/records/FixedConstants.h"
#include "frame/services/IServiceLocator.h"
#include "furniture/FurnitureManager.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

ResourceManager::ResourceManager() {
    _items1 = ReadAtlas("ItemsAtlas2");
    _items2 = ReadAtlas("ItemsAtlas");
    _items4 = ReadAtlas("ItemsAtlas3");
    _clouds = ReadAtlas("CloudAtlas");
    LoadEntities();
}

ResourceManager::Sprites ResourceManager::ReadAtlas(const std::string& name) {
    Sprites sprites;
    auto atlas = Engine::Assets::Load<Engine::Atlas>("Art/Atlases/" + name);
    // A missing atlas isn't an error: its map stays empty and the lookups go on to their
    // fallbacks.
    if (!atlas) return sprites;
    for (const auto& sprite : atlas->Sprites()) {
        if (!sprites.emplace(sprite->name, sprite).second)
            throw std::runtime_error("The atlas " + name + " has two sprites " + sprite->name);
    }
    return sprites;
}

void ResourceManager::LoadEntities() {
    std::map<std::string, EntityId> kinds;
    // Lower case on both sides lets a file's name differ from the kind's name in case.
    for (EntityId id : ValuesOf<EntityId>()) kinds.emplace(Engine::LowerCase(ToString(id)), id);

    for (const std::string& path : Engine::Assets::NamesIn("EntitySettings", typeid(Engine::FileAsset))) {
        auto kind = kinds.find(Engine::LowerCase(std::filesystem::path(path).stem().string()));
        if (kind == kinds.end()) throw std::runtime_error("No kind of entity has the name of " + path);
        try {
            auto settings = CreatureInfo::ReadEditions(*Engine::Assets::LoadText(path));
            // A second file for the same kind is refused here. The throw is inside the try, so the
            // handler below adds the path to its message.
            if (!_entitySettings.emplace(kind->second, std::move(settings)).second)
                throw std::runtime_error("they are there twice");
        } catch (const std::runtime_error& error) {
            throw std::runtime_error("The settings " + path + " are damaged: " + error.what());
        }
    }
}

Engine::Ref<Engine::Sprite> ResourceManager::GetItemIcon(ItemId itemId, uint8_t decorId) const {
    // Wraps the decor into the range of colours, so that higher values reuse the same icons.
    if (itemId == ItemId::Rocket) decorId %= Rocket::RocketColors;
    std::string key = std::to_string(static_cast<int>(itemId));
    // Item 12 with decor 3 gives "12_3", with decor 0 just "12". The first atlas in the loop that
    // has the key wins.
    if (decorId != 0) key += "_" + std::to_string(decorId);
    for (const Sprites* sprites : {&_items1, &_items2, &_items4})
        if (auto found = sprites->find(key); found != sprites->end()) return found->second;
    // The plain item may also be filed with an explicit zero, as "12_0", but that is sought in
    // this one atlas only.
    if (decorId == 0)
        if (auto found = _items2.find(key + "_0"); found != _items2.end()) return found->second;

    if (itemId == ItemId::Furniture) {
        // Any link may be absent, the locator, the manager or the item; the result is then null.
        const IServiceLocator* locator = IServiceLocator::Instance();
        FurnitureManager* furniture = locator ? locator->FurnitureManager() : nullptr;
        auto item = furniture ? ItemSet::GetItem(itemId, decorId) : nullptr;
        return item ? furniture->GetFurnitureSprite(*item) : nullptr;
    }
    DebugVantor::LogWarning("Can't find icon of " + ToString(itemId) + " (" + std::to_string(decorId) + ")!");
    return nullptr;
}

Engine::Ref<Engine::Sprite> ResourceManager::GetCloudSprite(int number) const {
    auto found = _clouds.find("CloudAtlas_" + std::to_string(number));
    return found == _clouds.end() ? nullptr : found->second;
}

const CreatureInfo& ResourceManager::GetInfo(EntityId entityId) const {
    // The reference stays valid as long as the manager lives, since nothing changes the map after
    // construction.
    const auto& editions = _entitySettings.at(entityId);
    auto own = editions.find(Constants::CLONE);
    // Without an entry for the running edition the Stoneholm one serves; when that is absent too,
    // at() throws.
    return own == editions.end() ? editions.at(CloneId::Stoneholm) : own->second;
}

}  // namespace Vantor::Cubora
