/*
 * Holds an anvil's two slots, plans work on them and makes the anvil wear out. GetResult only
 * plans: it looks at the slots and leaves them as they are. Use then carries out such a plan by
 * emptying the slots and handing over the result. A use and a fall each roll for damage and meet
 * in Crack, which rewrites the world's cell. The number of cracks lives in that cell's decor and
 * not in this object.
 */
#include "tileentities/Anvil.h"

#include "common/Utils.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "items/Item.h"
#include "player/ItemHandling.h"
#include "services/FirebaseAnalyticsController.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float ChanceOfCrack = 0.12f;
// An anvil's decor counts its cracks.
constexpr uint8_t MostCracks = 2;

}  // namespace

void Anvil::DropItems(IPlayerController& player) {
    Target.GiveBack(player, *_container);
    Sacrifice.GiveBack(player, *_container);
}

std::string Anvil::TargetName() const {
    const Item* target = Target.Stack().get();
    if (!target) return "";
    if (!target->ItemName.empty()) return target->ItemName;
    return _container->LocalizationController()->GetDescription(target->ItemId, target->DecorId);
}

// The typed name counts as a renaming only if, once trimmed, it differs from TargetName. Leaving
// the shown name as it is therefore plans no new name.
std::optional<AnvilWork> Anvil::GetResult(const std::string& itemName) const {
    if (!Target.Stack()) return {};
    const std::string name(Orbweave::Utils::Trim(itemName));
    return AnvilWork::Plan(*Target.Stack(), Sacrifice.Stack().get(),
                           name == TargetName() ? std::nullopt : std::optional(name));
}

void Anvil::Use(IPlayerController& player, const AnvilWork& work) {
    // A repair with material takes only the pieces that it needed and leaves the rest in the slot.
    // With none counted, the whole sacrifice goes.
    if (work.MaterialUsed > 0)
        Sacrifice.UseUp(work.MaterialUsed);
    else
        Sacrifice.Clear();
    Target.Clear();
    Helper::TakeItemToBackpack(player, work.Result, *_container);
    for (ItemActionType action : work.Actions)
        FirebaseAnalyticsController::Instance().SendEnchanting(*work.Result, "Anvil", action, work.Cost, 0);
    if (RandomManager::NextFloat() < ChanceOfCrack) Crack();
}

void Anvil::ApplyFalling(int damage, Vector3i worldPos) {
    // Crack finds its cell through WorldPos, so the move has to come before it.
    Move(worldPos);
    const bool cracks = damage >= RandomManager::Next(0, 100);
    if (cracks) Crack();
    const BlockData cell = _container->World()->GetBlockData(worldPos);
    if (!cracks && cell.ItemId() == ItemId::Anvil)
        _container->SoundsManager()->PlayBlockBuilt(BlockOf(cell), Utils::ToV3(worldPos));
    else
        _container->SoundsManager()->PlayBlockDestroyed(BlockOf(cell), Utils::ToV3(worldPos));
}

void Anvil::Crack() {
    const BlockDataPosition place = _container->World()->GetBlockDataPosition(WorldPos(), false);
    const BlockData old = place.BlockData();
    // The cell may hold something else by now, or a decor beyond the known stages; neither is
    // touched.
    if (old.ItemId() != ItemId::Anvil || old.DecorId() > MostCracks) return;
    BlockData cracked = old;
    cracked.SetDecorId(old.DecorId() + 1);
    // Decor 0 becomes 1, and 1 becomes 2. At 2 the next crack puts air in place of the raised
    // decor, and the tile entity is unregistered after the cell is written.
    const bool breaks = old.DecorId() == MostCracks;
    if (breaks) cracked = BlockDatas::AirBlock;
    place.SetBlock(cracked, {.Render = true});
    BlockActions::Announce(place, old, cracked, *_container);
    if (breaks) _container->TileEntityManager()->UnregisterTileEntity(old, place.WorldPos);
}

}  // namespace Vantor::Cubora
