/*
 * Runs the part of a two-slot station that does not depend on its kind. Begin wires the backpack
 * and the world's save hook; ShowInputs and ShowResult, meant for the derived panel's ShowStation,
 * wire the slots. A tap ends in one of the virtual methods, which changes the station, and then in
 * Refresh, which shows station and backpack anew.
 */
#include "ui/stations/WorkPanel.h"

#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Opacities.
constexpr float SuccessMarkActive = 1, SuccessMarkInactive = 0.3f;

void WorkPanel::Fields(Engine::FieldList& fields) {
    ContainerPanel::Fields(fields);
    fields("backpack", _backpack)("targetSlot", _targetSlot)("sacrificeSlot", _sacrificeSlot)("result", _result);
    fields("successMark", _successMark);
}

void WorkPanel::Begin(IClientPlayerController& player, std::shared_ptr<ITileEntity> station, UIElement kind) {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.SoundsManager()->PlayButtonClick();
    Attach(player, std::move(station), kind);
    _isWorking = _isTargetChosen = true;
    _targetSlot->Select();
    _backpack->Open(player.Backpack(),
                    {.Clicked = [this](BaseItemViewer& viewer) { OnInventoryItem(viewer, {}); },
                     .Held = [this](BaseItemViewer& viewer, float fill) { OnInventoryItem(viewer, fill); }},
                    [this](const Item& item) { return Lists(item); });
    player.Station = this;
    // A world that is left is saved before its panels close.
    locator.World()->PreSaveHook.Add(WhileOpen(), [this] {
        // The stacks return to the backpack before the save, so that they are saved with the
        // player's things.
        DropSlots();
        Refresh();
    });
    ShowStation();
}

void WorkPanel::Close(bool bySystemButton) {
    // The flag lets the cleanup run once for each Begin, and not at all if Open gave up before it.
    // DropSlots comes before the viewers are disposed of.
    if (std::exchange(_isWorking, false)) {
        _backpack->Close();
        DropSlots();
        _targetSlot->Dispose();
        _sacrificeSlot->Dispose();
        _result->Dispose();
    }
    ContainerPanel::Close(bySystemButton);
}

std::vector<std::shared_ptr<const Item>> WorkPanel::LaidStacks() const {
    std::vector<std::shared_ptr<const Item>> stacks;
    // The target comes first and empty slots are skipped, so a single entry may be either one.
    for (const auto& slot : {_targetSlot, _sacrificeSlot})
        if (const auto stack = slot->Item()) stacks.push_back(stack);
    return stacks;
}

void WorkPanel::ShowInputs(const std::shared_ptr<Item>& target, const std::shared_ptr<Item>& sacrifice) {
    _targetSlot->Initialize(target, [this](BaseItemViewer&) { OnSlotSelected(true); });
    _sacrificeSlot->Initialize(sacrifice, [this](BaseItemViewer&) { OnSlotSelected(false); });
}

void WorkPanel::ShowResult(const std::shared_ptr<Item>& result) {
    _result->Initialize(result, {.Clicked = [this](BaseItemViewer& slot) {
                            if (!slot.Item()) return;
                            TakeResult();
                            Refresh();
                        }});
    _result->UpdateCount();
    _successMark->SetAlpha(result ? SuccessMarkActive : SuccessMarkInactive);
}

void WorkPanel::OnInventoryItem(const BaseItemViewer& viewer, std::optional<float> holdFill) {
    // This reference keeps the stack alive through Lay, which may take its last piece from the
    // backpack.
    const std::shared_ptr<const Item> stack = viewer.Item();
    if (!stack) return;
    Lay(*stack, holdFill ? HoldAmount(*stack, *holdFill) : 1, holdFill.has_value());
    Refresh();
}

void WorkPanel::OnSlotSelected(bool isTarget) {
    // The first tap on the other slot only chooses it and filters the list anew; a tap on the slot
    // already chosen empties it. With the target chosen, a tap on the sacrifice swaps true for
    // false and returns here; a second tap finds false equal to false and goes on to clear.
    if (std::exchange(_isTargetChosen, isTarget) != isTarget) return _backpack->UpdateViewers();
    ClearSelectedSlot();
    Refresh();
}

void WorkPanel::Refresh() {
    ShowStation();
    _backpack->Refresh();
}

}  // namespace Vantor::Cubora
