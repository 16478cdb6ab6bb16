#pragma once
#include "common/pools/IPoolManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The game's own.
class PoolManager : public IPoolManager {
public:
    explicit PoolManager(IServiceLocator* container);
    void InitializeMenu() override;
    void InitializeGame() override;
    void CleanMenuElements() override;
    void CleanGameElements() override;
};

}  // namespace Vantor::Cubora
