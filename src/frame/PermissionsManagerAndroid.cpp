/*
 * Asks for the required permissions one at a time, with each answer starting the next request.
 * Permissions already granted are passed over without a question.
 */
#include "frame/PermissionsManagerAndroid.h"

#include "engine/platform/Phone.h"

namespace Vantor::Cubora {

constexpr const char* RequiredPermissions[] = {"android.permission.WRITE_EXTERNAL_STORAGE",
                                               "android.permission.ACCESS_COARSE_LOCATION"};

bool PermissionsManagerAndroid::IsPermissionResolved(const std::string& permission) {
    return Engine::Phone::HasPermission(permission);
}

void PermissionsManagerAndroid::TryResolvePermission(const std::string& permission,
                                                     std::function<void(bool)> onComplete) {
    if (IsPermissionResolved(permission)) {
        // Runs before this method returns, so callers must be ready for an immediate answer.
        if (onComplete) onComplete(true);
        return;
    }
    // The reported answer is ignored and the permission looked up again, so the callback gets the
    // actual state.
    Engine::Phone::RequestPermission(permission, [permission, onComplete](bool) {
        if (onComplete) onComplete(IsPermissionResolved(permission));
    });
}

// One question after the other.
static void ResolveFrom(size_t index, std::function<void()> onComplete) {
    if (index == std::size(RequiredPermissions)) {
        if (onComplete) onComplete();
        return;
    }
    // The answer is dropped on purpose of the chain: a refusal doesn't stop the remaining
    // questions. onComplete is copied into each step, as the caller's own may be gone by then.
    PermissionsManagerAndroid::TryResolvePermission(RequiredPermissions[index],
                                                    [=](bool) { ResolveFrom(index + 1, onComplete); });
}

void PermissionsManagerAndroid::TryResolveAllRequiredPermissions(std::function<void()> onComplete) {
    ResolveFrom(0, std::move(onComplete));
}

}  // namespace Vantor::Cubora
