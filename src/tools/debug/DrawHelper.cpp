/*
 * Draws lines that vanish by themselves: DrawPath puts a line renderer on a new scene object and
 * starts a routine that destroys it later, and DrawBox turns a box into such a path.
 */
#include "tools/debug/DrawHelper.h"

#include "engine/graphics/Renderer.h"
#include "frame/tasks/Task.h"

namespace Vantor::Cubora {

static Engine::Routine RemoveLater(Engine::Ref<Engine::SceneObject> mark, Engine::Seconds life) {
    co_yield life;
    Engine::Destroy(mark);
}

void DrawHelper::DrawPath(const std::vector<Engine::Vector3>& points, Engine::Color32 color, float seconds) {
    constexpr float Width = 0.02f;
    Engine::SceneObject* mark = Engine::SceneObject::Create("Mark");
    const auto line = mark->AddComponent<Engine::LineRenderer>();
    line->SetPoints(points);
    line->SetWidth(Width, Width);
    line->SetColors(color, color);
    Task removal(RemoveLater(mark, Engine::Seconds{seconds}));
}

// Neighbours in the list differ in one bit, so each step follows an edge. The 15 steps cover 12
// edges, as 1-5, 3-7 and 2-6 are walked twice.
void DrawHelper::DrawBox(const Engine::Box& box, Engine::Color32 color, float seconds) {
    // One line along all twelve edges; a corner's bits are its x, y and z.
    constexpr int Corners[] = {0, 1, 3, 2, 0, 4, 5, 1, 5, 7, 3, 7, 6, 2, 6, 4};
    std::vector<Engine::Vector3> points;
    for (int corner : Corners) {
        // Corner 5 is 101 in binary: plus in x, minus in y, plus in z.
        const auto side = [corner](int bit) { return corner >> bit & 1 ? 1.0f : -1.0f; };
        points.push_back(box.centre +
                         Engine::Vector3(box.extents.x * side(0), box.extents.y * side(1), box.extents.z * side(2)));
    }
    DrawPath(points, color, seconds);
}

}  // namespace Vantor::Cubora
