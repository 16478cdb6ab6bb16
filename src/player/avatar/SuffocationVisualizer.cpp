/*
 * Draws the faces of one block on an overlay object that stands at the block's position. ShowBlock
 * notes the camera type, switches to first person and builds the mesh, and HideBlock gives the
 * noted type back. Both go by whether the overlay is active.
 */
#include "player/avatar/SuffocationVisualizer.h"

#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/CamType.h"
#include "world/render/WorldObjects.h"
#include "world/render/shapes/CubeFaces.h"

namespace Vantor::Cubora {

namespace {

void ChooseCamera(int camType) {
    const auto settings = IServiceLocator::Current().GameSettings();
    if (settings->CamType() != camType) settings->SetCamType(camType);
}

}  // namespace

SuffocationVisualizer::SuffocationVisualizer()
    : _overlay(Engine::SceneObject::Create("SuffocationVisualizer")),
      _renderer(_overlay->AddComponent<Engine::MeshRenderer>()) {
    _overlay->SetActive(false);
}

void SuffocationVisualizer::ShowBlock(const BlockData& block, Vector3i position) {
    const bool shown = _overlay->ActiveSelf();
    // Calls that repeat the position end here, so the mesh is built only after a move or a hide.
    if (shown && position == _position) return;
    // Noted only when the overlay was hidden. On a move from one block to the next the camera is
    // already in first person, and noting that would lose the player's own choice.
    if (!shown) _prevCamType = IServiceLocator::Current().GameSettings()->CamType();
    ChooseCamera(static_cast<int>(CamType::FPC));
    GenerateBlock(block);
    _overlay->SetActive(true);
    _overlay->GetTransform().SetPosition(Utils::ToV3(position));
    _position = position;
}

void SuffocationVisualizer::GenerateBlock(const BlockData& block) {
    using enum Direction;
    MeshData data;
    for (const Direction face : {North, East, South, West, Up, Down})
        FaceData(data, {.Block = block}, face, MeshBorders(), {.InvNorm = true});
    const auto mesh = data.ToMesh();
    _renderer->SetMesh(mesh);
    const auto material = IServiceLocator::Current().WorldObjects()->ChunkletMaterial(0, true);
    // The list needs an entry for each submesh, so the one material is repeated.
    _renderer->SetMaterials(std::vector(static_cast<size_t>(mesh->SubMeshCount()), material));
}

void SuffocationVisualizer::HideBlock() {
    if (!_overlay || !_overlay->ActiveSelf()) return;
    ChooseCamera(_prevCamType);
    _overlay->SetActive(false);
}

void SuffocationVisualizer::Destroy() {
    Engine::Destroy(_overlay);
}

}  // namespace Vantor::Cubora
