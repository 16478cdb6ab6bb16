#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Item;

// Settles who was first where several players dig or build in one cell. Each sees at once what he did, and hears it
// again among everybody's changes, in the one order that holds for all. What he finds there by then that he didn't know
// of was somebody else's: if that had dug the block before him, he gives back what fell out; if it had built there, his
// own block goes back to him, and the cell becomes the other's again. So each thing that leaves a cell is had by one.
// Main thread.
class SharedBlocks {
public:
    struct Cell {
        Vector3iD Place;
        BlockData Before, After;
    };
    using Stacks = std::vector<std::shared_ptr<Item>>;

    // --- What this device's player does
    // A block of that kind broke, and this fell out.
    void OnDug(Vector3iD place, const BlockData& block, const Stacks& loot);
    // The cells of a block that he built, and what it cost.
    void OnBuilt(std::vector<Cell> cells, std::shared_ptr<Item> paid);
    // His event with that number tells of the cell.
    void OnSent(Vector3iD place, int64_t event);
    // All that will be told has been.
    void OnAllSent();

    // --- What is heard
    void OnOthers(Vector3iD place, const BlockData& now);
    // Returns the cells that he has to give back, as they were, which he then has to tell.
    std::vector<Cell> OnOwn(int64_t event, const std::vector<Vector3iD>& places);
    // Whether others changed cells in which he did something: he may have to give back.
    bool HasRivals() const { return !_found.empty(); }
    // Nothing will come back.
    void Clear();

private:
    enum class Kind { Dug, Built, Returned };
    struct Deed {
        Kind What;
        std::vector<Cell> Cells;
        Stacks Items;       // what he got for it, or paid
        int64_t Event = 0;  // the one that told it
    };

    const BlockData* Found(const Cell& cell) const;
    bool HasDeedAt(const std::vector<Cell>& cells) const;
    void SettleDug(const Deed& deed);
    void SettleReturned(const Deed& deed);
    void SettleBuilt(Deed deed, std::vector<Cell>& returned);
    void DropFound(const Cell& cell);

    std::vector<Deed> _deeds;                         // in their order, until they come back
    std::unordered_map<Vector3iD, BlockData> _found;  // what others left in their cells since
    bool _isSettling = false;
};

}  // namespace Vantor::Cubora
