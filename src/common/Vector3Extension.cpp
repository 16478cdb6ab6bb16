#include "common/Vector3Extension.h"

namespace Vantor::Cubora {

Direction ToDirection4(Engine::Vector3 look) {
    Engine::Vector3 size = Utils::Abs(look);
    if (size.x > size.z) return look.x > 0 ? Direction::East : Direction::West;
    return look.z > 0 ? Direction::North : Direction::South;
}

Direction ToDirection6(Engine::Vector3 look) {
    Engine::Vector3 size = Utils::Abs(look);
    if (size.x >= size.z && size.x >= size.y) return look.x > 0 ? Direction::East : Direction::West;
    if (size.z >= size.x && size.z >= size.y) return look.z > 0 ? Direction::North : Direction::South;
    return look.y > 0 ? Direction::Up : Direction::Down;
}

}  // namespace Vantor::Cubora
