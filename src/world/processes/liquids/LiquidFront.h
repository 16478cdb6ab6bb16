#pragma once

#include <unordered_map>
#include <vector>

#include "shared/types/LiquidDirection.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// A cell of liquid that may still move.
struct Liquid {
    Vector3iD Position;
    int Depth = 0;  // the distance from a source
    LiquidDirection Direction = LiquidDirection::None;
    bool IsRemoved = false;
};

// The cells that one step of a flow works on, in the order of their coming.
class LiquidFront {
public:
    bool IsEmpty() const { return _index.empty(); }
    // Null without one.
    Liquid* Find(const Vector3iD& position) {
        const auto found = _index.find(position);
        return found == _index.end() ? nullptr : &_cells[found->second];
    }
    void Add(const Liquid& liquid) {
        if (_index.try_emplace(liquid.Position, _cells.size()).second) _cells.push_back(liquid);
    }
    void Remove(const Vector3iD& position) {
        if (Liquid* liquid = Find(position)) liquid->IsRemoved = true;
        _index.erase(position);
    }
    const std::vector<Liquid>& Cells() const { return _cells; }
    // Moves all cells into `cells` and leaves the front empty.
    void TakeAll(std::vector<Liquid>& cells) {
        cells.clear();
        cells.swap(_cells);
        _index.clear();
        std::erase_if(cells, [](const Liquid& liquid) { return liquid.IsRemoved; });
    }

private:
    std::vector<Liquid> _cells;
    std::unordered_map<Vector3iD, size_t> _index;
};

}  // namespace Vantor::Cubora
