/*
 * Checks the game's localized texts and the text functions of the engine. A Library gathers what
 * one language says into a map from place to text, and the first test holds each available
 * language against the English map: equal size, no empty text, equal marks, and a glyph for each
 * character in the theme's fonts. The other tests restart the engine under several locales and
 * compare plural forms, decimal marks, search keys and upper case with fixed samples.
 */
#include <fmt/format.h>

#include <regex>
#include <set>

#include "engine/resources/Assets.h"
#include "engine/text/Font.h"
#include "engine/text/Language.h"
#include "engine/text/RichText.h"
#include "engine/ui/Theme.h"
#include "frame/texts/LanguageCode.h"
#include "frame/texts/LocalizationController.h"
#include "player/spare/NicknameInputFieldWrapper.h"
#include "shared/util/EnumNames.h"
#include "support/GameTest.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {
namespace {

std::string TextFile(const std::string& name) {
    // A file that can't be loaded counts as an empty string, which then goes to the parser.
    return Engine::Assets::LoadText("Localization/" + name).value_or("");
}

// Every text that a language has, by its place.
class Library {
public:
    explicit Library(SystemLanguage language) : _language(language) {
        for (const auto& [key, text] : UILocalizedCollection::Parse(TextFile("UI/" + ToString(language))).Elements)
            Texts[ToString(key)] = text.value_or("");
        for (const auto& [id, variants] :
             ItemsLocalizedCollection::Parse(TextFile("Items/" + ToString(language))).Items) {
            for (const auto& [decor, text] : variants) {
                Texts[fmt::format("item {} {}", int(id), decor)] = text.value().Description;
                Texts[fmt::format("about {} {}", int(id), decor)] = text.value().ExtendedDescription;
            }
        }
        // This parse is shared by all Library objects, as the quests come in every language at
        // once and Add picks the one needed.
        static const auto quests = TextCollections::ParseQuests(TextFile("questcollection"));
        for (const auto& [id, quest] : quests) {
            // The name gets index 0, the description 1 and the conditions follow from 2, so "quest
            // 7 2" is the first condition of quest 7.
            std::vector texts{quest.Name.value(), quest.Description.value()};
            for (const auto& condition : quest.Conditions) texts.push_back(condition.value());
            Add(fmt::format("quest {}", id), texts);
        }
        Add("tip", TextCollections::ParseTips(TextFile("tipscollection")));
        Add("world", TextCollections::ParseWorldNames(TextFile("worldnamescollection")));
        Add("nickname", TextCollections::ParseNickNames(TextFile("nicknamescollection")));
    }

    std::map<std::string, std::string> Texts;

private:
    void Add(const std::string& place, std::vector<Translations> texts) {
        for (size_t i = 0; i < texts.size(); i++) Texts[fmt::format("{} {}", place, i)] = texts[i][_language];
    }

    SystemLanguage _language;
};

// What the game fills in. Of a text with forms, the last serves all numbers.
std::multiset<std::string> MarksOf(const std::string& forms) {
    // Each alternative of the pattern needs one of these characters, NICKNAME its N, so texts
    // without them skip the slow regex.
    if (forms.find_first_of("{}%#_<N") == std::string::npos) return {};
    // The braced digit stands first, so "{0}" gives one mark and not two loose braces.
    static const std::regex mark(R"(\{\d\}|[{}%#<]|[A-Z]+_[A-Z]+|NICKNAME)");
    // Without a '|' rfind gives npos, and npos + 1 is 0, which keeps the whole text. The copy
    // needs a name because the token iterators point into it.
    const std::string text = forms.substr(forms.rfind('|') + 1);
    return {std::sregex_token_iterator(text.begin(), text.end(), mark), std::sregex_token_iterator()};
}

void ExpectGlyphs(const std::set<char16_t>& characters) {
    for (const Engine::Theme::Font& listed : Engine::Theme::Get().Fonts()) {
        Engine::Font& font = Engine::Font::Get(listed.name);
        for (char16_t c : characters) {
            EXPECT_TRUE(c == '\n' || font.Face(font.FaceFor(c))->GlyphOf(c))
                << listed.name << " lacks " << Engine::ToUtf8({&c, 1});
        }
    }
}

using Languages = GameTest;

TEST_F(Languages, EachHasEveryTextWithItsMarksAndGlyphs) {
    const Library english(SystemLanguage::English);
    for (SystemLanguage language : LocalizationController::AvailableLanguages) {
        SCOPED_TRACE(ToString(language));
        Library own(language);
        // The sizes are compared before the loop, because looking up a missing place in own.Texts
        // adds it.
        EXPECT_EQ(own.Texts.size(), english.Texts.size());
        std::set<char16_t> characters;
        for (const auto& [place, original] : english.Texts) {
            const std::string& text = own.Texts[place];
            EXPECT_NE(text, "") << place;
            EXPECT_EQ(MarksOf(text), MarksOf(original)) << place;
            // Capitals may need glyphs that the text itself doesn't use, and the language decides
            // which: Turkish turns i into İ.
            const std::u16string units = Engine::ToUtf16(text + Engine::UpperCase(text, LanguageCode(language)));
            characters.insert(units.begin(), units.end());

            // The check gets a copy, so a name that it would have to alter fails as well.
            if (std::string name = text; place.starts_with("world ") || place == "MyWorld") {
                EXPECT_TRUE(WorldHelper::CheckName(name) && name == text) << text;
            } else if (place.starts_with("nickname ")) {
                // The limit counts UTF-16 units, so a Cyrillic letter counts once although it
                // takes two bytes in UTF-8.
                EXPECT_LE(Engine::ToUtf16(text).size(), NicknameInputFieldWrapper::MaxLength) << text;
            }
        }
        ExpectGlyphs(characters);
    }
}

TEST_F(Languages, TheFirstStartSpeaksThatOfTheDesktop) {
    using enum SystemLanguage;
    const std::pair<const char*, SystemLanguage> desktops[] = {
        {"pt_BR.UTF-8", Portuguese}, {"zh_CN.UTF-8", ChineseSimplified}, {"th_TH", Thai}, {"sv_SE", English}};
    Engine::Options options;
    options.assets = SOURCE_ASSETS;
    options.data = Engine::Folders::Persistent();
    for (const auto& [locale, language] : desktops) {
        // The engine starts anew for each locale. LC_ALL is back at "C" before the controller is
        // made, so the language must come from what Start picked up.
        Engine::Stop();
        setenv("LC_ALL", locale, true);
        Engine::Start(options);
        setenv("LC_ALL", "C", true);
        const LocalizationController texts;
        EXPECT_EQ(texts.SystemLanguage(), language);
        EXPECT_EQ(LocalizationController::TextBeforeStart(UIElement::Yes), texts.GetDescription(UIElement::Yes));
        // The two calls may agree in English alone; in the other languages the last argument has
        // to change the text.
        EXPECT_EQ(texts.GetExtendedDescription(ItemId::Bow, 0) == texts.GetExtendedDescription(ItemId::Bow, 0, true),
                  language == English);
    }
}

TEST_F(Languages, NumbersTakeTheirForms) {
    // Russian goes by the last digit except in the teens, so 21 takes the singular and 11 doesn't.
    // Polish keeps the singular for 1 itself, and Arabic has a dual that shows no number.
    const std::tuple<SystemLanguage, int, const char*> cases[] = {
        {SystemLanguage::Russian, 3, "{0} года назад"}, {SystemLanguage::Russian, 11, "{0} лет назад"},
        {SystemLanguage::Russian, 21, "{0} год назад"}, {SystemLanguage::Polish, 21, "{0} lat temu"},
        {SystemLanguage::Polish, 22, "{0} lata temu"},  {SystemLanguage::Arabic, 2, "قبل سنتين"},
        {SystemLanguage::German, 2, "vor {0} Jahren"}};
    LocalizationController texts;
    for (const auto& [language, count, form] : cases) {
        texts.ChangeLanguage(language);
        EXPECT_EQ(Engine::PluralForm(texts.GetDescription(UIElement::YearsAgo), count, LanguageCode(language)), form);
    }
    EXPECT_EQ(Engine::DecimalMark("de") + Engine::DecimalMark("ar") + Engine::DecimalMark("zh-cn"), ",..");
}

TEST_F(Languages, CaseAndAccentsKeepNoSearchFromFinding) {
    const std::pair<const char*, const char*> alike[] = {{"İnci", "inci"}, {"Işık", "isik"},       {"Ёлка", "елка"},
                                                         {"Łódź", "lodz"}, {"Đá cuội", "da cuoi"}, {"Süß", "SUSS"},
                                                         {"أَحمر", "احمر"}};
    for (const auto& [name, typed] : alike) EXPECT_EQ(Engine::SearchKey(name), Engine::SearchKey(typed));
    // The Thai vowel sign is a combining mark but no accent: dropping it would make two different
    // words equal.
    EXPECT_NE(Engine::SearchKey("หิน"), Engine::SearchKey("หน"));
    EXPECT_EQ(Engine::UpperCase("çıkış bitti", "tr"), "ÇIKIŞ BİTTİ");
    // Word order and extra blanks don't matter and the start of a word is enough, but each typed
    // word must be found, and "lava" isn't.
    EXPECT_TRUE(Engine::HasWords(Engine::SearchKey("Bucket of Water"), Engine::SearchKey(" water  buck")));
    EXPECT_FALSE(Engine::HasWords(Engine::SearchKey("Bucket of Water"), Engine::SearchKey("lava bucket")));
}

}  // namespace
}  // namespace Vantor::Cubora
