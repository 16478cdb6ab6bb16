#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "services/analytics/AnalyticsEvent.h"
#include "services/outside/OutsideService.h"

namespace Vantor::Cubora {

// The mobile analytics platform: events, push messages, links that open the game, and remote configuration.
class MobileAnalyticsService : public OutsideService<MobileAnalyticsService> {
public:
    enum class Outcome { Completed, Canceled, Faulted };
    using Answer = std::function<void(Outcome)>;

    // The answer names what is missing, or is empty; it comes on the main thread.
    virtual void CheckAndFixDependencies(std::function<void(const std::string&)> answer) { answer(""); }
    // On a worker.
    virtual void LogEvent(const std::string& name, const AnalyticsParameters& parameters) {}

    Engine::Event<const std::string&> TokenReceived, MessageReceived, DynamicLinkReceived;
    virtual void RequestInstanceToken(Answer answer) { answer(Outcome::Canceled); }

    virtual void SetDefaults(const std::map<std::string, bool>& defaults) {}
    virtual bool GetValue(const std::string& key) { return false; }
    virtual void Fetch(Answer answer) { answer(Outcome::Canceled); }
    virtual bool ActivateFetched() { return false; }
};

// The game-analytics service. Main thread.
class GameAnalyticsService : public OutsideService<GameAnalyticsService> {
public:
    virtual void Initialize(const std::string& gameKey, const std::string& secretKey) {}
    virtual void NewDesignEvent(const std::string& id, std::optional<float> value) {}
};

}  // namespace Vantor::Cubora
