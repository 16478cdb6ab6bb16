#pragma once

#include "tileentities/BaseTileEntity.h"
#include "tileentities/parts/AnvilWork.h"
#include "tileentities/parts/WorkSlot.h"

namespace Vantor::Cubora {

// Repairs, combines and renames items, and wears out. It holds items only while its panel is open. Main thread.
class Anvil : public BaseTileEntity {
public:
    Anvil() = default;
    Anvil(IServiceLocator& container, Vector3i worldPos, std::string blockName)
        : BaseTileEntity(worldPos, std::move(blockName)), _container(&container) {}

    // The item that is worked on, and what is spent on it.
    WorkSlot Target, Sacrifice;
    // Both go back to the player.
    void DropItems(IPlayerController& player);

    // The one that the target was given, else that of its kind; empty without a target.
    std::string TargetName() const;
    // What Use would make under this name; none when nothing can be made.
    std::optional<AnvilWork> GetResult(const std::string& itemName) const;
    // Hands the result to the player, who has paid for it.
    void Use(IPlayerController& player, const AnvilWork& work);

    // It has landed there; `damage`, 0 to 100, is its chance of a crack.
    void ApplyFalling(int damage, Vector3i worldPos);
    // The third one leaves nothing of it.
    void Crack();

private:
    IServiceLocator* _container = nullptr;
};

}  // namespace Vantor::Cubora
