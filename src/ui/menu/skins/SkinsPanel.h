/*
 * Joins a gender slider, a nickname field and a set of skin banners in one panel. The catalogue
 * comes through an API request, whose answer may be missing, and the banner methods take the skins
 * as a plain list of ShopSkin. The chosen skin is kept apart from the banners, so selecting and
 * buying work on a value of their own.
 */
#pragma once
#include <functional>
#include <vector>

#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/CoinRecords.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

// Named here without their headers, so a source file that calls into one of these must include its
// header itself.
class SkinBanner;
class SkinDragHandler;
class SkinModelSelector;
class Spinner;

// Where the player chooses gender, nickname and skin, and buys more skins. Opened with SkinsPanelOptions.
class SkinsPanel : public Panel {
public:
    SkinsPanel();
    ~SkinsPanel() override;
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnDestroy() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    void AdjustForScreen() override;

private:
    using Button = Engine::Ref<Engine::Button>;

    void CreateStage();
    void OpenAfterLoading();
    // The slider reports a float, while BannerOf and _genderOnOpen hold a gender as int, so the
    // value has to be converted on the way.
    void OnGenderChanged(float value);
    void OnNicknameEdited(const std::string& typed);
    void UpdateNickname(const std::string& name);

    void LoadSkins();
    void RequestCatalogue();
    void CancelRequest();
    // Null when the server gave none.
    void OnSkinsReceived(const SkinsViewModel* catalogue);
    bool NeedToRefreshBaners(const std::vector<ShopSkin>& skins) const;
    void ShowSkins(const std::vector<ShopSkin>& skins);
    void KeepAsking();
    void ClearBanners();
    // Null for a skin that isn't listed.
    SkinBanner* BannerOf(int gender, int index) const;
    void OnSkinSelected(const ShopSkin& shopSkin);

    void PurchaseSkin();
    // Takes the skin by value, so it stays the same even if _selectedSkin changes meanwhile.
    void Unlock(ShopSkin skin);
    void OnPurchaseRefused(const ShopSkin& skin, int status, const ErrorViewModel& refusal);

    Button _buyButton, _exportButton, _continueButton, _boyGenderButton, _girlGenderButton, _randomNameButton;
    Engine::Ref<Engine::GridLayout> _grid;
    Engine::Ref<Engine::ToggleGroup> _toggleGroup;
    Engine::Ref<Engine::Slider> _genderSlider;
    Engine::Ref<Engine::SceneObject> _boyGenderActiveImage, _girlGenderActiveImage, _lock, _stageTemplate;
    Engine::Ref<Engine::TextField> _nicknameField;
    Engine::Ref<Engine::RawImage> _picture;
    Engine::Ref<SkinDragHandler> _skinDragHandler;
    Engine::Ref<Spinner> _loadSkinsSpinner;

    Engine::Ref<SkinModelSelector> _skinModelSelector;
    std::vector<Engine::Ref<SkinBanner>> _skinBanners;
    // A copy, not a pointer into the catalogue, so it outlives the answer it came from.
    ShopSkin _selectedSkin;
    std::string _currentName;
    int _genderOnOpen = 0;
    // Empty until set. Calling an empty std::function throws, so test it first.
    std::function<void()> _continueAction;
    ApiRequest _request;
};

}  // namespace Vantor::Cubora
