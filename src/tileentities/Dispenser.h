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

    std::string TileName() const override;
    Vector3i WorldPos() const override;
    bool Lock(IPlayerController* playerController) override;
    void SetFaceDirection(Direction direction);
    // With copies.
    void FillUp(const std::vector<std::shared_ptr<Item>>& items);
};

}  // namespace Vantor::Cubora
