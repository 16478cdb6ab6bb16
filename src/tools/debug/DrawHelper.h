#pragma once
#include <vector>

#include "engine/maths/Maths.h"

// Marks places in the scene for those who look for a fault. A mark stays for so many seconds; with 0 until the next
// frame.
namespace Vantor::Cubora::DrawHelper {

void DrawPath(const std::vector<Engine::Vector3>& points, Engine::Color32 color, float seconds);
// Its edges.
void DrawBox(const Engine::Box& box, Engine::Color32 color, float seconds);

}  // namespace Vantor::Cubora::DrawHelper
