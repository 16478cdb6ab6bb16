#include "tileentities/Dispenser.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Dispenser::Dispenser(IServiceLocator&, Vector3i, std::string) {
    Pending("Dispenser::Dispenser");
}
std::string Dispenser::TileName() const {
    Pending("Dispenser::TileName");
    return {};
}
Vector3i Dispenser::WorldPos() const {
    Pending("Dispenser::WorldPos");
    return {};
}
bool Dispenser::Lock(IPlayerController*) {
    Pending("Dispenser::Lock");
    return false;
}
void Dispenser::SetFaceDirection(Direction) {
    Pending("Dispenser::SetFaceDirection");
}
void Dispenser::FillUp(const std::vector<std::shared_ptr<Item>>&) {
    Pending("Dispenser::FillUp");
}

}  // namespace Vantor::Cubora
