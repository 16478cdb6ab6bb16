#include "player/avatar/CubeCursor.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/CursorShapes.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CubeCursor);

namespace {

// Where the cracks stand in the atlas of blocks, in tiles.
constexpr int FirstCrackColumn = 16, CrackRow = 26;

// Else the display shows the progress under the finger.
bool ShowsCracks() {
    return !IServiceLocator::Current().GameSettings()->BlockDestructionIndicator();
}

}  // namespace

void CubeCursor::Fields(Engine::FieldList& fields) {
    fields("BreakCursorMaterial", _breakCursorMaterial)("CubeCursorMaterial", _cubeCursorMaterial);
    fields("MeshRenderer", _meshRenderer);
}

void CubeCursor::Show(Vector3i pos, const BlockData& blockData) {
    _lastShowPos = pos;
    if (const auto box = CursorBoxOf(blockData)) {
        GetTransform().SetLocalScale(box->Size());
        GetTransform().SetPosition(Utils::ToV3(pos) + box->centre);
    }
    SetEnabled(true);
    _meshRenderer->SetMaterial(_cubeCursorMaterial);
}

void CubeCursor::Hide() {
    if (!Enabled()) return;
    SetEnabled(false);
    _lastShowPos = Vector3i::Undefined;
}

void CubeCursor::Dig(bool isDestroyable, float breakTime, std::function<void()> onDig) {
    if (!isDestroyable) return;
    if (ShowsCracks()) _meshRenderer->SetMaterial(_breakCursorMaterial);
    StopAllRoutines();
    StartRoutine(BreakAnimation(breakTime, std::move(onDig)));
}

// By the clock: nine waits of whole frames each would make a quick dig several times as long.
Engine::Routine CubeCursor::BreakAnimation(float breakTime, std::function<void()> onDig) {
    float elapsed = 0;
    do {
        const int frame = breakTime > 0 ? static_cast<int>(elapsed / breakTime * SpriteCount) : 0;
        if (ShowsCracks())
            _meshRenderer->OwnMaterial()->SetMainTextureOffset(
                {static_cast<float>(FirstCrackColumn + frame) * Constants::TileSize, CrackRow * Constants::TileSize});
        co_yield Engine::NextFrame;
        elapsed += Engine::Clock::Delta();
    } while (elapsed < breakTime);
    if (onDig) onDig();
}

}  // namespace Vantor::Cubora
