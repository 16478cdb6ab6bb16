/*
 * Steps the fire picture by the tick count and scrolls liquids by elapsed time, writing each
 * result to a global shader value. The constructor subscribes both, and leaving the game ends
 * them.
 */
#include "world/render/TextureAnimator.h"

#include <cmath>

#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/SubmeshID.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

TextureAnimator::TextureAnimator(IServiceLocator* container) : _container(container) {
    container->EngineEvents()->OnTick().Subscribe(this, &TextureAnimator::Fire);
    container->EngineEvents()->OnUpdate().Add(this, &TextureAnimator::Water);
    container->EjectedGame().Subscribe(this, &TextureAnimator::OnEjectedGame);
}

void TextureAnimator::OnEjectedGame() {
    // WorldObjects empties its material lists on the same event, after which the lookup in Fire
    // would throw.
    DropSubscriptions();
}

// The picture has rows of four frames, of which the first nine are in use.
void TextureAnimator::Fire(int64_t tick) {
    constexpr int Frames = 9, Columns = 4;
    constexpr float Size = 1.0f / Columns;
    const WorldObjects& objects = *_container->WorldObjects();
    objects.BlueprintPreviewMaterial(int(Orbweave::SubmeshID::Fire))->SetMainTextureScale({1, Size});
    const int frame = int(tick % Frames);
    // Rows count down from the top while v grows upwards. Tick 15 gives frame 6, column 2 of row
    // 1: x = 0.5, y = 1 - 0.25 - 0.25 = 0.5.
    Engine::Shader::SetGlobalVector(Constants::FireOffsetPropId,
                                    {float(frame % Columns) * Size, 1 - Size - float(frame / Columns) * Size, 0, 0});
}

void TextureAnimator::Water() {
    // Wrapped at 1 so that the float keeps its precision over a long game.
    _offset = std::fmod(_offset + _container->EngineEvents()->EngineDeltaTime() * WaterLavaScrollSpeed, 1.0f);
    Engine::Shader::SetGlobalFloat(Constants::WaterLavaOffsetPropId, _offset);
}

}  // namespace Vantor::Cubora
