#pragma once
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The cells of all players' feet and heads, as they are now.
class TakenByPlayers {
public:
    explicit TakenByPlayers(IServiceLocator& container);
    bool Contains(Orbweave::Vector3i cell) const;

private:
    std::vector<Orbweave::Vector3i> _feet;
};

}  // namespace Vantor::Cubora
