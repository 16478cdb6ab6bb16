/*
 * Declares the beacon panel, which keeps a choice and a payment apart from the beacon until the
 * enable button is pressed. As a station it also reports the payment through LaidStacks, since
 * that item is in no backpack slot.
 */
#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Toggle.h"
#include "player/IStation.h"
#include "ui/Panel.h"
#include "ui/hud/PlayerPositionTracker.h"
#include "world/processes/beacons/BeaconParameters.h"

namespace Vantor::Cubora {

struct BeaconPanelOptions;
class Item;
class SurvivalItemsPanel;
class TileEntitySelectableItemViewer;

// Chooses a beacon's effects, and switches it on for an ingot or a gem.
class BeaconPanel : public Panel, public IStation {
public:
    BeaconPanel() : Panel(PanelType::BeaconPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    std::vector<std::shared_ptr<const Item>> LaidStacks() const override;

private:
    void ShowChoice(const BeaconInfo& info);
    void ChoosePrimary(BeaconEffectType effect);
    void SwitchTogglesOff();

    void Pay(const Item& stack);
    void ReturnPayment();
    void SetConsumableItem(std::shared_ptr<Item> item);

    void OnEnableButtonClick();
    void OnDisableButtonClick();

    Engine::Ref<SurvivalItemsPanel> _itemsPanel;
    Engine::Ref<TileEntitySelectableItemViewer> _consumableItem;
    Engine::Ref<Engine::Button> _enableButton, _disableButton;
    // By BeaconEffectType.
    std::vector<Engine::Ref<Engine::Toggle>> _primaryToggles;
    // Looked up by the value of the primary effect, so the order must match that of the toggles.
    std::vector<Engine::Ref<Engine::Sprite>> _primaryPowerSprites;
    Engine::Ref<Engine::Toggle> _regenerationToggle, _primaryAgainToggle;
    Engine::Ref<Engine::Image> _imageFromPrimary;

    // Kept after Open because the buttons and the return of the payment still need its player and
    // beacon manager.
    std::shared_ptr<BeaconPanelOptions> _opened;
    Vector3iD _beaconWorldPos;
    std::unique_ptr<PlayerPositionTracker> _playerPositionTracker;
    std::shared_ptr<Item> _payment;  // it has left the backpack
    // What the next press of the enable button asks for, not what the beacon is doing now.
    BeaconEffectType _activePrimaryEffect = BeaconEffectType::None, _activeSecondaryEffect = BeaconEffectType::None;
};

}  // namespace Vantor::Cubora
