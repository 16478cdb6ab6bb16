/*
 * Replaces both advertising plugins for its lifetime and writes down the calls that initialize,
 * show or name a method. Code under test registers its listeners through SetListener, and Tell
 * then plays the network's part by reporting to them.
 */
#pragma once
#include <fmt/format.h>
#include <map>
#include <thread>
#include <utility>

#include "engine/core/Engine.h"
#include "services/outside/AdPlugins.h"

namespace Vantor::Cubora {

// Stands behind both advertising networks while it lives, with everything loaded.
class RecordedAds : public AppodealPlugin, public YandexPlugin {
public:
    RecordedAds() {
        AppodealPlugin::Install(this);
        YandexPlugin::Install(this);
    }
    ~RecordedAds() override {
        AppodealPlugin::Install(nullptr);
        YandexPlugin::Install(nullptr);
    }

    // From a thread of the network's own.
    void Tell(AdType type, Report report, bool finished = false) {
        // The join makes Tell wait for the report, though it arrives on another thread. A listener
        // must be set for this type, as an exception from at() inside the thread would end the
        // program.
        std::thread([&] { _listeners.at(type)->OnReport(type, report, finished); }).join();
        Engine::Settle();
    }
    // Empties the record, so each call returns only what came since the last.
    std::vector<std::string> Calls() { return std::exchange(_calls, {}); }
    bool Refuses = false;

private:
    void SetListener(AdType type, Listener* listener) override { _listeners[type] = listener; }
    void Initialize(const std::string&, int mask) override { _calls.push_back(fmt::format("initialize {}", mask)); }
    bool IsLoaded(AdType) override { return true; }
    bool CanShow(AdType) override { return true; }
    bool Show(AdType type) override {
        // Noted even if the show is then refused.
        _calls.push_back(fmt::format("show {}", int(type)));
        return !Refuses;
    }
    bool CreateInstance(const std::string&) override { return true; }
    int32_t Call(const std::string& method, const std::vector<Argument>&) override {
        _calls.push_back(method);
        return 1;
    }

    std::map<AdType, Listener*> _listeners;
    std::vector<std::string> _calls;
};

}  // namespace Vantor::Cubora
