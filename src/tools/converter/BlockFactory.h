#pragma once
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class ConverterWorld;
class IServiceLocator;

// Cells from blocks of the foreign format: an id, which mostly is that of the game's own block, and four bits that say
// how it stands.
namespace BlockFactory {

// In the extra data of a door's half until both are put together, beside what it knows of Door's flags.
constexpr uint8_t DoorMark = 64;

// Air for what the game doesn't have.
BlockData Create(uint8_t id, uint8_t data);
// Gives those blocks their shape that depends on what stands around them, once all cells are there: panes, bars,
// fences, walls and rails join, and the halves of doors agree.
void PostProcess(ConverterWorld& world, IServiceLocator& container);

}  // namespace BlockFactory

}  // namespace Vantor::Cubora
