#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"

namespace Vantor::Cubora {

// Lines that divide the square from (0, 0) to (1, 1) of its object into cells.
class Grid : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnStart() override { UpdateLines(); }

    int CellCount() const { return _cellCount; }
    void SetCellCount(int count);

private:
    void UpdateLines();
    void AddLine();

    int _cellCount = 1;
    std::vector<float> _lineThickness;  // in turn
    Engine::Ref<Engine::Material> _material;
    Engine::Ref<Engine::Mesh> _quad;
    std::vector<Engine::Ref<Engine::SceneObject>> _lines;
};

}  // namespace Vantor::Cubora
