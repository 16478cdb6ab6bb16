#pragma once

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// A place that a creature considers, and how far away it is.
struct SearchDistanceData {
    Orbweave::Vector3i WorldPos;
    int32_t Distance = 0;

    bool operator==(const SearchDistanceData&) const = default;
    bool operator<(const SearchDistanceData& other) const { return Distance < other.Distance; }
};

}  // namespace Vantor::Cubora

template <>
struct std::hash<Vantor::Cubora::SearchDistanceData> {
    size_t operator()(const Vantor::Cubora::SearchDistanceData& data) const {
        return 614789805u - 1521134295u * uint32_t(data.WorldPos.GetHashCode()) + uint32_t(data.Distance);
    }
};
