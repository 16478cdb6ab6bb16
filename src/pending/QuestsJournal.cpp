#include "ui/hud/QuestsJournal.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void QuestsJournal::ProcessCraft(const Item&, int) {
    Pending("QuestsJournal::ProcessCraft");
}

}  // namespace Vantor::Cubora
