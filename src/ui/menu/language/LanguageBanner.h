#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"

namespace Engine {
class Image;
class Sprite;
class Toggle;
class ToggleGroup;
}  // namespace Engine

namespace Vantor::Cubora {

class ButtonLocalization;
enum class SystemLanguage : int32_t;
enum class UIElement : int32_t;

// One language to choose; the game speaks it as soon as its toggle turns on.
class LanguageBanner : public Engine::Component, public Pool::IPoolable {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnGetFromPool() override;
    void OnPutToPool() override;

    SystemLanguage Language() const { return _language; }
    void SetLanguageData(Engine::ToggleGroup& toggleGroup, SystemLanguage language, UIElement name,
                         Engine::Ref<Engine::Sprite> flag);

private:
    Engine::Ref<ButtonLocalization> _localization;
    Engine::Ref<Engine::Image> _flag;
    Engine::Ref<Engine::Toggle> _toggle;
    SystemLanguage _language{};
};

}  // namespace Vantor::Cubora
