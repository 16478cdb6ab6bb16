/*
 * Builds the settings object on first use and destroys it when the engine calls Reload. I() first
 * reads an atomic pointer without locking and takes the lock only when that is null; Owner holds
 * the object, Current merely publishes it.
 */
#include "frame/settings/PrefsManager.h"

#include <atomic>
#include <memory>

#include "engine/core/Engine.h"
#include "engine/platform/Preferences.h"

namespace Vantor::Cubora {

static std::mutex CreationLock;
static std::unique_ptr<PrefsManager> Owner;
static std::atomic<PrefsManager*> Current{nullptr};

// The next run of the engine may have another store.
[[maybe_unused]] static const bool PrefsManagerRegistered =
    Engine::RegisterSystem({Engine::Phase::Events, 1000, nullptr, nullptr, PrefsManager::Reload});

PrefsManager& PrefsManager::I() {
    if (PrefsManager* prefs = Current.load(std::memory_order_acquire)) return *prefs;
    std::lock_guard lock(CreationLock);
    // Checked again under the lock, since another thread may have built the object meanwhile.
    if (!Owner) Owner = std::make_unique<PrefsManager>();
    Current.store(Owner.get(), std::memory_order_release);
    return *Owner;
}

void PrefsManager::Reload() {
    std::lock_guard lock(CreationLock);
    // Cleared before the object goes, so that a later I() can't pick up a pointer to it.
    Current.store(nullptr, std::memory_order_release);
    Owner = nullptr;
}

std::string PrefsManager::Secret(const char* key) {
    // Marks the key before any component uses it, then hands it back unchanged.
    Engine::Preferences::Protect(key);
    return key;
}

}  // namespace Vantor::Cubora
