/*
 * Takes a component through its life by setting its flags and calling its hooks. Create, Enable
 * and Disable change their flag before they run the hook, so a hook that calls back into the
 * component finds the new state.
 */
#include "engine/core/Component.h"

#include "engine/core/Loop.h"

namespace Engine {

Component::~Component() = default;

// Reached when OnUpdate isn't overridden, and then notes that there is nothing to call. An
// override must not call this one, or it would clear its own flag; the same holds for
// OnLateUpdate.
void Component::OnUpdate() {
    _updates = false;
}
void Component::OnLateUpdate() {
    _lateUpdates = false;
}

Transform& Component::GetTransform() const {
    return _object->GetTransform();
}
RectTransform* Component::GetRectTransform() const {
    return _object->GetRectTransform();
}

void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    // Otherwise only the wish is kept, and Enable reads it when the object becomes active.
    if (!_object || !_object->_activeInHierarchy || !_created) return;
    enabled ? Enable() : Disable();
}

void Component::Create() {
    if (_created || _dying) return;
    _created = true;
    Guarded(this, [this] { OnCreate(); });
}

void Component::Enable() {
    if (_running || _dying || !_enabled) return;
    _running = true;
    Guarded(this, [this] { OnEnable(); });
    // OnEnable may have disabled the component again, so _running is tested once more.
    if (!_started && _running) Loop::Get().WantsStart(*this);
}

void Component::Disable() {
    if (!_running) return;
    _running = false;
    Guarded(this, [this] { OnDisable(); });
}

Routine Component::StartRoutine(Routine routine) {
    AssertMainThread();
    if (!_object || !_object->ActiveInHierarchy()) {
        Log::Write(LogType::Error, "A routine can't start on an inactive object", this);
        // The routine comes back without having been started.
        return routine;
    }
    return Loop::Get().routines.Start(this, std::move(routine));
}

void Component::StopRoutine(const Routine& routine) {
    if (Loop::Exists()) Loop::Get().routines.Stop(this, routine);
}

void Component::StopAllRoutines() {
    if (Loop::Exists()) Loop::Get().routines.StopAll(this);
}

}  // namespace Engine
