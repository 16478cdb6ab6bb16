#pragma once
#include <mutex>
#include <set>
#include <span>
#include <unordered_map>
#include <vector>

#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Cells around which liquids and loose blocks have still to move: they rested when something changed there, or land was
// missing for their next step. Any thread.
class UnsettledCells {
public:
    void Add(const Vector3iD& cell);
    // Those of a column, which then has none.
    std::vector<Vector3iD> Take(Chunk2i column);

    // Kept in a file of their own, which older versions leave alone; at worst a cell is looked at in vain.
    std::vector<uint8_t> Write(std::span<const Vector3iD> others) const;
    void Read(std::span<const uint8_t> bytes);

private:
    using Columns = std::unordered_map<Chunk2i, std::set<uint16_t>>;  // of indices in the column

    static void Add(Columns& columns, const Vector3iD& cell);

    mutable std::mutex _lock;
    Columns _columns;
};

}  // namespace Vantor::Cubora
