/*
 * Opening, blocking and advancing the loading screen only note the call, so the calls may come in
 * any order and show nothing.
 */
#include "ui/LoadingScreenPanel.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void LoadingScreenPanel::Open(const LoadingScreenPanelOptions&) {
    Pending("LoadingScreenPanel::Open");
}
void LoadingScreenPanel::OpenBlocker(const std::string&, CancelStrategy) {
    Pending("LoadingScreenPanel::OpenBlocker");
}
void LoadingScreenPanel::Advance(LoadingScreenType, const std::string&) {
    Pending("LoadingScreenPanel::Advance");
}

}  // namespace Vantor::Cubora
