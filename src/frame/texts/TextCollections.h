#pragma once
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "frame/texts/SystemLanguage.h"
#include "frame/texts/UIElement.h"
#include "shared/types/ItemId.h"

// The text resources as they are kept in memory. Of each text's editions they hold the one that this build shows. A
// resource that is missing or can't be read gives an empty collection.

namespace Vantor::Cubora {

NAMED_ENUM(TipsElement, int32_t, OptionsGameView, OptionsGameGender, OptionsGameDifficultyLevel,
           OptionsControlSettingsSensitivity, OptionsControlSettingsInversion, OptionsControlSettingsLeftHand,
           OptionsControlSettingsAutoJump, OptionsGraphicRenderDistance, OptionsGraphicFieldOfView,
           OptionsGraphicTranspatentWater, OptionsGraphicAboutTranspatentWater, OptionsGraphicEnableWeather,
           OptionsGraphicAboutEnableWeather, PeaceDiffHungry, PeaceDiffHP, SwitchToPeace, PeaceDiffSpawn, EasyDiffSpawn,
           EasyDiffHungry, NormDiffSpawn, NormDiffHungy, HardDiffSpawn, HardDiffHungry, AboutWP, AboutChest, AboutStick,
           AboutTools, AboutSword, AboutArmor, AboutBed, SlainByServerPlayer)

struct UILocalizedCollection {
    // Without a value: it has no text for this edition.
    std::unordered_map<UIElement, std::optional<std::string>> Elements;

    static UILocalizedCollection Parse(const std::string& json);
};

struct LocalizedItemText {
    std::string Description;          // the name
    std::string ExtendedDescription;  // for the wiki
};

struct ItemsLocalizedCollection {
    // By decor. Without a value: it has no text for this edition.
    using Variants = std::map<uint8_t, std::optional<LocalizedItemText>>;
    std::unordered_map<Orbweave::ItemId, Variants> Items;

    static ItemsLocalizedCollection Parse(const std::string& json);
};

// One text in several languages.
using Translations = std::map<SystemLanguage, std::string>;

struct QuestTexts {
    // Without a value: it has no text for this edition.
    std::optional<Translations> Name, Description;
    std::vector<std::optional<Translations>> Conditions;
};

namespace TextCollections {
std::vector<Translations> ParseTips(const std::string& json);
std::vector<Translations> ParseWorldNames(const std::string& json);
std::vector<Translations> ParseNickNames(const std::string& json);
std::map<int32_t, QuestTexts> ParseQuests(const std::string& json);
}  // namespace TextCollections

}  // namespace Vantor::Cubora
