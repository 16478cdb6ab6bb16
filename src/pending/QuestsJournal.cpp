#include "ui/hud/QuestsJournal.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void QuestsJournal::ProcessCraft(const Item&, int) {
    Pending("QuestsJournal::ProcessCraft");
}
void QuestsJournal::ProcessUseOnBlock(const Item*, const Orbweave::BlockData&) {
    Pending("QuestsJournal::ProcessUseOnBlock");
}
void QuestsJournal::ProcessKill(Orbweave::EntityId) {
    Pending("QuestsJournal::ProcessKill");
}

}  // namespace Vantor::Cubora
