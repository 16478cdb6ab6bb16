/*
 * Finds the cells that a blast reaches by walking rays out from its centre in steps of 0.3. Each
 * ray starts with a random intensity, loses some at every step and ends when that or its length is
 * used up. One walker serves all the rays of a cast, so it can remember the current cell and chunk
 * and gather each cell once.
 */
#include "world/processes/explosions/BlastRays.h"

#include <cmath>
#include <unordered_set>

#include "common/Utils.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

constexpr int HighestBlasted = 125;
constexpr float LossEachStep = 0.225f;
constexpr float ReachEachPower = 1.3f / 0.75f;

// Evenly over the sphere, from the bottom up.
const std::array<Vector3, BlastRays::RaysCount>& RayDirections() {
    static const auto directions = [] {
        constexpr float GoldenAngle = 2.3999631f;
        std::array<Vector3, BlastRays::RaysCount> all;
        for (size_t i = 0; i < all.size(); i++) {
            // Equal steps in height cover equal areas of a sphere. The values run from just above
            // -1 to just below 1, and from index 676 on they are positive, which is why a dome
            // starts at half the count.
            const float y = (2 * float(i) + 1) / BlastRays::RaysCount - 1;
            const float radius = std::sqrt(1 - y * y), angle = float(i) * GoldenAngle;
            all[i] = {radius * std::cos(angle), y, radius * std::sin(angle)};
        }
        return all;
    }();
    return directions;
}

class RayWalker {
public:
    RayWalker(IWorld& world, BlastRays::Shape shape) : _world(world), _isDome(shape == BlastRays::Shape::Dome) {}

    void CheckRay(Vector3 point, Vector3 direction, float length, float intensity) {
        using BlastRays::StepLength;
        for (float walked = 0; intensity > 0 && walked < length; walked += StepLength) {
            if (!Enter(Utils::ToV3i(point))) return;
            point += direction * StepLength;
            // Paid in spared cells too. In a sphere a block of resistance 5 costs (1 + 0.3) * 0.3
            // = 0.39 more, 0.615 a step in all.
            intensity -= LossEachStep;
            if (_isSpared) continue;
            if (!_isDome) intensity -= (BlockOf(_block).BlastResistance() / 5 + 0.3f) * StepLength;
            // Tested after the loss, so a block that uses up the ray stays.
            if (intensity > 0 && _block.ItemId() != ItemId::Air) Take();
        }
    }

    BlastReach Reach;

private:
    // Several steps lie in one cell, and most cells in one chunk.
    bool Enter(Vector3i cell) {
        // _cell starts as Undefined, so the first step loads its cell.
        if (cell == _cell) return true;
        if (cell.y < 0 || cell.y > HighestBlasted) return false;
        if (!_chunk || _chunk->WorldPos().Pos != BlockHelper::WorldToChunkPosition(cell))
            _chunk = _world.GetChunk(cell);
        // _cell and _block still belong together after a failure, because both are set only below
        // this point.
        if (!IsStable(_chunk)) return false;
        _cell = cell;
        _block = _chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(cell));
        _isSpared =
            (_isDome && Is::OneOf(_block.ItemId(), ItemId::Portal, ItemId::Obsidian)) || !_world.CanChangeBlock(cell);
        return true;
    }

    void Take() {
        // The set drops repeats while the vectors keep the order. A dome treats TNT like other
        // blocks.
        if (_taken.insert(_cell).second)
            (!_isDome && _block.ItemId() == ItemId::TNT ? Reach.TNT : Reach.Blocks).push_back(_cell);
    }

    IWorld& _world;
    const bool _isDome;
    Chunk* _chunk = nullptr;
    Vector3i _cell = Vector3i::Undefined;
    BlockData _block;
    bool _isSpared = false;
    std::unordered_set<Vector3i> _taken;
};

}  // namespace

BlastReach BlastRays::Cast(IWorld& world, Vector3 centre, float power, Shape shape) {
    RayWalker walker(world, shape);
    for (size_t i = shape == Shape::Dome ? RaysCount / 2 : 0; i < RaysCount; i++) {
        // The factor lies between 0.7 and 1.3. A dome of power 5 starts its rays at 3.5 to 6.5 and
        // so takes cells to a distance of about 4.2 to 8.1.
        const float intensity = (0.7f + Engine::Random::Range(0.0f, 0.6f)) * power;
        walker.CheckRay(centre, RayDirections()[i], power * ReachEachPower, intensity);
    }
    return std::move(walker.Reach);
}

}  // namespace Vantor::Cubora
