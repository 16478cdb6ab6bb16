/*
 * Loads the interface and item texts of one language as a set and answers lookups from it, while
 * tips, names and quests sit in tables that hold their languages side by side and are read once. A
 * lookup takes a shared pointer to the current set under the lock and then reads without the lock,
 * so a change of language can swap the set meanwhile. The language comes from the stored setting,
 * or from the device as long as nothing is stored. A missing text ends in a substitute or an empty
 * string, in many cases with a log line.
 */
#include "frame/texts/LocalizationController.h"

#include <fmt/format.h>

#include "engine/core/SceneObject.h"
#include "engine/platform/Device.h"
#include "engine/resources/Assets.h"
#include "entities/catalogue/Rocket.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/LanguageCode.h"
#include "frame/texts/UIElement.h"
#include "shared/util/EnumNames.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

using Language = LocalizationController::Language;

// A missing resource becomes an empty string, which the parsers turn into an empty collection
// without an error.
static std::string TextResource(const std::string& name) {
    return Engine::Assets::LoadText("Localization/" + name).value_or("");
}

static Language LanguageOfDevice() {
    const std::string& code = Engine::Device::Language();
    // The projection turns each listed language into its code, and whole codes are compared: "de"
    // finds German, while "zh-tw" matches nothing and gives English.
    const auto found = std::ranges::find(LocalizationController::AvailableLanguages, code, LanguageCode);
    return found == LocalizationController::AvailableLanguages.end() ? Language::English : *found;
}

static Language ChosenLanguage() {
    auto& stored = PrefsManager::I().LanguageKey;
    if (!stored.HasKey()) return LanguageOfDevice();
    // The stored number is cast unchecked, so it has to be looked up in the list before use: 14 is
    // French, while 2 belongs to no language and gives English.
    const auto language = Language(stored.Get());
    return std::ranges::count(LocalizationController::AvailableLanguages, language) ? language : Language::English;
}

// There is no loaded set to ask yet, so each call parses the interface file of the chosen language
// again. A missing text gives an empty string, without a log line or a try in English.
std::string LocalizationController::TextBeforeStart(UIElement uiElement) {
    auto texts = UILocalizedCollection::Parse(TextResource("UI/" + ToString(ChosenLanguage())));
    return texts.Elements[uiElement].value_or("");
}

// InitTexts needs `_language` and `_english`, so it runs in the body, after the members are set.
LocalizationController::LocalizationController()
    : _language(ChosenLanguage()),
      _english(LoadTexts(Language::English)),
      _tips(TextCollections::ParseTips(TextResource("tipscollection"))),
      _worldNames(TextCollections::ParseWorldNames(TextResource("worldnamescollection"))),
      _nickNames(TextCollections::ParseNickNames(TextResource("nicknamescollection"))),
      _quests(TextCollections::ParseQuests(TextResource("questcollection"))) {
    InitTexts();
}

auto LocalizationController::LoadTexts(Language language) -> std::shared_ptr<const Texts> {
    const std::string name = ToString(language);
    return std::make_shared<Texts>(Texts{language, UILocalizedCollection::Parse(TextResource("UI/" + name)),
                                         ItemsLocalizedCollection::Parse(TextResource("Items/" + name))});
}

void LocalizationController::InitTexts() {
    // English shares the set that is already loaded. Another language is read before the lock is
    // taken, so that lookups on other threads wait only for the swap of a pointer, not for the
    // files.
    auto texts = _language == Language::English ? _english : LoadTexts(_language);
    std::lock_guard lock(_lock);
    _current = std::move(texts);
}

// The order matters. The setting is stored first because ChosenLanguage reads it back, which also
// turns a language outside the list into English. The event comes last, so that its listeners
// already get the new texts.
void LocalizationController::ChangeLanguage(Language newLang) {
    if (newLang == _language) return;
    PrefsManager::I().LanguageKey.Set(int32_t(newLang));
    _language = ChosenLanguage();
    InitTexts();
    LanguageChanged.Raise();
}

// The caller's pointer keeps its set alive even if a change of language replaces `_current` while
// it is still reading. `_english` is never replaced and needs no lock.
auto LocalizationController::TextsFor(bool useEnglishFallback) const -> std::shared_ptr<const Texts> {
    if (useEnglishFallback) return _english;
    std::lock_guard lock(_lock);
    return _current;
}

// --- The interface and the items

std::string LocalizationController::GetDescription(UIElement uiElement, bool useEnglishFallback,
                                                   const Engine::SceneObject* context) const {
    // The iterator below points into the set, so this pointer has to stay in scope until the text
    // is copied out.
    auto texts = TextsFor(useEnglishFallback);
    auto found = texts->Interface.Elements.find(uiElement);
    const bool listed = found != texts->Interface.Elements.end();
    // Three cases fail here: an element that isn't listed, one without a text for the edition, and
    // an empty text. The log marks the second of them.
    if (listed && found->second && !found->second->empty()) return *found->second;
    DebugVantor::LogError(fmt::format("UI Localized text is null{}. UI element = {} at {} from {} language.",
                                      listed && !found->second ? " for CloneId.Stoneholm" : "", ToString(uiElement),
                                      context ? context->Name() : "null", ToString(texts->Of)));
    return "Not localized";
}

LocalizedItemText LocalizationController::GetLocalizedItemText(ItemId itemId, uint8_t decorId,
                                                               bool useEnglishFallback) const {
    // Rocket decors wrap around at the number of colours, and all furniture shares variant 0.
    if (itemId == ItemId::Rocket) decorId %= Rocket::RocketColors;
    if (itemId == ItemId::Furniture) decorId = 0;
    auto texts = TextsFor(useEnglishFallback);
    if (auto item = texts->Items.Items.find(itemId); item != texts->Items.Items.end()) {
        auto variant = item->second.find(decorId);
        // A decor without an entry takes variant 0: with 0 and 3 listed, decor 5 gets the text of
        // 0. A decor that is listed without a value stays as it is and gets logged.
        if (variant == item->second.end()) variant = item->second.find(0);
        const bool listed = variant != item->second.end();
        if (listed && variant->second) return *variant->second;
        DebugVantor::LogError(fmt::format("{} itemId:{}({}) and decorId:{} for {} language.",
                                          listed ? "No Stoneholm CloneId found for" : "No localized item found by",
                                          ToString(itemId), int(itemId), decorId, ToString(texts->Of)));
    }
    // The enumeration's name stands in for both texts. For an item that isn't in the collection at
    // all this happens without a log line.
    return {ToString(itemId), ToString(itemId)};
}

std::string LocalizationController::GetDescription(ItemId itemId, uint8_t decorId, bool useEnglishFallback) const {
    return GetLocalizedItemText(itemId, decorId, useEnglishFallback).Description;
}

std::string LocalizationController::GetExtendedDescription(ItemId itemId, uint8_t decorId,
                                                           bool useEnglishFallback) const {
    return GetLocalizedItemText(itemId, decorId, useEnglishFallback).ExtendedDescription;
}

// --- Quests

const QuestTexts& LocalizationController::Quest(int32_t questId) const {
    // Static, so that the returned reference stays valid. Its texts have no value, so an unknown
    // quest takes the same path as a missing text.
    static const QuestTexts unknown;
    auto found = _quests.find(questId);
    return found == _quests.end() ? unknown : found->second;
}

// The result points into `text` and lives only as long as that map; the callers pass maps from the
// constant tables.
const std::string* LocalizationController::Choose(const Translations& text) const {
    auto found = text.find(_language);
    if (found == text.end()) found = text.find(Language::English);
    return found == text.end() ? nullptr : &found->second;
}

// A text that exists but has neither the current language nor English logs both lines; one that is
// absent logs only the second.
std::string LocalizationController::QuestText(int32_t questId, const std::optional<Translations>& text) const {
    if (const std::string* chosen = text ? Choose(*text) : nullptr) return *chosen;
    if (text) DebugVantor::LogError(fmt::format("Language Quest data null. Quest id = {}", questId));
    DebugVantor::LogError(fmt::format("Localization Quest data null. Quest id = {}", questId));
    return {};
}

std::string LocalizationController::GetQuestName(int32_t questId) const {
    return QuestText(questId, Quest(questId).Name);
}

// Doesn't go through QuestText, so a missing English name gives an empty string without a log
// line.
std::string LocalizationController::GetQuestEnglishName(int32_t questId) const {
    const std::optional<Translations>& name = Quest(questId).Name;
    return name && name->contains(Language::English) ? name->at(Language::English) : "";
}

std::string LocalizationController::GetQuestDescription(int32_t questId) const {
    return QuestText(questId, Quest(questId).Description);
}

std::string LocalizationController::GetQuestConditionDescription(int32_t questId, int32_t index) const {
    if (!_quests.contains(questId)) return QuestText(questId, std::nullopt);
    const auto& conditions = Quest(questId).Conditions;
    // An index past the end gives an empty string without a log line. A negative one does too,
    // since -1 becomes a huge number as size_t.
    return size_t(index) < conditions.size() ? QuestText(questId, conditions[size_t(index)]) : "";
}

// --- Texts at random

std::string LocalizationController::GetTip() const {
    // The check for an empty list comes first, as there would be nothing to draw from.
    const std::string* tip = _tips.empty() ? nullptr : Choose(_tips[size_t(RandomManager::Next(int(_tips.size())))]);
    if (!tip) DebugVantor::LogError("Language Tips data null.");
    return tip ? *tip : "";
}

// Draws only among names that have a non-empty text in the language of the loaded set; unlike
// Choose, it doesn't turn to English. The collected pointers lead into `names`, which must not
// change meanwhile.
std::string LocalizationController::RandomName(const std::vector<Translations>& names) const {
    const Language language = TextsFor(false)->Of;
    std::vector<const std::string*> usable;
    for (const Translations& name : names) {
        if (auto own = name.find(language); own != name.end() && !own->second.empty()) usable.push_back(&own->second);
    }
    return usable.empty() ? "" : *usable[size_t(RandomManager::Next(int(usable.size())))];
}

std::string LocalizationController::GetRandomNickName() const {
    std::string name = RandomName(_nickNames);
    return name.empty() ? GetDescription(UIElement::NickName) : name;
}

std::string LocalizationController::GetRandomWorldName() const {
    std::string name = RandomName(_worldNames);
    // Runs only if no name could be drawn. With the text "My World" and an existing world "My
    // World_0", the second round gives "My World_1".
    for (int number = 0; name.empty(); number++) {
        std::string numbered = fmt::format("{}_{}", GetDescription(UIElement::MyWorld), number);
        if (!WorldHelper::IsWorldExist(numbered)) name = std::move(numbered);
    }
    return name;
}

}  // namespace Vantor::Cubora
