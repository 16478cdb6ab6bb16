/*
 * Runs an anvil's screen: a target, a sacrifice and a name go in, and a result with a price in
 * levels comes out. The panel keeps no result of its own; ShowStation and TakeResult each ask the
 * anvil afresh with the text now in the field. Open sets _anvil before Begin, and the overrides
 * rely on it until Close.
 */
#include "ui/stations/AnvilPanel.h"

#include <fmt/format.h>

#include "engine/ui/Text.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "shared/util/Utils.h"
#include "tileentities/Anvil.h"
#include "ui/widgets/PlainCharacters.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(AnvilPanel);

namespace {

constexpr int LongestItemName = 30;

std::string DescribeOnAnvil(const std::shared_ptr<Item>& item) {
    return item ? item->GetDescription() : "";
}

}  // namespace

void AnvilPanel::Fields(Engine::FieldList& fields) {
    WorkPanel::Fields(fields);
    fields("targetDescription", _targetDescription)("sacrificeDescription", _sacrificeDescription);
    fields("resultDescription", _resultDescription)("costText", _costText);
    fields("inputField", _inputField);
}

void AnvilPanel::OnCreate() {
    RefuseSurrogates(*_inputField);
    _inputField->SetCharacterLimit(LongestItemName);
}

void AnvilPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    const auto opening = Options<AnvilOptions>();
    if (!opening) return;
    _anvil = opening->Anvil;
    _inputField->endEdit.Add(WhileOpen(), [this](const std::string& name) { OnNameChanged(name); });
    Begin(*opening->Player, _anvil, UIElement::AnvilHeader);
}

void AnvilPanel::Close(bool bySystemButton) {
    // The base closes first, while DropSlots and the other overrides still have an anvil to work
    // on.
    WorkPanel::Close(bySystemButton);
    _anvil = nullptr;
}

void AnvilPanel::Lay(const Item& stack, int count, bool isHeld) {
    WorkSlot& slot = IsTargetChosen() ? _anvil->Target : _anvil->Sacrifice;
    // A tap on something else swaps.
    if (!isHeld && slot.RoomFor(stack) < 1) ClearSelectedSlot();
    // Read after the swap and before Add, which fills the slot. A new target brings its name into
    // the field; adding to the stack already there leaves a typed name alone.
    const bool isNewTarget = IsTargetChosen() && !slot.Stack();
    slot.Add(&Player(), stack, count);
    if (isNewTarget) _inputField->SetText(_anvil->TargetName());
}

void AnvilPanel::ClearSelectedSlot() {
    (IsTargetChosen() ? _anvil->Target : _anvil->Sacrifice).GiveBack(Player(), IServiceLocator::Current());
}

void AnvilPanel::DropSlots() {
    _anvil->DropItems(Player());
}

void AnvilPanel::OnNameChanged(const std::string& name) {
    // A blank name falls back to the target's. The refresh follows in either case, because
    // GetResult works from the name.
    if (Orbweave::Utils::Trim(name).empty()) _inputField->SetText(_anvil->TargetName());
    ShowStation();
}

bool AnvilPanel::CanPay(int cost) const {
    return Player().PlayerStats()->Level() >= cost ||
           IServiceLocator::Current().GameData()->WorldData.GameType == GameType::Creative;
}

void AnvilPanel::TakeResult() {
    const std::optional<AnvilWork> work = _anvil->GetResult(_inputField->GetText());
    // A result is shown even when the player's levels fall short, so being able to see it doesn't
    // mean it can be taken.
    if (!work || !CanPay(work->Cost)) return;
    Player().PlayerStats()->PayLevel(work->Cost);
    _anvil->Use(Player(), *work);
}

void AnvilPanel::ShowStation() {
    const std::shared_ptr<Item>&target = _anvil->Target.Stack(), &sacrifice = _anvil->Sacrifice.Stack();
    // Comes before GetResult, which is given the field's text: without a target no old name may
    // linger there.
    if (!target) _inputField->SetText("");
    const std::optional<AnvilWork> work = _anvil->GetResult(_inputField->GetText());
    const std::shared_ptr<Item> result = work ? work->Result : nullptr;
    ShowInputs(target, sacrifice);
    ShowResult(result);
    _targetDescription->SetText(DescribeOnAnvil(target));
    _sacrificeDescription->SetText(DescribeOnAnvil(sacrifice));
    _resultDescription->SetText(DescribeOnAnvil(result));

    const int cost = work ? work->Cost : 0;
    _costText->SetText(cost > 0 ? fmt::format("{0}: {1}", Localized(UIElement::CostXp), cost) : "");
    // At level 3 a cost of 5 shows in red and TakeResult refuses it; in creative the same 5 is
    // green.
    _costText->SetColor(CanPay(cost) ? Engine::Color(0, 1, 0, 1) : Engine::Color(1, 0, 0, 1));
}

}  // namespace Vantor::Cubora
