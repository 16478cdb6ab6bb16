#pragma once
#include <string>

#include "engine/core/Event.h"
#include "frame/texts/SystemLanguage.h"
#include "frame/texts/UIElement.h"
#include "shared/types/ItemId.h"

namespace Engine {
class SceneObject;
}

namespace Vantor::Cubora {

using namespace Orbweave;

// Every text that a player reads, in the chosen language. Any thread looks up; the main thread changes the language.
// `Localized` in ui/Localized.h is the short way to a text.
class ILocalizationController {
public:
    virtual ~ILocalizationController() = default;

    virtual Cubora::SystemLanguage SystemLanguage() const = 0;
    virtual void ChangeLanguage(Cubora::SystemLanguage newLang) = 0;
    // The new texts are there by then.
    Engine::Event<> LanguageChanged;

    // "Not localized" for what is missing; the log then names `context`.
    virtual std::string GetDescription(UIElement uiElement, bool useEnglishFallback = false,
                                       const Engine::SceneObject* context = nullptr) const = 0;
    // The name of a kind of item, and what the wiki tells of it.
    virtual std::string GetDescription(ItemId itemId, uint8_t decorId, bool useEnglishFallback = false) const = 0;
    virtual std::string GetExtendedDescription(ItemId itemId, uint8_t decorId,
                                               bool useEnglishFallback = false) const = 0;

    // Empty for what is missing.
    virtual std::string GetQuestName(int32_t questId) const = 0;
    virtual std::string GetQuestEnglishName(int32_t questId) const = 0;  // spare
    virtual std::string GetQuestDescription(int32_t questId) const = 0;
    virtual std::string GetQuestConditionDescription(int32_t questId, int32_t index) const = 0;

    virtual std::string GetTip() const = 0;
    virtual std::string GetRandomNickName() const = 0;
    virtual std::string GetRandomWorldName() const = 0;

    std::string SurviveDescription() const { return GetDescription(UIElement::SurviveDescription); }    // spare
    std::string CreativeDescription() const { return GetDescription(UIElement::CreativeDescription); }  // spare
    std::string CraftNotEnoughIngredients() const {                                                     // spare
        return GetDescription(UIElement::CraftNotEnoughIngridients);
    }
    std::string LoadingHeightmap() const { return GetDescription(UIElement::LoadingHeightmap); }            // spare
    std::string LoadingTemperaturemap() const { return GetDescription(UIElement::LoadingTemperatureMap); }  // spare
    std::string LoadingMoisturemap() const { return GetDescription(UIElement::LoadingMoistureMap); }        // spare
    std::string LoadingGenerate() const { return GetDescription(UIElement::LoadingGenerate); }              // spare
    std::string LoadingBuild() const { return GetDescription(UIElement::LoadingBuild); }                    // spare
    std::string LoadingSave() const { return GetDescription(UIElement::LoadingSave); }                      // spare
    std::string LoadingGenerateRivers() const { return GetDescription(UIElement::LoadingGenerateRivers); }  // spare
    std::string LoadingAdjustSurface() const { return GetDescription(UIElement::LoadingAdjustSurface); }    // spare
};

}  // namespace Vantor::Cubora
