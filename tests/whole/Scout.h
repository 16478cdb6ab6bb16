#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/maths/Maths.h"
#include "support/Newcomer.h"

namespace Vantor::Cubora {
class LivingCreature;
}

// What a player finds out by looking around in the loaded world. Nothing here changes it.
namespace Vantor::Cubora::Scout {
using namespace Orbweave;
using Newcomer::Place;

constexpr Vector3i Faces[] = {Vector3i::Up,   Vector3i::Forward, Vector3i::Right,
                              Vector3i::Back, Vector3i::Left,    Vector3i::Down};

// Heights, both counting.
struct Layer {
    int Lowest, Highest;
};
constexpr Layer Surface{58, 100}, Topsoil{56, 66}, Rock{30, 64}, Depths{3, 24};

// The nearest first.
std::vector<Vector3i> Blocks(ItemId id, Layer layer);
std::vector<LivingCreature*> Creatures(const std::function<bool(LivingCreature&)>& wanted);
// Beasts of prey too.
bool IsMonster(const LivingCreature& creature);
// Those on about the same level.
std::vector<LivingCreature*> MonstersNear(Vector3i cell, float distance);

bool Touches(Vector3i cell, ItemId neighbour);
// On firm ground, dry and unhurt.
bool CanStand(Vector3i feet);
// Nothing runs or falls into the hole.
bool IsSafeToDig(Vector3i cell);
std::optional<Vector3i> PlaceToPickUp(Engine::Vector3 item);
// The nearest to `middle`, at most so many cells from it along each axis.
std::optional<Vector3i> Nearest(Vector3i middle, int reach, const Place& wanted);
// The lowest corner of a box of air and plants, on level earth under the open sky.
std::optional<Vector3i> LevelSite(Vector3i near, Vector3i size);

struct Aim {
    Engine::Vector3 Point;
    // What the point belongs to.
    Vector3i Cell;
    // So many blocks before it may be dug away.
    int Obstacles = 0;
    // Where the player must not stand; may be empty.
    Place Taken;
    // No monster is this near.
    float Clearance = 9;
    // Plants don't hide it.
    bool IsCreature = false;
};
// Where to stand to have the point in reach and in sight.
std::optional<Vector3i> Stance(const Aim& aim);

}  // namespace Vantor::Cubora::Scout
