/*
 * Gives carts a container that travels with them. Each Init sets up the base cart first, as the
 * container needs its cell, then builds the container and its pipe and passes both to Load. From
 * then on OnUpdate reports changes of cell to the container and the hopper manager, and changes of
 * the load mark the chunk and renew the detector rail's signal. The chest or hopper that a
 * subclass holds is the same object as _cargo.
 */
#include "entities/vehicles/ContainerCarts.h"

#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/vehicles/HopperInCart.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/panels/IPanels.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/DropableItem.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "tileentities/Chest.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/HopperManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/pipes/HopperPipes.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// Clones, so that clearing or changing one container leaves the copies as they were.
std::vector<Backpack::Stack> CopiesOfStacks(const Backpack& backpack) {
    ContentsLock lock;
    std::vector<Backpack::Stack> copies;
    for (const auto& stack : backpack.GetItems()) copies.push_back(stack->Clone());
    return copies;
}

}  // namespace

void ContainerCart::Load(std::shared_ptr<ItemContainer> cargo, std::shared_ptr<IHopperPipe> pipe,
                         const EntityData& entityData) {
    _cargo = std::move(cargo);
    _pipe = std::move(pipe);
    // Restored before OnChange is subscribed to, so that loading doesn't count as a change of the
    // load.
    if (entityData.backpack) _cargo->RestoreItems(CopiesOfStacks(*entityData.backpack));
    _cargo->OnChange.Add(this, [this](auto&&...) { OnChange(); });
    // Both cells are still equal here, so the pipe is announced at the starting cell.
    ConnectHoppers(_pipe);
}

void ContainerCart::GetEntityData(EntityData& entityData) const {
    CargoCart::GetEntityData(entityData);
    // Hands over the live container, not a copy; Load makes the clones.
    entityData.backpack = _cargo;
}

void ContainerCart::ConnectHoppers(const std::shared_ptr<IHopperPipe>& pipe) {
    const auto tileEntities = Container->TileEntityManager();
    if (tileEntities && tileEntities->HopperManager())
        tileEntities->HopperManager()->CartBackpacMoved(_prevpos, _curpos, pipe);
}

void ContainerCart::OnUpdate() {
    CargoCart::OnUpdate();
    // A stopped cart no longer renews _prevpos, so its last change of cell would be announced
    // again each frame.
    if (!_enableUpdate) return;
    if (_curpos != _prevpos) {
        _cargo->Move(_curpos);
        ConnectHoppers(_pipe);
    }
}

void ContainerCart::OnChange() {
    if (IsDisposed()) return;
    if (Chunk()) Chunk()->MarkAsChanged(true);
    // The signal carries the fill level, so it is sent anew even though the cart hasn't moved; off
    // a detector rail this does nothing.
    SignalDetector(true);
}

// Also when it is only unloaded: its file has the load then, and nobody may take from it.
void ContainerCart::Dispose() {
    // Skipped on a second call, and when Load was never reached. The pipe is withdrawn while its
    // container still exists.
    if (_cargo && !IsDisposed()) {
        ConnectHoppers(nullptr);
        _cargo->Dispose();
    }
    CargoCart::Dispose();
}

RedstoneActivationData ContainerCart::GetActivationData(bool on) const {
    RedstoneActivationData data = CargoCart::GetActivationData(on);
    if (on) data.AditionalDataForChestCarts = _cargo->Level();
    return data;
}

void ContainerCart::DoDeathDrop(bool isBurning) {
    // Drops clones and then empties the container, so that the load doesn't exist twice.
    for (const auto& stack : CopiesOfStacks(*_cargo)) Container->DropManager()->DropItem(VoxelPosition(), stack);
    {
        // The block ends the lock before the base class drops its own things.
        ContentsLock lock;
        _cargo->ClearInventory();
    }
    CargoCart::DoDeathDrop(isBurning);
}

UIElement ContainerCart::GetUsableActionCore(Item*, IPlayerController& player) {
    return player.PlayerMob().IsSneaking() ? UIElement::None : UIElement::UseMob;
}

ClientPlayerController* ContainerCart::UserOf(IPlayerController& player) const {
    // Null also for a player of another kind than ClientPlayerController, since the callers open a
    // panel for that kind alone.
    return MayBeUsed() ? dynamic_cast<ClientPlayerController*>(&player) : nullptr;
}

// --- CartChest

void CartChest::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    ContainerCart::Init(chunk, entityData, options);
    _chest = std::make_shared<Cubora::Chest>(*Container, _curpos, "", false);
    Load(_chest, std::make_shared<ChestPipe>(_chest), entityData);
}

void CartChest::DoUsableActionCore(Item*, IPlayerController& player) {
    const auto options = std::make_shared<ChestPanelOptions>();
    options->Player = UserOf(player);
    options->Chest = _chest;
    options->CartChest = this;
    if (options->Player) IPanels::Current().Show(PanelType::ChestPanel, options);
}

// --- CartHopper

void CartHopper::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    ContainerCart::Init(chunk, entityData, options);
    _hopper = std::make_shared<HopperInCart>(*Container, _curpos);
    Load(_hopper, std::make_shared<ContainerPipe>(_hopper, true), entityData);
}

void CartHopper::OnUpdate() {
    ContainerCart::OnUpdate();
    if (!_enableUpdate) return;
    // Set anew each frame, so the hopper works again once the rail is off or left behind. While it
    // is locked, _frames stands still too.
    _hopper->SetEnable(_railType != RailType::Activated);
    if (!_hopper->Enable()) return;
    _hopper->Update(_pos);
    _hopper->Pull(++_frames);

    // From the last, as those that it takes leave the list.
    const IDropManager::ItemList& items = Container->DropManager()->Items();
    // With 3 items it visits 2, 1 and 0, so a removal shifts only entries already seen; an empty
    // list is passed over.
    for (size_t i = items.size(); i-- > 0;) {
        const auto item = items[i];
        _hopper->Suck(*item);
    }
}

void CartHopper::DoUsableActionCore(Item*, IPlayerController& player) {
    const auto options = std::make_shared<DropperPanelOptions>();
    options->Player = UserOf(player);
    options->Dropper = _hopper;
    options->CartHopper = this;
    if (!options->Player) return;
    // Locked only after the check above, so that a refused player doesn't leave the hopper locked.
    _hopper->Lock(&player);
    IPanels::Current().Show(PanelType::HopperPanel, options);
}

}  // namespace Vantor::Cubora
