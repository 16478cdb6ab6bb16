/*
 * Shows a building as a ghost that appears while the camera flies, and holds back the real
 * building work until the flight ends. Build moves to the main thread, where BuildInternal stores
 * the work in _bpAppearFinishAction, gives the ghost a new mesh, starts the appearing task and
 * opens the panel. A worker makes the mesh data meanwhile. The end of the flight, a save of the
 * world or a failed show leads to Finish, which clears the ghost, does the stored work once and
 * then informs those who called WhenDone.
 */
#include "blueprints/BlueprintAnimation.h"

#include <algorithm>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintEntity.h"
#include "blueprints/BlueprintHelper.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/BlueprintWorldExtention.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "blueprints/camera/IBlueprintMarker.h"
#include "common/Utils.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintBuiltPanelParams.h"
#include "world/render/MeshBuilder.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Materials = std::vector<Engine::Ref<Engine::Material>>;

// Its own, by layer, so that the fading shows nowhere else.
Materials GhostMaterials(const WorldObjects& objects) {
    Materials materials;
    for (int layer = 0; layer <= static_cast<int>(SubmeshID::Leaves); layer++) {
        const auto shared = objects.BlueprintPreviewMaterial(layer);
        // A layer without a material keeps a null entry, so that the index remains the layer
        // number by which FillGhost looks it up.
        materials.push_back(shared ? shared->Copy() : nullptr);
    }
    return materials;
}

// On a worker, since a large one takes longer than a frame. It is there before the fade has anything to show.
void FillGhost(Engine::Ref<Engine::MeshRenderer> ghost, std::vector<BlockData> cells, Vector3i size,
               Materials materials) {
    // Remembers the mesh that the ghost has now. If Finish or another Build has replaced it by the
    // time the data is ready, the data is outdated and gets dropped, so the new mesh must be set
    // before FillGhost is called.
    auto show = [ghost, mesh = Engine::Ref<Engine::Mesh>(ghost->GetMesh()), materials](const MeshData& data) {
        if (!ghost || ghost->GetMesh() != mesh) return;
        data.CopyTo(*mesh);
        Materials used;
        // The renderer takes one material for each layer present, in their order, not one for each
        // possible layer.
        ForEachLayer(data.Layers(), [&](int layer, int) { used.push_back(materials.at(static_cast<size_t>(layer))); });
        ghost->SetMaterials(std::move(used));
    };
    Schedule(
        [show = std::move(show), cells = std::move(cells), size]() mutable {
            std::ranges::for_each(cells, BlueprintWorldExtention::ClearFlags);
            MeshData* data = MeshBuilder::CreateMesh(cells, size);
            ScheduleToMainThread([show = std::move(show), data] {
                if (!data) return;
                // Errors are caught here so that the data is disposed of in any case.
                LogErrorsOf([&] { show(*data); });
                data->Dispose();
            });
        },
        Priority::ExtraHigh);
}

// Gives an instance that was read from the world's record a blueprint, and one of an older record its cells.
std::shared_ptr<Blueprint> Reunite(BlueprintData& instance) {
    std::shared_ptr<Blueprint> blueprint = instance.GetBlueprint();
    if (!blueprint) {
        blueprint = std::make_shared<Blueprint>();
        blueprint->SetName(instance.Name);
    }
    // Without recorded blocks, the blueprint's own cells are turned the way the instance was
    // placed. Recorded ones are taken as they are.
    if (instance.BlueprintBlocks.empty())
        blueprint->CalcEntityTransformData({}, instance.Direction, {.rotateBlocks = true});
    else
        blueprint->Items = instance.BlueprintBlocks;
    // The recorded box replaces the one that was just calculated about the origin.
    blueprint->EntityPos = instance.Pos;
    blueprint->EntitySize = instance.Size;
    return instance.Blueprint = blueprint;
}

}  // namespace

BlueprintAnimation::BlueprintAnimation(IServiceLocator* container, Engine::Ref<Engine::MeshRenderer> ghost)
    : _container(container),
      _ghost(std::move(ghost)),
      _bpAppearTask(BlueprintHelper::BlueprintAppearAnimCor, 1.0f),
      _self(std::make_shared<BlueprintAnimation*>(this)) {
    container->InjectedGame().Subscribe(this, &BlueprintAnimation::OnInjectedGame);
}

BlueprintAnimation::~BlueprintAnimation() = default;

void BlueprintAnimation::OnInjectedGame() {
    _container->BlueprintManager()->FlyingStateChanged.Add(this,
                                                           &BlueprintAnimation::OnBlueprintManagerFlyingStateChanged);
    // Who leaves during the flight finds the building there.
    _container->World()->PreSaveHook.Add(this, [this] {
        if (_bpAppearFinishAction) CutShort();
    });
}

void BlueprintAnimation::Dispose() {
    DropSubscriptions();
    _bpAppearTask.Dispose();
    _bpAppearFinishAction = nullptr;
    _whenDone.clear();
    // A Build that still waits for the main thread then finds its weak pointer expired and does
    // nothing.
    _self = nullptr;
    if (const auto ghost = std::exchange(_ghost, nullptr)) Engine::Destroy(Engine::Ref(&ghost->GetObject()));
}

bool BlueprintAnimation::IsBusy() const {
    // The task can be over while the flight goes on, and the work is still to be done then.
    return _bpAppearTask.IsRunning() || _bpAppearFinishAction;
}

void BlueprintAnimation::WhenDone(std::function<void()> action) {
    _whenDone.push_back(std::move(action));
    if (!IsBusy()) TellWhenDone();
}

// Workers build, on one of these two priorities.
void BlueprintAnimation::TellWhenDone() {
    // The list is emptied first, so an action that calls WhenDone again is put into a new one.
    // Each action passes through the High queue, then the Low one, and reaches the main thread
    // behind the work that was queued there earlier.
    for (auto& action : std::exchange(_whenDone, {})) {
        auto tell = [action = std::move(action)] { ScheduleToMainThread(action); };
        Schedule([tell] { Schedule(tell, Priority::Low); }, Priority::High);
    }
}

void BlueprintAnimation::Build(const std::shared_ptr<BlueprintData>& instance, Vector3i position, bool instant,
                               Step build, Step beforeBuild) {
    Build(Reunite(*instance), position, instant, std::move(build), std::move(beforeBuild), instance);
}

void BlueprintAnimation::Build(std::shared_ptr<Blueprint> blueprint, Vector3i position, bool instant, Step build,
                               Step beforeBuild, std::shared_ptr<BlueprintData> instance) {
    // Everything is captured by value, since the call may run after the caller has returned.
    InvokeInMainThread([=, self = std::weak_ptr(_self)] {
        const auto held = self.lock();
        // Refuses only while the ghost is still appearing. If just the work is left over from the
        // last flight, BuildInternal finishes that first.
        if (!held || (*held)->_bpAppearTask.IsRunning()) return;
        BlueprintAnimation& animation = **held;
        // When the show fails, the work, which may have been paid for, is done all the same.
        if (!LogErrorsOf([&] { animation.BuildInternal(blueprint, position, instant, build, beforeBuild, instance); }))
            animation.CutShort();
    });
}

void BlueprintAnimation::BuildInternal(const std::shared_ptr<Blueprint>& blueprint, Vector3i position, bool instant,
                                       const Step& build, const Step& beforeBuild,
                                       const std::shared_ptr<BlueprintData>& instance) {
    // Work that still waits for the end of its flight isn't dropped.
    Finish();
    // Stored after Finish, which would otherwise run it at once, and before the steps that may
    // throw, so that CutShort can still do it after a failure.
    if (build) _bpAppearFinishAction = [build, instance] { build(instance); };
    if (beforeBuild) beforeBuild(instance);
    if (instance) BlueprintEntity::RemoveAt(*_container, position);

    // An instance already has its box and its turned cells. A new blueprint is turned here as the
    // marker stands, and stays unchanged itself.
    Blueprint::Placement shown =
        instance ? Blueprint::Placement{instance->Pos, instance->Size, blueprint->Items}
                 : blueprint->CalcPlacement(position, _container->BlueprintCamera()->Marker()->Rotation(),
                                            {.rotateBlocks = true});
    const Materials materials = GhostMaterials(*_container->WorldObjects());
    _ghost->GetTransform().SetPosition(Utils::ToV3(shown.Pos));
    _ghost->SetMesh(Engine::Make<Engine::Mesh>());
    // Only the cells are moved away; the position and size are still read below.
    FillGhost(_ghost, std::move(shown.Items), shown.Size, materials);
    _bpAppearTask.Start(materials, shown.Size);

    auto params = std::make_shared<BlueprintBuiltPanelParams>();
    params->Blueprint = blueprint;
    params->PlayerPos = shown.Pos;
    params->PlayerSize = shown.Size;
    params->InstantBuild = instant;
    UIManager::Instance().Show(PanelType::BlueprintBuiltPanel, std::move(params));
}

void BlueprintAnimation::OnBlueprintManagerFlyingStateChanged(bool flying) {
    // The task must have been started before the flight begins, or the ghost stays hidden.
    if (_ghost) _ghost->GetObject().SetActive(flying && _bpAppearTask.IsRunning());
    if (!flying) return Finish();
    if (const auto marker = _container->BlueprintCamera()->Marker()) marker->SetActive(false);
}

void BlueprintAnimation::CutShort() {
    // Ends the flight for all who listen. Finish follows in any case, and if the event has already
    // led to it, no work is left to do twice.
    _container->BlueprintManager()->RaiseOnFlyingStatechanged(false);
    Finish();
}

void BlueprintAnimation::Finish() {
    // Taking the mesh away also makes FillGhost drop data that arrives late.
    if (_ghost) _ghost->SetMesh(nullptr);
    if (_bpAppearTask.IsRunning()) _bpAppearTask.Stop();
    // The action is cleared before it runs, so that a nested Finish can't repeat it and IsBusy no
    // longer counts it. Those who wait are told afterwards, behind jobs that the work itself has
    // queued.
    if (const auto work = std::exchange(_bpAppearFinishAction, nullptr)) work();
    TellWhenDone();
}

}  // namespace Vantor::Cubora
