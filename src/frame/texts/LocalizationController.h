/*
 * Declares the controller that serves the game's texts from two kinds of state. Interface and item
 * texts come in sets, one for a language, shared through pointers to const; tips, names and quests
 * are tables that stay fixed from construction on. After that only the current language and the
 * pointer to its set change, the first being atomic and the second guarded by a lock, which lets
 * lookups run beside a change of language.
 */
#pragma once
#include <array>
#include <atomic>
#include <memory>
#include <mutex>

#include "frame/texts/ILocalizationController.h"
#include "frame/texts/TextCollections.h"

namespace Vantor::Cubora {

// Reads the texts from the folder Localization.
class LocalizationController : public ILocalizationController {
public:
    using Language = Cubora::SystemLanguage;
    // Both the device's code and the stored number are matched against this list, so a new
    // language has to be added here before it can be chosen.
    static constexpr std::array AvailableLanguages{
        Language::English,    Language::Portuguese, Language::Spanish,
        Language::Russian,    Language::Turkish,    Language::ChineseSimplified,
        Language::French,     Language::Arabic,     Language::Vietnamese,
        Language::Indonesian, Language::Polish,     Language::German,
        Language::Italian,    Language::Thai,       Language::Korean};
    // For the start screen, which is there before the services. Reads a file.
    static std::string TextBeforeStart(UIElement uiElement);

    LocalizationController();

    Language SystemLanguage() const override { return _language; }
    void ChangeLanguage(Language newLang) override;

    std::string GetDescription(UIElement uiElement, bool useEnglishFallback = false,
                               const Engine::SceneObject* context = nullptr) const override;
    std::string GetDescription(ItemId itemId, uint8_t decorId, bool useEnglishFallback = false) const override;
    std::string GetExtendedDescription(ItemId itemId, uint8_t decorId, bool useEnglishFallback = false) const override;

    std::string GetQuestName(int32_t questId) const override;
    std::string GetQuestEnglishName(int32_t questId) const override;
    std::string GetQuestDescription(int32_t questId) const override;
    std::string GetQuestConditionDescription(int32_t questId, int32_t index) const override;

    std::string GetTip() const override;
    std::string GetRandomNickName() const override;
    std::string GetRandomWorldName() const override;

private:
    // Interface and items are kept together so that a change of language replaces both at once.
    // `Of` tells the log which language a lookup really used.
    struct Texts {
        Language Of;
        UILocalizedCollection Interface;
        ItemsLocalizedCollection Items;
    };

    static std::shared_ptr<const Texts> LoadTexts(Language language);
    void InitTexts();
    std::shared_ptr<const Texts> TextsFor(bool useEnglishFallback) const;
    LocalizedItemText GetLocalizedItemText(ItemId itemId, uint8_t decorId, bool useEnglishFallback) const;
    const QuestTexts& Quest(int32_t questId) const;
    std::string QuestText(int32_t questId, const std::optional<Translations>& text) const;
    // In the current language, else in English; null with neither.
    const std::string* Choose(const Translations& text) const;
    // Empty when none of the names is in the current language.
    std::string RandomName(const std::vector<Translations>& names) const;

    // Atomic because quest and tip lookups read it without taking the lock.
    std::atomic<Language> _language;
    // Kept whatever the language is, for lookups that ask for English; `_current` points to the
    // same set when English is chosen.
    const std::shared_ptr<const Texts> _english;
    mutable std::mutex _lock;  // of _current, which a change of language replaces whole
    std::shared_ptr<const Texts> _current;
    const std::vector<Translations> _tips, _worldNames, _nickNames;
    // By quest id. Being constant, it lets Quest hand out references without a lock.
    const std::map<int32_t, QuestTexts> _quests;
};

}  // namespace Vantor::Cubora
