#pragma once
#include "engine/graphics/Renderer.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Shows the block that the player's head is stuck in from the inside, through the first-person camera.
class SuffocationVisualizer {
public:
    SuffocationVisualizer();

    void ShowBlock(const BlockData& block, Vector3i position);
    // The camera goes back to where it was.
    void HideBlock();
    void Destroy();  // spare

private:
    void GenerateBlock(const BlockData& block);

    Engine::Ref<Engine::SceneObject> _overlay;
    Engine::Ref<Engine::MeshRenderer> _renderer;
    Vector3i _position;
    int _prevCamType = 0;
};

}  // namespace Vantor::Cubora
