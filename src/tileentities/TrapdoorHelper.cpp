/*
 * Toggles a trapdoor by writing a new cell over the old one, then plays the sound and announces
 * the change.
 */
#include "tileentities/TrapdoorHelper.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/IPlayerController.h"
#include "world/blocks/BlockActions.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::TrapdoorHelper {

bool UseTrapdoor(Vector3i worldPos, IServiceLocator& container, const IPlayerController* playerController) {
    BlockDataPosition place = container.World()->GetBlockDataPosition(worldPos, false);
    BlockData old = place.BlockData();
    if (!place.Chunk || !IsTrapdoor(old.ItemId())) return false;

    Vector3i feet = playerController ? playerController->CurrentPosWorld() : Vector3i();
    // The player takes up two cells, so both feet and head count; without a player nothing is in
    // the way.
    bool isInTheWay = playerController && (worldPos == feet || worldPos == feet + Vector3i::Up);
    uint8_t state = old.AdditionalData();
    // A closed one opens. An open one closes unless the player is in its cell, and then it is
    // written again as open.
    bool open = !(state & 1) || isInTheWay;
    // The bit for the half is kept and the open bit set anew, so 2 becomes 3 and 3 becomes 2.
    // Height and width swap as the panel turns.
    BlockData trapdoor({.ItemId = old.ItemId(),
                        .DecorId = open,
                        .Height = static_cast<uint8_t>(open ? 15 : 2),
                        .Width = static_cast<uint8_t>(open ? 2 : 15),
                        .Face = old.FaceDirection(),
                        .Overlay = Anti(old.FaceDirection()),
                        .AdditionalData = static_cast<uint8_t>((state & 2) | open)});
    place.SetBlock(trapdoor, {.Render = true});
    if (open)
        container.SoundsManager()->PlayDoorOpen(Utils::ToV3(worldPos));
    else
        container.SoundsManager()->PlayDoorClose(Utils::ToV3(worldPos));
    BlockActions::Announce(place, old, trapdoor, container);
    return true;
}

}  // namespace Vantor::Cubora::TrapdoorHelper
