#pragma once
#include <optional>
#include <unordered_map>
#include "engine/core/Routine.h"
#include "player/avatar/camera/WaypointsData.h"
#include "shared/types/Guid.h"

namespace Vantor::Cubora {

// How a path is flown; what is left out is as the controller's template says.
struct FlightOptions {
    std::optional<bool> loop;
    std::optional<float> customSpeed;  // blocks a second
    // Slower and slower in the second half of a lap.
    bool slowMotion = false;
};

// Flies a point of view along a smooth curve through waypoints. Paths go by their ids; the empty id is the default one.
class WaypointController : public Engine::Component {
public:
    using Guid = Orbweave::Guid;
    static constexpr Guid DefaultWaypointsTemplateId{};

    float MaxMoveSpeed = 5;
    float MaxRotationSpeed = 15;  // degrees a second
    // Points of the curve between two waypoints.
    int SliceNumber = 5;
    // The end of an open path. Unless the flight is stopped, it begins again a second later.
    Engine::Event<> LapFinished;

    void Fields(Engine::FieldList& fields) override;
    void Init();
    void Dispose();

    void AddWaypoint(const Guid& id, Engine::Vector3 position, Engine::Quat rotation,
                     std::optional<Engine::Vector3> target);
    // The last one.
    void DeleteWaypoint(const Guid& id = {});  // spare
    void DeleteAllWaypoints(const Guid& id = {});

    // False for a path of fewer than two points. `reverseTargetCheck`: markers that were moved move their targets.
    bool StartMove(const Guid& id, bool reverseTargetCheck, const FlightOptions& options);
    void StopMove();
    // Brings Head to where the flight is.
    void UpdatePosition();
    Engine::Transform& Head() const { return GetTransform(); }

private:
    struct Pose {
        Engine::Vector3 position;
        Engine::Quat rotation = Engine::Quat::Identity;
    };

    WaypointsData& GetWaypointsData(const Guid& id);
    void FillTargets(WaypointsData& path, bool reverseTargetCheck);
    void BuildCurve();
    void ResetPosition();
    Engine::Routine Fly();
    bool FlyLeg(size_t leg);
    Engine::Quat WantedRotation(size_t leg) const;

    float _rotationInertia = 0.8f;
    bool _folowPathRotation = true, _loop = false;
    std::vector<std::pair<Guid, Engine::Ref<WaypointsData>>> _waypoints;
    std::vector<Engine::Ref<Engine::SceneObject>> _wayPointsTargets;

    // Of the present flight. Its points are a copy, as the path may be emptied under way.
    std::vector<WaypointData> _points;
    std::vector<Pose> _curve;
    Pose _flown;
    float _speed = 0;
    bool _looping = false, _slowMotion = false;
};

}  // namespace Vantor::Cubora
