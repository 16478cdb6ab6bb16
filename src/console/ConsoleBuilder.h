#pragma once
#include "world/storage/BlockDataPosition.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

class Block;
class IServiceLocator;

enum class FillMode {
    Destroy,  // the whole box
    Hollow,   // its shell, with air inside
    Outline,  // its shell; the inside stays
};

// Writes one kind of block into the world for a command, as one batch of changes. Cells that aren't loaded are left
// out. Main thread, as block kinds build there.
class ConsoleBuilder {
public:
    enum class Outcome { Failed, Filled, OneBlockSet };

    ConsoleBuilder(IServiceLocator& container, ItemId itemId, uint8_t decorId);

    bool SetBlock(Vector3i cell);
    // Between the lowest corner and the highest. Of chests it sets one.
    Outcome Fill(Vector3i from, Vector3i to, FillMode mode);

private:
    struct FillCell {
        BlockDataPosition Position;
        bool IsShell;
    };

    std::vector<FillCell> CellsOf(Vector3i from, Vector3i to, FillMode mode) const;
    // The side that the block would hang on, or Down.
    Direction FindAdheredBlock(const BlockDataPosition& position) const;
    bool IsSupported(const BlockDataPosition& position) const;
    void FillShell(const BlockDataPosition& position);
    void Hollow(const BlockDataPosition& position);
    void BuildAir(const BlockDataPosition& position);
    bool BuildBlock(const BlockDataPosition& position);
    void BuildChest(const BlockDataPosition& position);
    void Record(const BlockDataPosition& position, const BlockData& old, const BlockData& cell);
    void Apply();
    void JoinRails();

    IServiceLocator& _container;
    const ItemId _itemId;
    const uint8_t _decorId;
    const Block& _block;
    EvolvedBlocks _evolved;
    std::vector<Vector3i> _rails;
};

}  // namespace Vantor::Cubora
