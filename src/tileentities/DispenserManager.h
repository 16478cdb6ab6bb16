/*
 * Makes dispensers through FacingManager, which points a new one along its cell's face.
 */
#pragma once
#include "tileentities/Dispenser.h"
#include "tileentities/DropperManager.h"

namespace Vantor::Cubora {

class DispenserManager : public FacingManager<Dispenser> {
public:
    using FacingManager::FacingManager;
};

}  // namespace Vantor::Cubora
