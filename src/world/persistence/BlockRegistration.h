#pragma once
namespace Vantor::Cubora {

class Chunk;

// What the cells of a chunk that was read from its file mean to the rest of the game. The signal engine finds its own
// plates, hooks and observers once the column is in the world.
class BlockRegistration {
public:
    // Registers the blocks that are more than a cell but have no record, and raises the flags of sections where random
    // ticks, fire or lava have work to do. On the worker that loads the chunk.
    static void RegisterBlocks(Chunk& chunk);
};

}  // namespace Vantor::Cubora
