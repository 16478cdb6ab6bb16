/*
 * Swaps the block textures of the running world between the built-in pack and packs loaded from
 * bundle variants. The controls are wired once a game has been injected, and only if there are
 * variants to offer. A pack is changed in two stages: ChangeVariant stores the awaited key and
 * requests the bundle, then OnBundleLoaded applies the pack, clears the key and corrects the
 * dropdown. While a key is awaited, taps and choices are ignored. The return to the default needs
 * no loading and happens at once.
 */
#include "ui/menu/settings/BlocksTexturesSelectorPanel.h"

#include "common/bundles/AssetBundleManager.h"
#include "engine/core/SceneObject.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/TaskErrors.h"
#include "world/render/BlockTextureMaterials.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlocksTexturesSelectorPanel);

namespace {

constexpr const char* TexturePackAsset = "BlockTextureMaterials";

WorldObjects& TexturedWorld() {
    return *IServiceLocator::Current().WorldObjects();
}

std::string PackInEffect() {
    return TexturedWorld().BlockTextureMaterialsCurrent()->Id;
}

}  // namespace

void BlocksTexturesSelectorPanel::Fields(Engine::FieldList& fields) {
    fields("canvas", _canvas)("textureVariantsDropdown", _textureVariantsDropdown);
    fields("defaultButton", _defaultButton)("switchButton", _switchButton);
    fields("nextButton", _nextButton)("prevButton", _prevButton);
}

void BlocksTexturesSelectorPanel::OnCreate() {
    GetObject().SetActive(false);
    IServiceLocator::Current().InjectedGame().Subscribe(this, &BlocksTexturesSelectorPanel::OnGameInjected);
    auto& isActive = PrefsManager::I().BlocksTexturePanelIsActive;
    isActive.ValueChanged.Add(this, [this](bool active) { _canvas->SetEnabled(active); });
    // The listener hears only later changes, so the stored preference is applied here by hand.
    _canvas->SetEnabled(isActive.Get());
}

void BlocksTexturesSelectorPanel::OnGameInjected() {
    // Leaving the event first keeps the wiring below to a single run; a second one would add every
    // listener twice.
    IServiceLocator::Current().InjectedGame().Unsubscribe(this, &BlocksTexturesSelectorPanel::OnGameInjected);
    AssetBundleManager& bundles = AssetBundleManager::Instance();
    if (bundles.IsBundleLoaded(AssetBundleType::Root)) _variants = bundles.GetVariants(AssetBundleType::BlockTextures);
    if (_variants.empty()) return;
    _prevTextureVariant = BlockTextureMaterials::DefaultId;
    bundles.BundleLoadingFinished.Add(this, &BlocksTexturesSelectorPanel::OnBundleLoaded);

    Attach(*_defaultButton, [this] { ResetToDefault(); });
    Attach(*_nextButton, [this] { Step(1); });
    Attach(*_prevButton, [this] { Step(-1); });
    Attach(*_switchButton, [this] { SwitchBack(); });

    // The default takes entry 0, so the variant at index i stands at entry i + 1. Choose subtracts
    // that one and ShowPackInEffect adds it.
    std::vector<std::string> entries{"Default"};
    entries.insert(entries.end(), _variants.begin(), _variants.end());
    _textureVariantsDropdown->SetOptions(std::move(entries));
    _textureVariantsDropdown->SetValueSilently(-1);
    _textureVariantsDropdown->valueChanged.Add(this, &BlocksTexturesSelectorPanel::Choose);
}

void BlocksTexturesSelectorPanel::Attach(Engine::Button& button, std::function<void()> action) {
    button.clicked.Add(this, [this, action = std::move(action)] {
        if (!_awaited) action();
    });
}

// --- The controls

void BlocksTexturesSelectorPanel::ResetToDefault() {
    if (PackInEffect() == BlockTextureMaterials::DefaultId) return;
    // Remembered before the reset, since afterwards PackInEffect would already give the default
    // and SwitchBack would have nothing to return to.
    _prevTextureVariant = PackInEffect();
    TexturedWorld().ResetToDefaultBlocksTexture();
    ShowPackInEffect();
    // Unloading comes last, when the world has already left the pack.
    AssetBundleManager::Instance().UnloadAllAssets(AssetBundleType::BlockTextures);
}

void BlocksTexturesSelectorPanel::Step(int by) {
    _prevTextureVariant = PackInEffect();
    const int count = int(_variants.size());
    // Adding count keeps a step back from the first variant from going negative. With 3 variants,
    // index 0 and -1 give (0 + 3 - 1) % 3 = 2, the last one; index 2 and 1 give 6 % 3 = 0. From
    // the default, at -1, a step forwards gives 3 % 3 = 0.
    ChangeVariant(_variants.at(size_t((PositionOf(PackInEffect()) + count + by) % count)));
}

void BlocksTexturesSelectorPanel::SwitchBack() {
    if (_prevTextureVariant == PackInEffect()) return;
    if (_prevTextureVariant == BlockTextureMaterials::DefaultId) return ResetToDefault();
    // The exchange hands over the older pack and stores the present one in its place, so the next
    // tap swaps them back.
    ChangeVariant(std::exchange(_prevTextureVariant, PackInEffect()));
}

void BlocksTexturesSelectorPanel::Choose(int entry) {
    if (_awaited || entry < 0) return;
    if (entry == 0) return ResetToDefault();
    if (const std::string& variant = _variants.at(size_t(entry - 1)); variant != PackInEffect()) ChangeVariant(variant);
}

// --- Loading. Meanwhile the world keeps drawing, since the set in effect is a copy that outlasts its bundle.

void BlocksTexturesSelectorPanel::ChangeVariant(const std::string& variant) {
    // Set before the request, so that the answer is recognised even if it arrives during the call.
    _awaited = std::make_shared<AssetBundleVariantType>(AssetBundleType::BlockTextures, variant);
    AssetBundleManager::Instance().LoadBundle(_awaited);
}

void BlocksTexturesSelectorPanel::OnBundleLoaded(const BundleKey& key, bool success) {
    if (key != _awaited) return;
    if (success) LogErrorsOf([&] { Apply(*key); });
    // Cleared after a failure too, or the controls would stay locked. The dropdown then goes back
    // to the pack really in effect.
    _awaited = nullptr;
    ShowPackInEffect();
}

void BlocksTexturesSelectorPanel::Apply(const AssetBundleVariantType& key) {
    const auto object = AssetBundleManager::Instance().GetAssetFromBundle<Engine::SceneObject>(key, TexturePackAsset);
    const Engine::Ref<BlockTextureMaterials> pack = object ? object->GetComponent<BlockTextureMaterials>() : nullptr;
    if (!pack) return;
    // Until its pack is first loaded, an entry shows the variant's id; from then on it shows the
    // pack's own name.
    if (const int position = PositionOf(key.Variant); position >= 0)
        _textureVariantsDropdown->SetOption(position + 1, pack->Name);
    TexturedWorld().ApplyBlocksTextureChanges(pack);
}

int BlocksTexturesSelectorPanel::PositionOf(const std::string& variant) const {
    const auto found = std::ranges::find(_variants, variant);
    return found == _variants.end() ? -1 : int(found - _variants.begin());
}

void BlocksTexturesSelectorPanel::ShowPackInEffect() {
    // The default has position -1, which becomes entry 0. Setting it silently keeps Choose from
    // running again.
    _textureVariantsDropdown->SetValueSilently(PositionOf(PackInEffect()) + 1);
}

}  // namespace Vantor::Cubora
