#pragma once
#include <cstdint>

namespace Vantor::Cubora {

// Where the player's camera stands; the setting holds one of these numbers.
enum class CamType : int32_t {
    FPC = 0,  // in the head
    TPC = 1,  // behind the player
    SC = 2,   // in front, looking back at the face
};

}  // namespace Vantor::Cubora
