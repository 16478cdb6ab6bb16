/*
 * Answers whether a player can sleep in a bed, and keeps who lies on it. The bed's own position is
 * its foot, and the head is stored beside it and recomputed when the cell's data changes. The
 * checks only read the world and the creatures near by. PutPlayer and GetUpPlayer belong together,
 * since the first hides the item in the player's hand and the second shows it again.
 */
#include "tileentities/Bed.h"

#include <algorithm>
#include <cmath>

#include "common/Utils.h"
#include "entities/LivingCreature.h"
#include "entities/ai/ICreatureController.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "frame/services/IServiceLocator.h"
#include "player/IPlayerController.h"
#include "player/avatar/hands/BaseHandController.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Wolves and creatures with an owner don't count, even where their kind is listed as hostile or
// aggressive.
bool DisturbsSleep(const Entity& entity) {
    const EntityId id = entity.Id();
    if (!SpawnManagerExtentions::IsHostileMob(id) && !SpawnManagerExtentions::IsAggressiveAnimal(id)) return false;
    const auto* creature = dynamic_cast<const LivingCreature*>(&entity);
    const auto* pet = creature ? dynamic_cast<const ITameable*>(creature->Controller()) : nullptr;
    return id != EntityId::Wolf && !(pet && pet->HasOwner());
}

}  // namespace

Bed::Bed(IServiceLocator& container, Vector3i worldPosFoot, Vector3i worldPosHead)
    : FixedTileEntity(worldPosFoot), _container(&container), _worldPosHead(worldPosHead) {}

Direction Bed::WorlDirection() const {
    const Vector3i step = _worldPosHead - WorldPos();
    if (step.z > 0) return Direction::North;
    // Equal positions, as in a default bed, also end up as South.
    if (step.z < 0 || step.x == 0) return Direction::South;
    return step.x > 0 ? Direction::East : Direction::West;
}

Vector3i Bed::RespawnPosition() const {
    // A foot in the top two layers gives its own cell. If SIZE_Y were 128, a foot at 125 would
    // give 126, and one at 126 would stay at 126.
    return WorldPos().y < Chunk::SIZE_Y - 2 ? WorldPos() + Vector3i::Up : WorldPos();
}

SleepingFail Bed::CheckSleepingPosition() const {
    SleepingFail fail = SleepingFail::None;
    for (Vector3i half : {WorldPos(), _worldPosHead}) {
        for (int height : {1, 2}) {
            const BlockData above = _container->World()->GetBlockData(half + Vector3i::Up * height);
            // A solid block ends the search at once, while fire is only remembered. Fire over the
            // foot and stone over the head thus give Position.
            if (BlockOf(above).IsCollider()) return SleepingFail::Position;
            if (above.ItemId() == ItemId::Fire) fail = SleepingFail::Fire;
        }
    }
    return fail;
}

bool Bed::EnemiesTooClose(const IPlayerController& playerController) const {
    // The centre has the bed's column but the player's height. The added 0.1 keeps feet slightly
    // below a block's edge on the upper level: 63.95 becomes 64.
    const Vector3i centre(WorldPos().x, static_cast<int>(std::floor(playerController.TrPosition().y + 0.1f)),
                          WorldPos().z);
    return std::ranges::any_of(_container->SpawnManager()->GetNearbyEntities(centre), [&](const Entity* entity) {
        // The reach is a circle seen from above: 6 and 5 blocks away give 61, within 64, but 6 and
        // 6 give 72.
        const Engine::Vector3 away = entity->Position() - Utils::ToV3(centre);
        return DisturbsSleep(*entity) && std::abs(away.y) <= SafeSleepHeight &&
               away.x * away.x + away.z * away.z <= SafeSleepDistance * SafeSleepDistance;
    });
}

void Bed::PutPlayer(IPlayerController& playerController) {
    SetInteractPlayerController(&playerController);
    playerController.Hand()->SetItemVisibility(false);
}

void Bed::GetUpPlayer() {
    // UnLock forgets the sleeper, so the item has to be shown before it.
    if (IPlayerController* sleeper = InteractPlayerController()) sleeper->Hand()->SetItemVisibility(true);
    UnLock();
}

void Bed::UpdateData(const BlockData& cell) {
    // A bed's cell faces from head to foot, so the head lies one step against it. Other facings
    // leave the head where it was.
    if (cell.FaceDirection() <= Direction::West) _worldPosHead = WorldPos() - Utils::ToV3i(cell.FaceDirection());
}

void Bed::Dispose() {
    UnLock();
    FixedTileEntity::Dispose();
}

}  // namespace Vantor::Cubora
