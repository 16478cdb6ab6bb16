#pragma once

#include <memory>
#include <vector>

#include "shared/types/Direction.h"
#include "tileentities/Dropper.h"

namespace Vantor::Cubora {

class IServiceLocator;
class Item;

class Dispenser : public Dropper {
public:
    Dispenser(IServiceLocator& container, Vector3i position, std::string blockName);

    void SetFaceDirection(Direction direction);
    // With copies.
    void FillUp(const std::vector<std::shared_ptr<Item>>& items);
};

}  // namespace Vantor::Cubora
