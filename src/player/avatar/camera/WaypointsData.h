#pragma once
#include <vector>
#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

// A point of a camera's flight.
struct WaypointData {
    Engine::Vector3 Position;
    Engine::Quat Rotation = Engine::Quat::Identity;
    // Marks the target in the scene during a flight; moving it moves the target.
    Engine::Ref<Engine::Transform> Target;
    bool UseTarget = false;
    Engine::Vector3 TargetPosition;

    void Fields(Engine::FieldList& fields);
};

// A path to fly along.
class WaypointsData : public Engine::DataAsset {
public:
    // A copy of the stored default path; an empty one without it.
    static Engine::Ref<WaypointsData> Get();

    std::vector<WaypointData> Points;

    void Fields(Engine::FieldList& fields) override { fields("Points", Points); }
};

}  // namespace Vantor::Cubora
