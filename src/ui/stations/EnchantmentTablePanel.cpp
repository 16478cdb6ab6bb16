/*
 * Runs an enchanting table's screen: an item and lapis go in, an offer is chosen and the result is
 * previewed before it is taken. The table holds the items, the offers and the choice; the panel
 * passes taps on to it and draws what it answers. ShowStation redraws everything, a tap on an
 * offer only the result.
 */
#include "ui/stations/EnchantmentTablePanel.h"

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/EnchantSet.h"
#include "items/Item.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "tileentities/EnchantmentTable.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EnchantmentTablePanel);

namespace {

// Only the first enchantment: the others are a surprise.
std::string DescribeOnTable(const std::shared_ptr<Item>& item) {
    return item ? item->GetDescription(Item::CustomItemDescriptionType::OneEnchantsInDescription) : "";
}

}  // namespace

void EnchantmentTablePanel::Fields(Engine::FieldList& fields) {
    WorkPanel::Fields(fields);
    fields("sourceDescription", _sourceDescription)("resultDescription", _resultDescription)("offers", _offers);
}

void EnchantmentTablePanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    const auto opening = Options<EnchantmentTableOptions>();
    if (!opening) return;
    _table = opening->EnchantmentTable;
    for (const auto& line : _offers)
        line->Toggle().valueChanged.Add(WhileOpen(), [this, line](bool on) { EnchantLevelClicked(*line, on); });
    Begin(*opening->Player, _table, UIElement::EnchantmentTableHeader);
}

void EnchantmentTablePanel::Close(bool bySystemButton) {
    WorkPanel::Close(bySystemButton);
    // Let go last, since the overrides use the table unchecked.
    _table = nullptr;
}

bool EnchantmentTablePanel::Lists(const Item& item) const {
    // The supply slot lists fuel; the target slot lists only items that can be enchanted and carry
    // no enchantment yet.
    if (!IsTargetChosen()) return EnchantSet::IsEnchantmentFuel(item);
    return item.ItemProperties.Enchantment.Enchantments.empty() && EnchantSet::IsEnchantmentSource(item);
}

void EnchantmentTablePanel::Lay(const Item& stack, int count, bool) {
    // Supply adds up, while the source is replaced: the old item is taken out before the new one
    // is laid, and count plays no part.
    if (!IsTargetChosen()) return _table->Supply.Add(&Player(), stack, count);
    _table->TakeSourceItem(Player());
    _table->AddSourceItem(Player(), stack);
}

void EnchantmentTablePanel::ClearSelectedSlot() {
    if (IsTargetChosen())
        _table->TakeSourceItem(Player());
    else
        _table->Supply.GiveBack(Player(), IServiceLocator::Current());
}

void EnchantmentTablePanel::TakeResult() {
    _table->Enchant(Player());
}

void EnchantmentTablePanel::DropSlots() {
    _table->DropItems(Player());
}

void EnchantmentTablePanel::ShowStation() {
    ShowInputs(_table->SourceItem(), _table->Supply.Stack());
    _sourceDescription->SetText(DescribeOnTable(_table->SourceItem()));
    // Offers come before the result, because Init and Remove switch the toggles off, which can
    // reach EnchantLevelClicked and undo the choice that the result is drawn from.
    UpdateEnchantItems();
    UpdateResult();
}

void EnchantmentTablePanel::UpdateEnchantItems() {
    size_t filled = 0;
    for (const EnchantRecord& offer : _table->Enchants()) {
        // With three lines and the offers A, empty and B, the lines show A and B and the third is
        // cleared; offers beyond the last line are passed over.
        if (offer.Enchantments.empty() || filled == _offers.size()) continue;
        const int lapisCost = offer.EnchantmentCost;
        _offers[filled++]->Init(offer, lapisCost, IsEnchantmentInteractable(lapisCost, offer));
    }
    while (filled < _offers.size()) _offers[filled++]->Remove();
}

bool EnchantmentTablePanel::IsEnchantmentInteractable(int lapisCost, const EnchantRecord& enchant) const {
    if (IServiceLocator::Current().GameData()->WorldData.GameType == GameType::Creative) return true;
    const std::shared_ptr<Item>& lapis = _table->Supply.Stack();
    // Both must suffice: with 3 lapis for a cost of 3, an offer that requires level 10 stays
    // locked at level 9.
    return lapis && lapis->StackCount() >= lapisCost &&
           Player().PlayerStats()->Level() >= enchant.EnchantmentRequiredLevel;
}

void EnchantmentTablePanel::EnchantLevelClicked(const EnchantItemViewer& line, bool selected) {
    if (selected && line.Enchant())
        _table->SelectEnchant(*line.Enchant());
    else
        _table->Deselect();
    // Calling ShowStation here instead would fill the lines anew and switch off the toggle that
    // was just tapped.
    UpdateResult();
}

void EnchantmentTablePanel::UpdateResult() {
    const std::shared_ptr<Item> result = _table->GetEnchantedItem();
    ShowResult(result);
    _resultDescription->SetText(DescribeOnTable(result));
}

}  // namespace Vantor::Cubora
