#pragma once
#include <functional>
#include <string>

#include "common/bundles/AssetBundleType.h"
#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

// Fetches a bundle on first demand and has a table built from a template in it. Main thread.
class BundleTable : public Engine::Subscriber {
public:
    // `build` throws for a table that makes no sense.
    BundleTable(AssetBundleType bundle, std::string templateName,
                std::function<void(const Engine::SceneObject&)> build);

    bool IsLoaded() const { return _state == State::Loaded; }
    // `resume` may be empty. It runs once the table is built, perhaps inside this call, and not at all when it is
    // already. A bundle that didn't come is asked for again; a damaged table is logged once and stays unloaded.
    void Load(std::function<void()> resume);
    // The next Load builds it anew.
    void Invalidate();
    // For good, with the bundle's assets.
    void Dispose();

private:
    enum class State { Missing, Loaded, Unusable };

    void OnBundleFinished(const BundleKey& bundle, bool success);
    void Build();

    const AssetBundleType _bundle;
    const std::string _templateName;
    const std::function<void(const Engine::SceneObject&)> _build;
    State _state = State::Missing;
    bool _wasRequested = false;
    std::vector<std::function<void()>> _waiting;
};

}  // namespace Vantor::Cubora
