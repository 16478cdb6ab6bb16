#pragma once

#include "engine/maths/Maths.h"
#include "tileentities/Door.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class IServiceLocator;

// A door stands in two cells, and either of them finds it.
class DoorManager : public KindManager<Door> {
public:
    using KindManager::KindManager;

    std::shared_ptr<ITileEntity> GetEntity(Vector3iD worldPos) override;
    std::vector<std::shared_ptr<Door>> GetDoors() const { return All(); }  // spare

    // The lower half of a new door, closed. It mirrors a door beside it, so that the two make a double door.
    static BlockData Construct(const BlockDataPosition& position, Engine::Vector3 lookDirection, ItemId itemId);
    // Writes and announces both halves, given either; false where they don't fit.
    static bool Build(const BlockData& blockToBuild, const BlockDataPosition& bdp, IServiceLocator& container,
                      bool checkOnly);
    // Removes both halves and their tile entity, given either.
    void DestroyDoor(Vector3iD worldPos);

protected:
    std::shared_ptr<Door> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
