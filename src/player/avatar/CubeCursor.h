#pragma once
#include <functional>
#include "engine/core/Routine.h"
#include "engine/graphics/Renderer.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The frame around the block that the player aims at, and the cracks on it while it is dug.
class CubeCursor : public Engine::Component {
public:
    static constexpr int SpriteCount = 9;

    void Fields(Engine::FieldList& fields) override;

    bool Enabled() const { return GetObject().ActiveSelf(); }
    void SetEnabled(bool enabled) { GetObject().SetActive(enabled); }
    // Undefined once it was hidden.
    Vector3i LastShowPos() const { return _lastShowPos; }

    void Show(Vector3i pos, const BlockData& blockData);
    void Hide();
    // Calls back after `breakTime` seconds, unless it is hidden or digs anew before.
    void Dig(bool isDestroyable, float breakTime, std::function<void()> onDig);

private:
    Engine::Routine BreakAnimation(float breakTime, std::function<void()> onDig);

    Engine::Ref<Engine::Material> _breakCursorMaterial, _cubeCursorMaterial;
    Engine::Ref<Engine::MeshRenderer> _meshRenderer;
    Vector3i _lastShowPos = Vector3i::Undefined;
};

}  // namespace Vantor::Cubora
