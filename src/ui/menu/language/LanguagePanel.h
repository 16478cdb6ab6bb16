/*
 * Declares the language list, which joins flags set through its fields with banners borrowed from
 * the pool.
 */
#pragma once
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Toggle.h"
#include "frame/texts/SystemLanguage.h"
#include "ui/Panel.h"
#include "ui/menu/language/LanguageBanner.h"

namespace Vantor::Cubora {

// Ties a flag to its language. If a language is entered twice, the first entry counts.
struct LanguageFlags {
    SystemLanguage Language = SystemLanguage::English;
    Engine::Ref<Engine::Sprite> Flag;

    void Fields(Engine::FieldList& fields) { fields("language", Language)("flag", Flag); }
};

// All languages of the game, each under its own name.
class LanguagePanel : public Panel {
public:
    LanguagePanel() : Panel(PanelType::LanguagePanel) {}
    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;

private:
    void Clear();
    void InitBanner(SystemLanguage language);

    Engine::Ref<Engine::ToggleGroup> _toggleGroup;
    Engine::Ref<Engine::RectTransform> _grid;
    std::vector<LanguageFlags> _flags;
    // On loan from the pool until the next Open; Clear must give them back before it empties the
    // list.
    std::vector<Engine::Ref<LanguageBanner>> _languageBanners;
};

}  // namespace Vantor::Cubora
