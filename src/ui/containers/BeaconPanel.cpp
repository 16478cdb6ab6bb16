/*
 * Lets a player pay one item to light a beacon with chosen effects. Open reads the beacon's state
 * into the toggles and fills the item list, the toggles then write the two active effects, and the
 * enable button passes these to the beacon manager. The payment lies in _payment meanwhile,
 * outside the backpack, so each way out of the panel must either spend it or give it back. Close
 * and the world's save hook therefore both call ReturnPayment.
 */
#include "ui/containers/BeaconPanel.h"

#include "frame/panels/ContainerPanelOptions.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "shared/types/PlayerData.h"
#include "ui/UIManager.h"
#include "ui/containers/TileEntityItemViewers.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"
#include "world/blocks/Is.h"
#include "world/processes/IBeaconManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BeaconPanel);

static bool PaysForABeacon(const Item& item) {
    using enum ItemId;
    // The item list is opened with this as its filter and Pay checks nothing itself, so an item
    // added here counts as payment at once.
    return Is::OneOf(item.ItemId, Iron_Ingot, Gold_Ingot, Diamond, Emerald);
}

void BeaconPanel::Fields(Engine::FieldList& fields) {
    fields("itemsPanel", _itemsPanel)("consumableItem", _consumableItem);
    fields("enableButton", _enableButton)("disableButton", _disableButton);
    fields("primaryToggles", _primaryToggles)("primaryPowerSprites", _primaryPowerSprites);
    fields("regenerationToggle", _regenerationToggle)("primaryAgainToggle", _primaryAgainToggle);
    fields("imageFromPrimary", _imageFromPrimary);
}

void BeaconPanel::OnCreate() {
    auto whenChosen = [this](Engine::Toggle& toggle, std::function<void()> choose) {
        toggle.valueChanged.Add(this, [choose](bool isOn) {
            // A toggle that goes off is ignored, so when one replaces another the new choice
            // stands in whichever order the two events come.
            if (isOn) choose();
        });
    };
    for (size_t i = 0; i < _primaryToggles.size(); i++)
        whenChosen(*_primaryToggles[i], [this, i] { ChoosePrimary(BeaconEffectType(i)); });
    whenChosen(*_regenerationToggle, [this] { _activeSecondaryEffect = BeaconEffectType::Regeneration; });
    whenChosen(*_primaryAgainToggle, [this] { _activeSecondaryEffect = _activePrimaryEffect; });
    _enableButton->clicked.Add(this, &BeaconPanel::OnEnableButtonClick);
    _disableButton->clicked.Add(this, &BeaconPanel::OnDisableButtonClick);
}

void BeaconPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    _opened = Options<BeaconPanelOptions>();
    IClientPlayerController& player = Engine::Need(Engine::Need(_opened.get()).Player);
    _beaconWorldPos = {_opened->BeaconWorldPos, int16_t(player.PlayerData()->DimensionType)};
    const std::optional<BeaconInfo> info = _opened->BeaconManager->GetBeaconInfo(_beaconWorldPos);
    // With no beacon known at this position the panel leaves before it sets up a tracker, a list
    // or a station.
    if (!info) return GoBack();

    _playerPositionTracker = std::make_unique<PlayerPositionTracker>(player, _beaconWorldPos.Pos, GoBack);
    auto pay = [this](BaseItemViewer& slot) {
        // While one payment is laid down, further taps do nothing until it is spent or returned.
        if (const auto stack = slot.Item(); stack && !_payment) Pay(*stack);
    };
    _itemsPanel->Open(player.Backpack(), {.Clicked = pay}, PaysForABeacon);
    SetConsumableItem(nullptr);
    ShowChoice(*info);
    player.Station = this;
    // A world that is left is saved before its panels close.
    IServiceLocator::Current().World()->PreSaveHook.Add(WhileOpen(), [this] { ReturnPayment(); });
}

void BeaconPanel::Close(bool bySystemButton) {
    // With nothing laid down this ends before it touches _opened.
    ReturnPayment();
    _playerPositionTracker.reset();
    _itemsPanel->Close();
    SwitchTogglesOff();
    Panel::Close(bySystemButton);
}

// --- Effects

void BeaconPanel::ShowChoice(const BeaconInfo& info) {
    using enum BeaconEffectType;
    // An unassembled beacon counts as level 0 whatever its stored level, so each effect with a
    // minimum above 0 is locked.
    const int level = info.Assembled ? info.Level : 0;
    for (size_t i = 0; i < _primaryToggles.size(); i++) {
        _primaryToggles[i]->SetInteractable(level >= BeaconParameters::MinimumLevel(BeaconEffectType(i)));
        _primaryToggles[i]->SetOn(info.PrimaryEffect == BeaconEffectType(i));
    }
    for (const auto& toggle : {_regenerationToggle, _primaryAgainToggle})
        toggle->SetInteractable(level >= BeaconParameters::MaxLevel);
    _regenerationToggle->SetOn(info.SecondaryEffect == Regeneration);
    // A secondary effect that is neither Regeneration nor None is shown as the primary one taken
    // twice.
    _primaryAgainToggle->SetOn(info.SecondaryEffect != Regeneration && info.SecondaryEffect != None);
    ChoosePrimary(info.PrimaryEffect);
    // Set last and directly, because the toggle for the doubled primary copies whatever primary
    // was active when it fired.
    _activeSecondaryEffect = info.SecondaryEffect;
}

void BeaconPanel::ChoosePrimary(BeaconEffectType effect) {
    _activePrimaryEffect = effect;
    _imageFromPrimary->SetEnabled(effect != BeaconEffectType::None);
    // None has no picture and only hides the image. For other effects at() throws if the sprite
    // list is too short.
    if (effect != BeaconEffectType::None) _imageFromPrimary->SetSprite(_primaryPowerSprites.at(size_t(effect)));
}

void BeaconPanel::SwitchTogglesOff() {
    for (const auto& toggle : _primaryToggles) toggle->SetOn(false);
    _regenerationToggle->SetOn(false);
    _primaryAgainToggle->SetOn(false);
}

void BeaconPanel::OnEnableButtonClick() {
    // A secondary effect of None does not stop the lighting, but a missing payment or primary
    // effect does.
    if (!_payment || _activePrimaryEffect == BeaconEffectType::None) return;
    IBeaconManager& beacons = *_opened->BeaconManager;
    beacons.DisableBeacon(_beaconWorldPos);
    // It may have lost its pyramid or its sky since the panel opened.
    const bool isLit = beacons.EnableBeacon(_beaconWorldPos, _activePrimaryEffect, _activeSecondaryEffect);
    // The payment is spent only on success. Otherwise it stays in its slot, for another try or to
    // be given back.
    if (isLit) SetConsumableItem(nullptr);
    UIManager::Instance().ShowAlert(Localized(isLit ? UIElement::BeaconEnabled : UIElement::BeaconDisabled));
}

void BeaconPanel::OnDisableButtonClick() {
    _opened->BeaconManager->DisableBeacon(_beaconWorldPos);
    SwitchTogglesOff();
    UIManager::Instance().ShowAlert(Localized(UIElement::BeaconDisabled));
}

// --- Paying

void BeaconPanel::Pay(const Item& stack) {
    UIManager::Instance().ShowAlert(stack.GetDescription());
    // The payment is a copy with a count of its own: from a stack of 12, the copy is set to 1 and
    // the backpack is asked to remove 1.
    const std::shared_ptr<Item> one = stack.Clone();
    one->SetStackCount(1);
    SetConsumableItem(one);
    _opened->Player->Backpack().RemoveItem(stack, 1);
    _itemsPanel->UpdateViewers();
}

void BeaconPanel::ReturnPayment() {
    const std::shared_ptr<Item> payment = _payment;
    if (!payment) return;
    // Cleared before the item is handed over, so a second call, such as Close after the save hook,
    // finds nothing to return twice. The local pointer keeps the item alive meanwhile.
    SetConsumableItem(nullptr);
    Helper::TakeItemToBackpack(*_opened->Player, payment, IServiceLocator::Current());
}

std::vector<std::shared_ptr<const Item>> BeaconPanel::LaidStacks() const {
    // An empty list rather than one with a null stack in it.
    if (!_payment) return {};
    return {_payment};
}

void BeaconPanel::SetConsumableItem(std::shared_ptr<Item> item) {
    // The one place that writes _payment, so the slot on screen and the item held cannot drift
    // apart.
    _payment = std::move(item);
    _consumableItem->Initialize(_payment, [this](BaseItemViewer&) { ReturnPayment(); });
}

}  // namespace Vantor::Cubora
