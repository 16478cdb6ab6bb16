#include "world/blocks/Block.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Block::IsGoodDevice() {
    Pending("Block::IsGoodDevice");
    return false;
}
bool Block::CanDrop(IPlayerController&) const {
    Pending("Block::CanDrop");
    return false;
}
float Block::DiggingTime(IPlayerController*, ToolType, WeaponType, ItemMaterial) const {
    Pending("Block::DiggingTime");
    return 0;
}
bool Block::Use(IPlayerController*, Vector3i, Engine::Vector3, IServiceLocator&) const {
    Pending("Block::Use");
    return false;
}
bool Block::Ignite(IPlayerController*, const BlockData&, Vector3i, Engine::Vector3, IServiceLocator&) const {
    Pending("Block::Ignite");
    return false;
}
void Block::IgniteTNT(Vector3i, IServiceLocator&, IPlayerController*) {
    Pending("Block::IgniteTNT");
}
bool Block::Build(const BlockBuilding&, bool&) const {
    Pending("Block::Build");
    return false;
}
bool Block::Farm(IPlayerController*, Vector3i, IServiceLocator&) const {
    Pending("Block::Farm");
    return false;
}

}  // namespace Vantor::Cubora
