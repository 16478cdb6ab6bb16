/*
 * Gives the item tests a small game to run in, made anew for each test. The locator answers for
 * settings, texts and game data with its own members, and a test changes these to change what the
 * items see. Make supplies items to work on.
 */
#pragma once

#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/util/EnumNames.h"
#include "support/EngineTest.h"
#include "support/FixedSettings.h"
#include "support/NoTexts.h"
#include "support/TestLocator.h"

namespace Vantor::Cubora {

// What items ask of the game: the setting of wear, the kind of world, and texts, each of which is its own key.
class ItemWorld : public EngineTest {
protected:
    struct Settings : FixedSettings {
        bool IsWearOn = true;

        bool ItemDurability() const override { return IsWearOn; }
    };

    struct Texts : NoTexts {
        std::string GetDescription(UIElement element, bool, const Engine::SceneObject*) const override {
            return ToString(element);
        }
        // The apple alone has a name that differs by language, so a test can tell whether the
        // English flag arrives.
        std::string GetDescription(ItemId id, uint8_t, bool english) const override {
            return id == ItemId::Apple && !english ? "Яблоко" : ToString(id);
        }
    };

    struct Locator : TestLocator {
        // Mutable, because the const accessors below hand out pointers through which a test may
        // change them.
        mutable ItemWorld::Settings Settings;
        mutable ItemWorld::Texts Texts;
        mutable Cubora::GameData Game;

        ServicePtr<IGameSettings> GameSettings() const override { return &Settings; }
        ServicePtr<ILocalizationController> LocalizationController() const override { return &Texts; }
        ServicePtr<Cubora::GameData> GameData() const override { return &Game; }
    };

    ItemWorld() {
        DebugVantor::Level = DebugVantor::LogLevel::All;
        // A fixed seed makes the random draws repeat from run to run.
        RandomManager::SetSeed(1);
    }

    // Works on a clone, so the shared template stays untouched. The enchantments are set as given,
    // without a check of compatibility or level, which lets tests build unusual items. The id must
    // have a template with decor 0, as the clone is used at once.
    static std::shared_ptr<Item> Make(ItemId id, std::vector<EnchantElement> enchantments = {}) {
        auto item = ItemSet::GetItemClone(id, 0);
        item->ItemProperties.Enchantment.Enchantments = std::move(enchantments);
        return item;
    }

    Locator locator;
};

}  // namespace Vantor::Cubora
