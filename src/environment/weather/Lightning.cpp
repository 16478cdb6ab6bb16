/*
 * Keeps a fixed pool of bolts, made once at creation, and plays each strike as a routine over
 * several frames. A request takes an idle bolt, lays a jagged path to the target and starts the
 * routine, which frees the bolt before it calls back. The busy flag keeps two strikes off the same
 * bolt.
 */
#include "environment/weather/Lightning.h"

#include <cmath>

#include "engine/graphics/Renderer.h"
#include "engine/particles/ParticleSystem.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Lightning);

namespace {
constexpr int MinBoltPoints = 5, MaxBoltPoints = 60;
constexpr float BoltPointsPerBlock = 2;
// Blocks: how far a point may stray sideways.
constexpr float MinBoltOffset = 0.5f, MaxBoltOffset = 1.5f;
}  // namespace

void Lightning::Fields(Engine::FieldList& fields) {
    fields("particlesTemplate", _particlesTemplate)("lineRendererTemplate", _lineRendererTemplate);
}

// The pool isn't resized after this, so running routines may hold pointers to its bolts.
void Lightning::OnCreate() {
    for (int i = 0; i < MaxLightnings; i++) {
        _bolts.push_back({Engine::Instantiate(_particlesTemplate, &GetTransform()),
                          Engine::Instantiate(_lineRendererTemplate, &GetTransform())});
        _bolts.back().End();
    }
}

void Lightning::Bolt::End() {
    Flash->Stop();
    Line->SetEnabled(false);
    IsBusy = false;
}

void Lightning::Clear() {
    // Without this a routine would go on drawing with a bolt that is marked idle.
    StopAllRoutines();
    for (Bolt& bolt : _bolts) bolt.End();
}

void Lightning::ShowLightning(Engine::Vector3 target, Engine::Vector3 start, std::function<void()> onEnd) {
    const IPlayerController* player = IServiceLocator::Current().LocalPlayer();
    auto bolt = std::ranges::find(_bolts, false, &Bolt::IsBusy);
    if (!player || bolt == _bolts.end()) return;
    bolt->IsBusy = true;
    StartRoutine(Lighting(&*bolt, CalculatePoints(start, target, player->TrForward()), std::move(onEnd)));
}

std::vector<Engine::Vector3> Lightning::CalculatePoints(Engine::Vector3 start, Engine::Vector3 target,
                                                        Engine::Vector3 forward) {
    const float length = Distance(start, target);
    const int count = Engine::Clamp(static_cast<int>(length * BoltPointsPerBlock), MinBoltPoints, MaxBoltPoints);
    // A look mostly along z makes the path stray along x, and the other way round; a tie strays
    // along x.
    const Engine::Vector3 sideways =
        std::abs(forward.x) <= std::abs(forward.z) ? Engine::Vector3::Right : Engine::Vector3::Forward;

    std::vector<Engine::Vector3> points{start};
    for (int i = 1; i < count - 1; i++) {
        const float reach = Engine::Random::Range(MinBoltOffset, MaxBoltOffset);
        // With 5 points the shares of what is left are 1/5, 1/4 and 1/3, so, shifts aside, each
        // step covers a fifth of the way and the last stretch two fifths. Starting from the
        // shifted point bends the path back to the target.
        const Engine::Vector3 onWay = Lerp(points.back(), target, 1 / static_cast<float>(count - i + 1));
        points.push_back(onWay + sideways * Engine::Random::Range(-reach, reach));
    }
    points.push_back(target);
    return points;
}

// Takes the points and the callback by value, since both must outlive the call that starts the
// routine.
Engine::Routine Lightning::Lighting(Bolt* bolt, std::vector<Engine::Vector3> points, std::function<void()> onEnd) {
    bolt->Flash->GetTransform().SetPosition(points.front());
    bolt->Flash->Play();
    co_yield Engine::NextFrame;

    IServiceLocator::Current().SoundsManager()->PlayLightning(points.front());
    bolt->Line->SetEnabled(true);
    // A line needs two points to begin with; 60 points take 59 frames.
    for (size_t count = 2; count <= points.size(); count++) {
        bolt->Line->SetPoints({points.data(), count});
        co_yield Engine::NextFrame;
    }
    bolt->End();
    onEnd();
}

}  // namespace Vantor::Cubora
