/*
 * Runs a furnace tick by tick: fuel burns down, the ingredient cooks, and the product piles up.
 * OnTick calls Cook under the contents lock; Cook first lets Burn settle the fuel, then advances
 * the cooking and calls FinishItem at the end of an item. Items pushed out of their slots gather
 * in a list and are dropped after the lock is released. Init restores a saved state and replays
 * the ticks missed since. The block's look follows the burning status, but isn't touched before
 * the first tick after placing.
 */
#include "tileentities/Furnace.h"

#include <algorithm>

#include "common/Vector3iExtension.h"
#include "crafting/CraftManager.h"
#include "entities/ai/IDropManager.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/p2p/ChangeOutbox.h"
#include "services/FirebaseAnalyticsController.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/ItemSignalCalculator.h"
#include "tileentities/Stacks.h"
#include "world/blocks/Is.h"
#include "world/render/IParticleManager.h"

namespace Vantor::Cubora {

// Stands for the lava of a bucket while it burns.
static Furnace::Stack BurningLava() {
    const int burningTime = ItemSet::GetItem(ItemId::Lava_Bucket, 0)->BurningTime;
    auto lava = std::make_shared<Item>(0, ItemId::Flowing_Lava, 0, false, ItemProperties(), burningTime, 1);
    lava->BackpackId = Furnace::FuelId;
    return lava;
}

// --- Its life

void Furnace::Init(State saved) {
    const int64_t now = Container->EngineEvents()->Time();
    // Saved at 900 and loaded at 1000, it has missed 100 ticks. A saved time beyond now is cut to
    // now and gives 0, so no negative count arises.
    int64_t missed = now - std::clamp<int64_t>(saved.TotalTime, 0, std::max<int64_t>(now, 0));
    _state = std::move(saved);
    _state.TotalTime = now;
    // The catalogue answers for lava with its bucket.
    if (Fuel() && Is::OneOf(Fuel()->ItemId, ItemId::Flowing_Lava, ItemId::Lava_Bucket) && Fuel()->StackCount() < 1)
        _state.Fuel = BurningLava();
    // Fuel is left out on purpose: a fuel stack of 0 is the last piece still burning, and its
    // BurningTime is still needed.
    for (Stack* slot : {&_state.Ingredient, &_state.AdditionalFuel, &_state.Product})
        if (*slot && (*slot)->StackCount() < 1) *slot = nullptr;
    _state.BurningTick = HasBurningFuel() ? std::clamp(BurningTick(), 0, Fuel()->BurningTime) : 0;
    // Stays below CookedTime because Cook compares for equality after adding one. Starting at
    // CookedTime, it would step past the end and not finish.
    _state.CookingTick = std::clamp(CookingTick(), 0, CookedTime - 1);

    OnContentsChanged();
    OnBurning.Raise(BurningProgress());
    OnCooking.Raise(CookingProgress());
    ChangeBurningStatus(BurningTick() != 0 || (HasBurningFuel() && Ingredient()));
    // Replays the missed ticks, and stops early once ingredient, fuel or room for the product runs
    // out. The rest of the missed time is then dropped.
    for (; missed > 0 && CanCook(); missed--) Cook();
    OnSlotChanged.Raise(nullptr, FurnaceSlot::Fuel);
}

void Furnace::OnPlaced(int16_t dimension) {
    PlacedTileEntity::OnPlaced(dimension);
    // Makes the next tick show the status afresh. Until then, ChangeBurningStatus just records it.
    _isShown = false;
}

void Furnace::OnTick(int64_t tickCount) {
    {
        ContentsLock lock;
        if (!IsInPlay()) return;
        _state.TotalTime = tickCount;
        Cook();
    }
    if (!std::exchange(_isShown, true)) ShowStatus();
    // It happens on every device of a hosted world, and falls on one.
    const std::vector<Stack> displaced = std::exchange(_displaced, {});
    if (!Rules::KeepsWorld(*Container->GameData())) return;
    for (const Stack& item : displaced) Container->DropManager()->DropItem(Shift(WorldPos(), FaceDirection), item);
}

// --- Cooking

bool Furnace::HasBurningFuel() const {
    return Fuel() && Fuel()->BurningTime > 0;
}

bool Furnace::CanCook() const {
    // Fuel with a BurningTime is enough here, even between two pieces; a full product stack holds
    // the cooking back.
    return Ingredient() && HasBurningFuel() && !(Product() && Stacks::Room(*Product()) == 0);
}

float Furnace::BurningProgress() const {
    return HasBurningFuel() ? float(BurningTick()) / float(Fuel()->BurningTime) : 0;
}

void Furnace::Cook() {
    // Without fuel, started cooking falls back by one each tick until it reaches 0.
    if (HasBurningFuel()) {
        Burn();
    } else if (CookingTick() > 0) {
        _state.CookingTick--;
        OnCooking.Raise(CookingProgress());
    }
    // Asked after Burn, which may just have used up the fuel or moved another item into its slot.
    if (!CanCook()) return;
    _state.CookingTick++;
    OnCooking.Raise(CookingProgress());
    if (CookingTick() == CookedTime) FinishItem();
}

void Furnace::Burn() {
    // A piece with a BurningTime of 300 sets the tick to 300, and the next 300 calls count it down
    // to 0. The call after that lights another piece, fetches the additional fuel or clears the
    // slot.
    if (BurningTick() > 0) {
        _state.BurningTick--;
        OnBurning.Raise(BurningProgress());
        // With an ingredient waiting the status stays on, so the furnace doesn't flicker between
        // two pieces of fuel.
        if (BurningTick() == 0 && !Ingredient()) ChangeBurningStatus(false);
    } else if (Fuel()->StackCount() > 0) {
        Ingredient() ? ConsumeFuel() : ChangeBurningStatus(false);
    } else if (AdditionalFuel()) {
        MoveAdditionalFuelUp();
    } else {
        _state.Fuel = nullptr;
        ChangeBurningStatus(false);
    }
}

void Furnace::ConsumeFuel() {
    // The last piece leaves a stack of 0 in the slot, which stays until its ticks have run out.
    Fuel()->SetStackCount(Fuel()->StackCount() - 1);
    if (Fuel()->ItemId == ItemId::Lava_Bucket) {
        // Burning lava takes over the slot, so any further buckets of the stack have to leave it.
        // The empty bucket goes beside the fuel.
        if (Fuel()->StackCount() > 0) _displaced.push_back(Fuel());
        _state.Fuel = BurningLava();
        SetAdditionalFuel(ItemSet::GetItemClone(ItemId::Bucket, 0, 1));
    }
    // Read after the exchange above, so a bucket of lava burns with the time of its lava.
    _state.BurningTick = Fuel()->BurningTime;
    if (!_isActive) ChangeBurningStatus(true);
    OnFuelUse.Raise(*Fuel());
    OnContentsChanged();
}

// A bucket of lava stays one until it is needed, so that it can still be taken out.
void Furnace::MoveAdditionalFuelUp() {
    // The additional slot must hold something, as the new fuel is used without a check. An empty
    // bucket can arrive this way too; it doesn't burn, so the status goes off.
    _state.Fuel = std::exchange(_state.AdditionalFuel, nullptr);
    Fuel()->BackpackId = FuelId;
    if (!HasBurningFuel()) ChangeBurningStatus(false);
    OnContentsChanged();
}

// What has no recipe comes out as it went in.
void Furnace::FinishItem() {
    if (Product()) {
        Product()->SetStackCount(Product()->StackCount() + 1);
    } else {
        const ItemSet::Template cooked = CraftManager::Instance().GetCookedItem(*Ingredient());
        _state.Product = Stacks::Copy(cooked ? *cooked : *Ingredient(), 1);
        Product()->BackpackId = ProductId;
    }
    // Noted now for the report at the end, because CookFinished may put another item into the fuel
    // slot.
    const ItemId fuel = Fuel()->ItemId;
    Ingredient()->SetStackCount(Ingredient()->StackCount() - 1);
    if (Ingredient()->StackCount() < 1) _state.Ingredient = nullptr;
    _state.CookingTick = 0;
    RaiseOnChange();
    CookFinished();
    OnContentsChanged();
    FirebaseAnalyticsController::Instance().SendCraft(Product().get(), CraftType::Furnace, GetExp(*Product()), fuel,
                                                      "Completed");
}

// The water of a sponge fills a bucket that lies beside the fuel.
void Furnace::CookFinished() {
    if (Product()->ItemId == ItemId::Sponge && AdditionalFuel() && AdditionalFuel()->ItemId == ItemId::Bucket) {
        // Of two buckets one is left over, and SetAdditionalFuel pushes it out to make room for
        // the filled one. A single bucket goes down to 0 and is simply replaced.
        AdditionalFuel()->SetStackCount(AdditionalFuel()->StackCount() - 1);
        SetAdditionalFuel(ItemSet::GetItemClone(ItemId::Water_Bucket, 0, 1));
        // If the fuel is already spent, the water bucket moves straight into its slot, and the
        // event below then carries null.
        if (BurningTick() == 0 && Fuel()->StackCount() < 1) MoveAdditionalFuelUp();
        OnSlotChanged.Raise(AdditionalFuel().get(), FurnaceSlot::Fuel);
    }
    OnCook.Raise(*Product());
}

void Furnace::SetAdditionalFuel(Stack item) {
    // What still lay in the slot isn't lost: it joins the displaced items, which OnTick drops in
    // front of the furnace.
    if (AdditionalFuel() && AdditionalFuel()->StackCount() > 0) _displaced.push_back(AdditionalFuel());
    item->BackpackId = AdditionalFuelId;
    _state.AdditionalFuel = std::move(item);
}

void Furnace::OnContentsChanged() {
    _level = ItemSignalCalculator::CalculateFurnaceSignal(*this);
    // The level is worked out even out of play, as during loading, but there is no column to mark
    // and nobody to tell then.
    if (!IsInPlay()) return;
    MarkColumnChanged();
    ContentsLock::Afterwards(
        [self = Shared(this)] { self->Container->EventManager()->RaiseComparatorInputPowerChanged(self.get()); });
}

// --- Its look

void Furnace::ChangeBurningStatus(bool status) {
    // Turning off twice does nothing, so callers needn't check the status first.
    if (!_isActive && !status) return;
    _isActive = status;
    BurningStatusChanged.Raise(status, WorldPos());
    if (_isShown) ContentsLock::Afterwards([self = Shared(this)] { self->ShowStatus(); });
}

void Furnace::ShowStatus() {
    const BlockData old = Cell();
    // The call may have waited for the lock, and the block can have been replaced by then. Without
    // this test a furnace would be written over it.
    if (!Is::OneOf(old.ItemId(), ItemId::Furnace, ItemId::Burning_Furnace)) return;
    IParticleManager& particles = *Container->ParticleManager();
    _isActive ? particles.ShowBurningFurnace(WorldPos(), old.FaceDirection())
              : particles.HideBurningFurnace(WorldPos());
    const ItemId look = _isActive ? ItemId::Burning_Furnace : ItemId::Furnace;
    if (old.ItemId() == look) return;
    // Others would take the glowing block for another furnace, an empty one.
    const ChangeOutbox::Untold scope(Place());
    // The cell is built anew, so the direction has to be carried over from the old one.
    SetCell(BlockData({.ItemId = look, .Face = old.FaceDirection()}));
}

}  // namespace Vantor::Cubora
