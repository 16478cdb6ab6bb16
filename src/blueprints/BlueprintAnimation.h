#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "frame/tasks/TaskContainer.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class Material;
class MeshRenderer;
}  // namespace Engine

namespace Vantor::Cubora {
using namespace Orbweave;

class Blueprint;
struct BlueprintData;
class IServiceLocator;

// Lets the ghost of a building rise at its place while the camera flies around it; the work itself is done when that
// flight ends. Main thread, but Build is for any.
class BlueprintAnimation : public Engine::Subscriber {
public:
    // Gets the placed blueprint that is finished; null for one that is built at once.
    using Step = std::function<void(const std::shared_ptr<BlueprintData>&)>;

    // The ghost's object is inactive, and is the animation's from now on.
    BlueprintAnimation(IServiceLocator* container, Engine::Ref<Engine::MeshRenderer> ghost);
    ~BlueprintAnimation();
    void Dispose();  // spare

    // While it is, Build does nothing: ask before coins are taken.
    bool IsBusy() const;
    // Runs on the main thread when nothing is shown any more, and the work that ended the flight is done.
    void WhenDone(std::function<void()> action);
    // Turned about `position` as the marker is. Either step may be missing.
    void Build(std::shared_ptr<Blueprint> blueprint, Vector3i position, bool instant, Step build, Step beforeBuild,
               std::shared_ptr<BlueprintData> instance = nullptr);
    void Build(const std::shared_ptr<BlueprintData>& instance, Vector3i position, bool instant, Step build,
               Step beforeBuild);

private:
    void OnInjectedGame();
    void OnBlueprintManagerFlyingStateChanged(bool flying);
    void BuildInternal(const std::shared_ptr<Blueprint>& blueprint, Vector3i position, bool instant, const Step& build,
                       const Step& beforeBuild, const std::shared_ptr<BlueprintData>& instance);
    void CutShort();
    void Finish();
    void TellWhenDone();

    IServiceLocator* _container;
    Engine::Ref<Engine::MeshRenderer> _ghost;
    TaskContainer<std::vector<Engine::Ref<Engine::Material>>, Vector3i, float> _bpAppearTask;
    std::function<void()> _bpAppearFinishAction;
    std::vector<std::function<void()>> _whenDone;
    // What waits for the main thread holds it weakly.
    std::shared_ptr<BlueprintAnimation*> _self;
};

}  // namespace Vantor::Cubora
