/*
 * Satisfies the localization interface with fixed answers, so code that asks for texts can run
 * without any tables of them. Ids and flags are ignored, and an unknown quest or item gives the
 * same empty string as a known one.
 */
#pragma once
#include "frame/texts/ILocalizationController.h"

namespace Vantor::Cubora {

// Every text is empty; tests override those that they read.
class NoTexts : public ILocalizationController {
public:
    // Stays English even after ChangeLanguage, which drops its argument.
    Cubora::SystemLanguage SystemLanguage() const override { return Cubora::SystemLanguage::English; }
    void ChangeLanguage(Cubora::SystemLanguage) override {}
    std::string GetDescription(UIElement, bool, const Engine::SceneObject*) const override { return {}; }
    std::string GetDescription(ItemId, uint8_t, bool) const override { return {}; }
    std::string GetExtendedDescription(ItemId, uint8_t, bool) const override { return {}; }
    std::string GetQuestName(int32_t) const override { return {}; }
    std::string GetQuestEnglishName(int32_t) const override { return {}; }
    std::string GetQuestDescription(int32_t) const override { return {}; }
    std::string GetQuestConditionDescription(int32_t, int32_t) const override { return {}; }
    std::string GetTip() const override { return {}; }
    std::string GetRandomNickName() const override { return {}; }
    std::string GetRandomWorldName() const override { return {}; }
};

}  // namespace Vantor::Cubora
