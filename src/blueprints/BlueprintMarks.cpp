/*
 * Keeps two lasting marks per blueprint id in the preferences, each an integer that is 1 once set.
 * Marks are written on the main thread, so a read straight after setting one may still miss it.
 */
#include "blueprints/BlueprintMarks.h"

#include "blueprints/Blueprint.h"
#include "engine/platform/Preferences.h"
#include "frame/tasks/ThreadProcessorExtentions.h"

namespace Vantor::Cubora {

namespace {

// Saved marks are found by this exact text, "Blueprints._abc.Built" for the id "abc"; another
// format would lose them.
std::string BuiltKey(const std::string& id) {
    return "Blueprints._" + id + ".Built";
}

std::string UnlockUsedKey(const std::string& id) {
    return "Blueprints._" + id + ".UnlockUsed";
}

void Mark(std::string key) {
    InvokeInMainThread([key = std::move(key)] {
        // Saving is skipped when the mark is already there.
        if (Engine::Preferences::GetInt(key) == 1) return;
        Engine::Preferences::SetInt(key, 1);
        Engine::Preferences::Save();
    });
}

}  // namespace

bool Utils::IsBlueprintBuilt(const std::string& id) {
    return Engine::Preferences::GetInt(BuiltKey(id)) == 1;
}

bool Utils::IsUnlockUsed(const std::string& id) {
    return Engine::Preferences::GetInt(UnlockUsedKey(id)) == 1;
}

bool Utils::IsUnlockUsed(const Blueprint& blueprint) {
    return blueprint.SharedInfo.IsShared() && IsUnlockUsed(blueprint.Uid());
}

bool Utils::IsBuilt(const Blueprint& blueprint) {
    // Finishing marks a plan without asking whether it is shared, so that is asked here.
    return blueprint.SharedInfo.IsShared() && IsBlueprintBuilt(blueprint.Uid());
}

void Utils::SetBlueprintAsBuilt(const std::string& id) {
    Mark(BuiltKey(id));
}

void Utils::SetBlueprintUnlockUsed(const std::string& id) {
    Mark(UnlockUsedKey(id));
}

}  // namespace Vantor::Cubora
