/*
 * Names the stored fields of a waypoint and loads the default path. Target isn't stored, as its
 * marker is made for a flight.
 */
#include "player/avatar/camera/WaypointsData.h"

namespace Vantor::Cubora {

void WaypointData::Fields(Engine::FieldList& fields) {
    fields("Position", Position)("Rotation", Rotation)("UseTarget", UseTarget)("TargetPosition", TargetPosition);
}

Engine::Ref<WaypointsData> WaypointsData::Get() {
    const auto stored = Engine::Assets::Load<WaypointsData>("WaypointsData/Default");
    return stored ? stored : Engine::Make<WaypointsData>();
}

}  // namespace Vantor::Cubora
