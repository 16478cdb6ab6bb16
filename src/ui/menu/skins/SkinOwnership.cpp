/*
 * Builds the lists of skins for one gender, with the catalogue or without it. Offered merges the
 * default skins with the catalogue and notes the owned ones in the preferences; Remembered
 * rebuilds a list from those notes when there is no catalogue.
 */
#include "ui/menu/skins/SkinOwnership.h"

#include <algorithm>
#include <tuple>

#include "engine/platform/Preferences.h"
#include "player/avatar/SkinId.h"

namespace Vantor::Cubora {

static std::vector<ShopSkin> DefaultSkinsOf(int gender) {
    std::vector<ShopSkin> skins;
    for (int index = 0; index < SkinOwnership::DefaultSkins; index++) {
        const std::string name = (gender == SkinId::Boy ? "DefaultBoy" : "DefaultGirl") + std::to_string(index);
        skins.push_back({.Name = name, .Gender = gender, .SkinIndex = index, .IsPurchased = true});
    }
    return skins;
}

std::string SkinOwnership::KeyOf(int gender, int index) {
    return (gender == SkinId::Boy ? "Man" : "Girl") + std::to_string(index);
}

void SkinOwnership::Remember(const ShopSkin& skin) {
    const std::string key = KeyOf(skin.Gender, skin.SkinIndex);
    // An existing key keeps its value, and nothing is written again.
    if (Engine::Preferences::Has(key)) return;
    Engine::Preferences::SetInt(key, 0);
    Engine::Preferences::Save();
}

std::vector<ShopSkin> SkinOwnership::Offered(const SkinsViewModel& catalogue, int gender) {
    std::vector<ShopSkin> listed = catalogue.Skins, skins = DefaultSkinsOf(gender);
    std::erase_if(listed, [gender](const ShopSkin& skin) { return skin.Gender != gender; });
    // True sorts before false here, and higher indexes before lower: a bought 7, a free 9 and a
    // priced 12 come out as 7, 9, 12.
    std::ranges::stable_sort(listed, std::greater(), [](const ShopSkin& skin) {
        return std::tuple(skin.IsPurchased, skin.Price <= 0, skin.SkinIndex);
    });
    for (const ShopSkin& skin : listed) {
        // A default skin that the catalogue lists too is dropped here, so that it appears once,
        // with the catalogue's data.
        std::erase_if(skins, [&](const ShopSkin& own) { return own.SkinIndex == skin.SkinIndex; });
        if (skin.IsPurchased || skin.Price == 0) Remember(skin);
    }
    skins.insert(skins.end(), listed.begin(), listed.end());
    return skins;
}

std::vector<ShopSkin> SkinOwnership::Remembered(const SkinsManager::Table& table, int gender) {
    std::vector<ShopSkin> skins = DefaultSkinsOf(gender);
    for (const auto& [index, skin] : table) {
        const std::string key = KeyOf(gender, index);
        // The default skins are in the list already, and a key counts as ownership while its value
        // is 0, as Remember writes it.
        if (index < DefaultSkins || !Engine::Preferences::Has(key) || Engine::Preferences::GetInt(key) != 0) continue;
        const auto preview = skin->Preview();
        skins.push_back(
            {.Name = preview ? preview->name : key, .Gender = gender, .SkinIndex = index, .IsPurchased = true});
    }
    return skins;
}

}  // namespace Vantor::Cubora
