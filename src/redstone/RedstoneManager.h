#pragma once
#include "redstone/IRedstoneManager.h"

namespace Vantor::Cubora {

class IServiceLocator;
class TestRedstoneBlockHelper;

// The game's own; the helper stands in for the world in tests.
class RedstoneManager : public IRedstoneManager {
public:
    RedstoneManager(IServiceLocator* container, TestRedstoneBlockHelper* testHelper);
};

}  // namespace Vantor::Cubora
