/*
 * Keeps up to 24 plans by column and row, and drops the one stored earliest to make room for
 * another.
 */
#pragma once
#include <memory>
#include <mutex>
#include <vector>

namespace Vantor::NativePlugin::Terrain {

/// Remembers the plans of the squares that were asked for last.
template <class Plan>
class Recent {
public:
    template <class Make>
    std::shared_ptr<const Plan> Get(int column, int row, Make make) {
        // Held while `make` runs, so threads can't build the same plan twice; `make` must not call
        // Get on this object.
        std::lock_guard lock(_lock);
        for (const Known& known : _known)
            if (known.column == column && known.row == row) return known.plan;
        if (_known.size() == Most) _known.erase(_known.begin());
        _known.push_back({column, row, make()});
        return _known.back().plan;
    }

private:
    static constexpr size_t Most = 24;
    struct Known {
        int column, row;
        std::shared_ptr<const Plan> plan;
    };
    std::mutex _lock;
    std::vector<Known> _known;
};

}  // namespace Vantor::NativePlugin::Terrain
