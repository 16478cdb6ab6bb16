/*
 * Draws the grid with stretched quads, kept in _lines and laid out anew at each change of the cell
 * count; lines are added when there are too few and switched off when there are too many.
 */
#include "ui/inventory/furniture/Grid.h"

#include "engine/core/SceneObject.h"
#include "engine/graphics/Renderer.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Grid);

void Grid::Fields(Engine::FieldList& fields) {
    fields("cellCount", _cellCount)("lineThickness", _lineThickness)("material", _material)("quad", _quad);
}

void Grid::SetCellCount(int count) {
    // At least 1, as UpdateLines divides by it.
    _cellCount = std::max(count, 1);
    UpdateLines();
}

void Grid::UpdateLines() {
    // The first half of the lines in use stands upright, the second lies level. 4 cells take 5 + 5
    // lines, at 0, 0.25, 0.5, 0.75 and 1; going down to 2 cells uses 6 and hides 4.
    const size_t perAxis = size_t(_cellCount) + 1;
    while (_lines.size() < 2 * perAxis) AddLine();
    for (size_t i = 0; i < _lines.size(); i++) _lines[i]->SetActive(i < 2 * perAxis);

    for (size_t i = 0; i < perAxis; i++) {
        // The thicknesses take turns, so at least one is needed.
        const float at = float(i) / float(_cellCount), thickness = _lineThickness.at(i % _lineThickness.size());
        Engine::Transform &upright = _lines[i]->GetTransform(), &level = _lines[perAxis + i]->GetTransform();
        upright.SetLocalPosition({at, 0.5f, 0});
        upright.SetLocalScale({thickness, 1, 1});
        level.SetLocalPosition({0.5f, at, 0});
        level.SetLocalScale({1, thickness, 1});
    }
}

void Grid::AddLine() {
    Engine::SceneObject* line = Engine::SceneObject::Create("Line", &GetTransform());
    // Same layer, so that a camera which picks by layer sees the lines along with their grid.
    line->SetRenderLayer(GetObject().RenderLayer());
    const auto renderer = line->AddComponent<Engine::MeshRenderer>();
    renderer->SetMesh(_quad);
    renderer->SetMaterial(_material);
    _lines.push_back(line);
}

}  // namespace Vantor::Cubora
