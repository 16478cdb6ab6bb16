#pragma once
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/core/Engine.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "network/sharing/PregeneratedWorldsController.h"

// For tests in which files are downloaded: that runs by the real clock, partly on a thread of its own.
namespace Vantor::Cubora::Transfers {

// So that no time-out comes only because the machine is busy.
inline void BePatient() {
    constexpr float Ample = 200;
    auto stretch = [](auto& catalogue) {
        ContentTransfer::Limits& limits = catalogue.DownloadController().Limits;
        limits.ListingSeconds = limits.FileSeconds = catalogue.IconController().TimeoutSeconds = Ample;
    };
    stretch(*IServiceLocator::Current().Network()->PregeneratedWorlds());
    stretch(*IServiceLocator::Current().Network()->PregeneratedBlueprints());
}

// Frames pass until the condition holds.
inline testing::AssertionResult Await(const std::function<bool()>& reached) {
    using namespace std::chrono_literals;
    for (int frames = 0; !reached(); frames++) {
        if (frames == 10'000) return testing::AssertionFailure() << "It never happened";
        Engine::Step(0.1f);
        Engine::Settle();
        std::this_thread::sleep_for(1ms);
    }
    return testing::AssertionSuccess();
}

}  // namespace Vantor::Cubora::Transfers
