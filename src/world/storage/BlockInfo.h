#pragma once

#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// A cell's place in the world and what stands there.
struct BlockInfo {
    Vector3i Position;
    Orbweave::BlockData BlockData;

    friend bool operator==(const BlockInfo&, const BlockInfo&) = default;

    // Throws std::out_of_range when there are fewer cells than positions.
    static std::vector<BlockInfo> Zip(const std::vector<Vector3i>& positions,  // spare
                                      const std::vector<Orbweave::BlockData>& datas) {
        std::vector<BlockInfo> all;
        all.reserve(positions.size());
        for (size_t i = 0; i < positions.size(); i++) all.push_back({positions[i], datas.at(i)});
        return all;
    }
};

}  // namespace Vantor::Cubora

// Cells that are equal may differ in bytes, so only the place counts.
template <>
struct std::hash<Vantor::Cubora::BlockInfo> {
    size_t operator()(const Vantor::Cubora::BlockInfo& info) const {
        return std::hash<Vantor::Orbweave::Vector3i>()(info.Position);
    }
};
