/*
 * Writes and reads the blueprint section of the game data for the case where it holds no
 * blueprints. The section is a 64-bit update time followed by a 32-bit zero, and both directions
 * must keep that order.
 */
#include "blueprints/BlueprintManager.h"

#include "frame/records/GameData.h"
#include "pending/Pending.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

BlueprintManager::BlueprintManager(IServiceLocator*) {
    Pending("BlueprintManager::BlueprintManager");
}
BlueprintManager::~BlueprintManager() = default;
void BlueprintManager::Serialize(const GameData& gameData, ByteWriter& writer) {
    Pending("BlueprintManager::Serialize");
    writer.Int64(gameData.BlueprintsLastUpdated).Int32(0);
}
bool BlueprintManager::Deserialize(IServiceLocator&, ByteReader& reader, GameData& gameData) {
    Pending("BlueprintManager::Deserialize");
    gameData.BlueprintsLastUpdated = reader.Int64();
    // A written 0 passes; a 3 throws, as what follows could not be read. BlueprintsLastUpdated is
    // already overwritten by then.
    if (reader.Int32() != 0) throw NotImplementedError("Only an empty section of blueprints can be read");
    return true;
}
void BlueprintManager::BlueprintBlockSelected(Orbweave::Vector3i, bool) {
    Pending("BlueprintManager::BlueprintBlockSelected");
}

void BlueprintManager::ResetSelectedBlueprint() {
    Pending("BlueprintManager::ResetSelectedBlueprint");
}

}  // namespace Vantor::Cubora
