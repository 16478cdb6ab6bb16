#pragma once

// All kinds of vehicle.
#include "entities/vehicles/Boat.h"
#include "entities/vehicles/CartTNT.h"
#include "entities/vehicles/ContainerCarts.h"
