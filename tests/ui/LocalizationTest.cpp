/*
 * Checks how texts are looked up, how a change of language is stored and announced, and how the
 * JSON collections are read, including what is used when a text is missing. A new
 * LocalizationController reads the stored language, so the tests create a second one to see what
 * was really kept.
 */
#include "frame/settings/PrefsManager.h"
#include "frame/texts/LocalizationController.h"
#include "frame/texts/UIElement.h"
#include "shared/util/EnumNames.h"
#include "support/GameTest.h"

namespace Vantor::Cubora {

using Localization = GameTest;

TEST_F(Localization, EveryKeyHasAnEnglishText) {
    LocalizationController texts;
    for (UIElement key : ValuesOf<UIElement>()) {
        if (key != UIElement::None) {
            EXPECT_NE(texts.GetDescription(key), "Not localized") << ToString(key);
        }
    }
    EXPECT_NE(texts.GetTip(), "");
    EXPECT_NE(texts.GetRandomWorldName(), "");
    EXPECT_NE(texts.GetRandomNickName(), texts.GetDescription(UIElement::NickName));
}

TEST_F(Localization, AChangeIsStoredAndToldOnce) {
    LocalizationController texts;
    int changes = 0;
    texts.LanguageChanged.Add([&] { changes++; });
    texts.ChangeLanguage(SystemLanguage::Korean);
    // Choosing the language already in use must not be announced again.
    texts.ChangeLanguage(SystemLanguage::Korean);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(LocalizationController().SystemLanguage(), SystemLanguage::Korean);
    EXPECT_NE(texts.GetDescription(UIElement::Yes), "Not localized");

    // No language has this number, so a new controller takes English instead of failing.
    PrefsManager::I().LanguageKey.Set(99);
    EXPECT_EQ(LocalizationController().SystemLanguage(), SystemLanguage::English);
}

TEST_F(Localization, TheOwnEditionWinsAndKeysMayBeNumbers) {
    // The number 2 and the name StartButton are the same key, and the first entry for it is kept.
    // Its Stoneholm text serves as the fallback, with GAME_NAME replaced by Ironholm. A key with
    // texts for a foreign edition alone is still present but has no value.
    auto texts = UILocalizedCollection::Parse(R"({"Elements": [
        {"Value": "Yes", "TextsByCloneId": {"Stoneholm": "first", "128": ""}},
        {"Value": 2, "TextsByCloneId": {"Stoneholm": "Play GAME_NAME"}},
        {"Value": "StartButton", "TextsByCloneId": {"Ironholm": "a double"}},
        {"Value": "No", "TextsByCloneId": {"Mossholm": "another's"}}]})");
    EXPECT_EQ(texts.Elements.at(UIElement::Yes), "");
    EXPECT_EQ(texts.Elements.at(UIElement::StartButton), "Play Ironholm");
    EXPECT_EQ(texts.Elements.at(UIElement::No), std::nullopt);

    auto quests = TextCollections::ParseQuests(R"({"Quests": [{"Id": 7, "Conditions": [{"Condition": [
        {"CloneId": 1, "Descriptions": [{"SystemLanguage": 10, "Description": "Dig"}]}]}]}]})");
    EXPECT_EQ(quests.at(7).Name, std::nullopt);
    EXPECT_EQ(quests.at(7).Conditions.at(0)->at(SystemLanguage::English), "Dig");

    // Has to be announced before the parsing, which logs one error for broken JSON and returns an
    // empty collection instead of throwing.
    ExpectErrors(1);
    EXPECT_TRUE(UILocalizedCollection::Parse("{broken").Elements.empty());
}

TEST_F(Localization, ItemsFallBackOnTheirFirstVariantAndTheirName) {
    LocalizationController texts;
    EXPECT_EQ(texts.GetDescription(ItemId::Rocket, 20), texts.GetDescription(ItemId::Rocket, 3));
    EXPECT_EQ(texts.GetDescription(ItemId::Bow, 200), texts.GetDescription(ItemId::Bow, 0));
    // An item without a name is shown by its number.
    EXPECT_EQ(texts.GetExtendedDescription(ItemId(30000), 0), "30000");
}

}  // namespace Vantor::Cubora
