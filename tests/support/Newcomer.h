#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

// Somebody at mouse and keys. They read the world to see where things are, but change it through input alone. What
// they can't get done throws, and tells why.
namespace Vantor::Cubora::Newcomer {
using namespace Orbweave;

using Place = std::function<bool(Vector3i)>;

ItemId BlockAt(Vector3i cell);
bool IsSolid(Vector3i cell);
Vector3i Feet();
int Owned(ItemId id);

// --- Moving
// Drags the view until the point is in the middle of the screen.
void LookAt(Engine::Vector3 point);
// Straight there, or to a point that much beside the middle of the cell.
void StepTo(Vector3i cell, Engine::Vector3 aside = {});
// To the nearest place on foot that is `wanted`, from here on cell by cell.
std::deque<Vector3i> FindWay(const Place& wanted);
void WalkTo(const Place& wanted);

// --- Working
// Holds the mouse on the block, and on whatever is before it, until it is gone.
void Dig(Vector3i cell);
// Taps the face of the block that looks this way.
void TapFace(Vector3i block, Vector3i face);
// Sets the held block against that face.
void Build(Vector3i block, Vector3i face);
// The same on the top of a block that is higher than the eyes.
void JumpAndBuildOn(Vector3i block);

// --- Panels
void Tap(const std::string& path);
// The slot below `path` that shows this item.
void TapItem(const std::string& path, ItemId id);
// Out of the backpack.
void TakeInHand(ItemId id);
// On the open page of recipes.
void Craft(ItemId id, int times = 1);

}  // namespace Vantor::Cubora::Newcomer
