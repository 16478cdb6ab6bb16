#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;
class Item;

// What a block keeps beyond its cell.
class ITileEntity {
public:
    virtual ~ITileEntity() = default;

    // The cells whose state it changed. Its manager has their column saved and announces them.
    Engine::Event<const std::vector<Vector3i>&> OnChange;
    // Whoever uses it lets go. Any thread.
    Engine::Event<> Disposed;

    // Shown on its panel; may be empty.
    virtual std::string TileName() const = 0;
    virtual void SetTileName(std::string name) = 0;
    virtual Vector3i WorldPos() const = 0;
    // False once its block is gone.
    virtual bool IsInPlay() const { return true; }
    // All that it holds, which falls out when its block is dug, blown up or pushed away. Empty slots may be among them.
    virtual std::vector<std::shared_ptr<Item>> Contents() const = 0;
    // Who uses it; null for nobody.
    virtual IPlayerController* InteractPlayerController() const = 0;
    // Claims it for a player, where the kind allows it.
    virtual bool Lock(IPlayerController* playerController) = 0;
    virtual bool UnLock() = 0;
    // By a piston or a cart, while no manager keeps it.
    virtual void Move(Vector3i newPos) = 0;
    // The planned block that it belongs to was built.
    virtual void LateInit() = 0;
    // Its cell changed.
    virtual void UpdateData(const BlockData& blockData) = 0;
    // Leaves every signal and raises Disposed.
    virtual void Dispose() = 0;
};

}  // namespace Vantor::Cubora
