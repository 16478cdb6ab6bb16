#include "ui/LoadingScreenPanel.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void LoadingScreenPanel::Open(const LoadingScreenPanelOptions&) { Pending("LoadingScreenPanel::Open"); }
void LoadingScreenPanel::Advance(LoadingScreenType, const std::string&) { Pending("LoadingScreenPanel::Advance"); }

}  // namespace Vantor::Cubora
