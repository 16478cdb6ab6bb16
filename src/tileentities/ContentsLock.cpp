/*
 * Lets a thread take the one mutex again while it holds it, by counting its nested guards.
 */
#include "tileentities/ContentsLock.h"

#include <mutex>
#include <utility>
#include <vector>

#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

namespace {
std::mutex contentsMutex;
thread_local int contentsDepth = 0;
thread_local std::vector<std::function<void()>> afterContents;
}  // namespace

ContentsLock::ContentsLock() {
    if (contentsDepth++ == 0) contentsMutex.lock();
}

ContentsLock::~ContentsLock() {
    if (--contentsDepth > 0) return;
    contentsMutex.unlock();
    // Actions run in the order they were added. The list is emptied beforehand, so an action may
    // take the lock itself and put off more.
    for (const auto& action : std::exchange(afterContents, {})) LogErrorsOf(action);
}

void ContentsLock::Afterwards(std::function<void()> action) {
    if (contentsDepth == 0) return action();
    afterContents.push_back(std::move(action));
}

}  // namespace Vantor::Cubora
