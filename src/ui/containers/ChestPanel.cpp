/*
 * Shows a chest's contents beside the backpack and moves stacks both ways. ChestItemPanel supplies
 * the list for one or two halves, while ChestPanel follows their events and plays the sounds.
 * Moves made here end in Refresh, and changes to either half refresh the chest's list.
 */
#include "ui/containers/ChestPanel.h"

#include "common/Utils.h"
#include "entities/catalogue/Vehicles.h"
#include "environment/ISoundManager.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "player/IClientPlayerController.h"
#include "tileentities/Chest.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ChestItemPanel);
REGISTER_COMPONENT(ChestPanel);

void ChestItemPanel::Open(std::shared_ptr<Chest> chest, BaseItemViewer::InteractionParams callbacks) {
    // Set before the base opens, because GetItems and GetCapacity read the chest without a test.
    _chest = std::move(chest);
    BaseSurvivalItemsPanel::Open(std::move(callbacks));
}

void ChestItemPanel::Close() {
    _chest = nullptr;
    BaseSurvivalItemsPanel::Close();
}

std::vector<std::shared_ptr<Item>> ChestItemPanel::GetItems() const {
    return _chest->AllChestItems();
}

int ChestItemPanel::GetCapacity() const {
    // Size() counts one half: a size of 27 gives 27 for a single chest and 54 for a double one.
    return _chest->Size() * (_chest->IsDuple() ? 2 : 1);
}

void ChestPanel::Fields(Engine::FieldList& fields) {
    ContainerPanel::Fields(fields);
    fields("backpackViewer", _backpackViewer)("chestViewer", _chestViewer);
}

void ChestPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const ChestPanelOptions& opened = Engine::Need(Options<ChestPanelOptions>().get());
    _chest = opened.Chest;
    Attach(*opened.Player, _chest, UIElement::ChestHeader, opened.CartChest);
    // Attach has already set the plain chest header. A cart's chest replaces it only when it has
    // no name of its own.
    if (opened.CartChest && _chest->TileName().empty()) SetHeader(Localized(UIElement::CartChestHeader));
    _backpackViewer->Open(Player().Backpack(), Moves([this](const Item& stack, int count) { Store(stack, count); }));
    _chestViewer->Open(_chest, Moves([this](const Item& stack, int count) { Fetch(stack, count); }));
    // An entry of Halves() may be empty. Both halves feed the same list, so a change in either one
    // redraws it whole.
    for (const auto& half : _chest->Halves())
        if (half) half->OnUpdateItem.Add(WhileOpen(), [this](const Chest::Stack&) { _chestViewer->Refresh(); });
    if (const auto other = _chest->DupleNeighbor()) FollowEndOf(*other);
    _chest->OnShowDescription.Add(WhileOpen(), ShowDescription);
    IServiceLocator::Current().SoundsManager()->PlayChestOpen(Utils::ToV3(_chest->WorldPos()));
}

void ChestPanel::Close(bool bySystemButton) {
    // Emptying _chest here also tells a refresh still waiting for the main thread that the panel
    // is closed.
    if (const auto chest = std::exchange(_chest, nullptr))
        IServiceLocator::Current().SoundsManager()->PlayChestClose(Utils::ToV3(chest->WorldPos()));
    _backpackViewer->Close();
    _chestViewer->Close();
    ContainerPanel::Close(bySystemButton);
}

// The chest is single only once its manager is done with the other half, on whichever thread.
void ChestPanel::FollowEndOf(Chest& otherHalf) {
    otherHalf.Disposed.Add(WhileOpen(), [self = Engine::Ref(this)] {
        ScheduleToMainThread([self] {
            // Tested when the task runs, not when it is scheduled, since the panel may have gone
            // or closed in between.
            if (self && self->_chest) self->Refresh();
        });
    });
}

void ChestPanel::Store(const Item& stack, int count) {
    // A move alters both sides, hence the refresh of both lists after it.
    _chest->PutToChest(Player(), stack, count);
    Refresh();
}

void ChestPanel::Fetch(const Item& stack, int count) {
    _chest->CheckItem(Player(), stack, count);
    Refresh();
}

void ChestPanel::Refresh() {
    _backpackViewer->Refresh();
    _chestViewer->Refresh();
}

}  // namespace Vantor::Cubora
