#pragma once

namespace Vantor::Cubora {

struct EvolvedBlocks;
class IWorld;

// Shows and announces a batch whose cells a worker has written already. Those that somebody else has changed since are
// left out, so that nothing comes back which the player has just dug.
void ShowWrittenCells(IWorld& world, EvolvedBlocks written);

}  // namespace Vantor::Cubora
