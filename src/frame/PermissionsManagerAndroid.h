#pragma once
#include <functional>
#include <string>

namespace Vantor::Cubora {

// Asks the user for what the game needs of the device. Main thread.
class PermissionsManagerAndroid {
public:
    // Calls back when every missing permission has been asked for, whatever the answers; at once when none is missing.
    static void TryResolveAllRequiredPermissions(std::function<void()> onComplete);
    // Whether it's granted in the end.
    static void TryResolvePermission(const std::string& permission, std::function<void(bool)> onComplete);
    static bool IsPermissionResolved(const std::string& permission);
};

}  // namespace Vantor::Cubora
