#pragma once
#include <memory>
#include <string>

#include "common/bundles/AssetBundleType.h"
#include "engine/audio/AudioClip.h"
#include "frame/records/DeferredContainer.h"

namespace Vantor::Cubora {

// A clip that is read from its bundle on first use, and named by its path there. Copies share it. Main thread.
class BundledClip {
public:
    BundledClip(AssetBundleType bundle, std::string path);

    const std::string& Path() const { return _path; }
    // Null for one that is missing or damaged, which is logged once.
    const Engine::Ref<Engine::AudioClip>& Clip() const { return _clip->Value(); }

private:
    using Deferred = DeferredContainer<Engine::Ref<Engine::AudioClip>, AssetBundleType, std::string>;

    std::string _path;
    std::shared_ptr<Deferred> _clip;
};

}  // namespace Vantor::Cubora
