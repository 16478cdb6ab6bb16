#include "tileentities/Chest.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Chest::Chest(IServiceLocator&, bool, Vector3i, std::shared_ptr<Chest>, std::string, bool) {
    Pending("Chest::Chest");
}
std::string Chest::TileName() const {
    Pending("Chest::TileName");
    return {};
}
Vector3i Chest::WorldPos() const {
    Pending("Chest::WorldPos");
    return {};
}
bool Chest::Lock(IPlayerController*) {
    Pending("Chest::Lock");
    return false;
}
void Chest::FillUpChest(const std::vector<std::shared_ptr<Item>>&) {
    Pending("Chest::FillUpChest");
}
void Chest::CheckNeighbour() {
    Pending("Chest::CheckNeighbour");
}
bool Chest::GetClosed() {
    Pending("Chest::GetClosed");
    return false;
}

}  // namespace Vantor::Cubora
