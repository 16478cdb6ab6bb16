#pragma once

namespace Vantor::Cubora {

class Chunk;

// Tells the sections of a chunk that was read from its file what lives in them.
class BlockRegistration {
public:
    // Raises the flags of sections where random ticks, fire or lava have work to do.
    static void RegisterBlocks(Chunk& chunk);
};

}  // namespace Vantor::Cubora
