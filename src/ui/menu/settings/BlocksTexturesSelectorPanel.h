#pragma once
#include <string>
#include <vector>

#include "common/bundles/AssetBundleType.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DropDown.h"

namespace Vantor::Cubora {

// A developer's strip that switches the textures of blocks while a world is played. Its own object stays inactive; the
// canvas with the controls stands beside it, and is shown while the preference says so.
class BlocksTexturesSelectorPanel : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

private:
    void OnGameInjected();
    // Runs the action on a tap, unless a pack is loading.
    void Attach(Engine::Button& button, std::function<void()> action);

    void ResetToDefault();
    // Forwards by 1, backwards by -1.
    void Step(int by);
    void SwitchBack();
    void Choose(int entry);

    void ChangeVariant(const std::string& variant);
    void OnBundleLoaded(const BundleKey& key, bool success);
    void Apply(const AssetBundleVariantType& key);
    // -1 for the built-in pack.
    int PositionOf(const std::string& variant) const;
    void ShowPackInEffect();

    Engine::Ref<Engine::Canvas> _canvas;
    Engine::Ref<Engine::Button> _defaultButton, _nextButton, _prevButton, _switchButton;
    Engine::Ref<Engine::DropDown> _textureVariantsDropdown;

    std::vector<std::string> _variants;
    std::string _prevTextureVariant;
    BundleKey _awaited;  // null unless a pack is loading
};

}  // namespace Vantor::Cubora
