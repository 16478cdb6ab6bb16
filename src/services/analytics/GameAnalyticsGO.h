#pragma once
#include <string>

#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Opens the session of game analytics with the reports of the start, follows it through the scenes, and ends it when
// the program closes. The first of its kind stays for the whole run.
class GameAnalyticsGO : public Engine::Component {
public:
    static constexpr int MaxRollingRetention = 90;  // days

    void OnCreate() override;
    void OnStart() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void OnApplicationClosed();
    static void ReportRetention();
    static void ReportWeeklyActivity();
    static void ReportMemoryClass();

    bool _isMain = false;
    std::string _currentLevel;
};

}  // namespace Vantor::Cubora
