/*
 * Two HUD parts, a compass and a quest button, name their lifecycle calls to Pending. Neither
 * keeps the controller or journal passed to Init, so no call relies on Init having run.
 */
#include "pending/Pending.h"
#include "ui/hud/CompassViewer.h"
#include "ui/hud/QuestButton.h"

namespace Vantor::Cubora {

void CompassViewer::Init(IClientPlayerController&) {
    Pending("CompassViewer::Init");
}

void CompassViewer::Activate(bool) {
    Pending("CompassViewer::Activate");
}

void QuestButton::Init(QuestsJournal&) {
    Pending("QuestButton::Init");
}

void QuestButton::Setup(bool) {
    Pending("QuestButton::Setup");
}

void QuestButton::Dispose() {
    Pending("QuestButton::Dispose");
}

}  // namespace Vantor::Cubora
