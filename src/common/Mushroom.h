#pragma once

namespace Vantor::Cubora {

struct BlockDataPosition;
class IServiceLocator;

// Where mushrooms may stand.
namespace Utils::Mushroom {

bool CanSetMushroom(const BlockDataPosition& data, IServiceLocator& container);

}  // namespace Utils::Mushroom

}  // namespace Vantor::Cubora
