#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/Routine.h"
#include "frame/tasks/Priority.h"

namespace Vantor::Cubora {

class LoadingScreenPanel;

// What downloads, uploads, packs and icons have in common.
namespace ContentHelper {

// A name from a stranger that may become one part of a path.
bool IsPlainName(std::string_view name);
// http and https only: no server may point the game at the device's own files.
bool IsWebAddress(const std::string& address);

// Does the work on a worker and ends after all that it sent to the main thread; then throws what the work threw.
Engine::Routine OnWorker(std::function<void()> work, Priority priority);
// On the main thread, in order. Any thread.
void WithLoadingScreen(std::function<void(LoadingScreenPanel&)> action);

}  // namespace ContentHelper

}  // namespace Vantor::Cubora
