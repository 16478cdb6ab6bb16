#pragma once
#include <string>

namespace Vantor::Cubora::TutorialAnalytics {

// Reports the end of a step to both analytics services: as "Tutorial : Skip : {0}" or "Tutorial : Complete_Step : {0}",
// and as the event "Tutorial" with "Step_Id", the game type, "Time_Spent" and the "Result" "Skip" or "Success".
void SendStep(const std::string& stepId, int secondsSpent, bool isSkipped);

}  // namespace Vantor::Cubora::TutorialAnalytics
