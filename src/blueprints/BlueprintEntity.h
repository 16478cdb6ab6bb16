#pragma once

#include <optional>
#include <string>
#include <vector>

#include "entities/Entity.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class SceneObject;
class Transform;
}  // namespace Engine

namespace Vantor::Cubora {

using namespace Orbweave;

// Guides the player through building a blueprint by hand: it stands in the lowest corner of the box, frames the next
// cell that can be built, and finishes the blueprint when there is none. Only in creative worlds.
class BlueprintEntity : public Entity {
public:
    explicit BlueprintEntity(IServiceLocator* container);
    ~BlueprintEntity() override;

    // For a blueprint with this box and id. Any thread.
    static void Spawn(IServiceLocator& container, Vector3i corner, Vector3i size, const std::string& uid);
    // All that are in the world.
    static const std::vector<BlueprintEntity*>& ActiveEntities();
    static void ClearActiveEntities();
    // Takes the one in this corner out of the world, and nothing else. Any thread.
    static void RemoveAt(IServiceLocator& container, Vector3i corner);
    // Has the one in this corner finish its blueprint now; false when there is none. Main thread.
    static bool FinishAt(Vector3i corner);

    const std::string& Uid() const { return _uid; }
    // The cell that is to be built next.
    Vector3i WorldSelectionPos() const { return VoxelPosition() + _selectionPos; }
    bool CheckSelectionEnabled() const { return _checkSelectionEnabled; }
    void SetCheckSelectionState(bool enabled) { _checkSelectionEnabled = enabled; }
    // With the planned blocks of its box and their instance.
    void Destroy();

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void InitView() override;
    void OnUpdate() override;
    void OnPutToPool() override;
    using Entity::GetEntityData;
    void GetEntityData(EntityData& entityData) const override;
    Engine::Box BoundBox() const override;
    bool IsAlwaysVisible() const override { return true; }
    void SetLight(const ModelLight&) override {}
    void Moved(Engine::Vector3, bool) override {}

private:
    // False when nothing is left to build.
    bool CheckSelectionPosition();
    bool FindNextBlock();
    void SetSelectionPos(Vector3i cell);
    void UpdateSelectionView();
    void AddArrow();
    void RemoveArrow();
    void DoOnFinishActions();

    std::string _uid;
    Vector3i _size, _selectionPos;
    Engine::Ref<Engine::Transform> _selection;
    // Points at the very first cell.
    Engine::Ref<Engine::SceneObject> _arrow;
    bool _checkSelectionEnabled = false;
};

}  // namespace Vantor::Cubora
