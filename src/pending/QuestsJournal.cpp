#include "ui/hud/QuestsJournal.h"

#include "pending/Pending.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

void QuestsJournal::ProcessCraft(const Item&, int) {
    Pending("QuestsJournal::ProcessCraft");
}

QuestsJournal& IPlayerController::QuestsJournal() const {
    Pending("IPlayerController::QuestsJournal");
    static Cubora::QuestsJournal none;
    return none;
}

}  // namespace Vantor::Cubora
