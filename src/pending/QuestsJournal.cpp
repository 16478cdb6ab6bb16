/*
 * Receives player actions such as crafting, kills and purchases as quest hooks. Each hook calls
 * Pending and changes no journal state, so the hooks have no required order here.
 */
#include "ui/hud/QuestsJournal.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void QuestsJournal::ProcessCraft(const Item&, int) {
    Pending("QuestsJournal::ProcessCraft");
}
// The item comes as a pointer, unlike the reference in ProcessUseOnEntity, so the signature admits
// null; nothing here dereferences it.
void QuestsJournal::ProcessUseOnBlock(const Item*, const Orbweave::BlockData&) {
    Pending("QuestsJournal::ProcessUseOnBlock");
}
void QuestsJournal::ProcessKill(Orbweave::EntityId) {
    Pending("QuestsJournal::ProcessKill");
}

QuestsJournal::QuestsJournal(IPlayerController*, IServiceLocator*) {
    Pending("QuestsJournal::QuestsJournal");
}
void QuestsJournal::Dispose() {
    Pending("QuestsJournal::Dispose");
}
// The vector is returned by value, so the caller owns it, and a loop over it runs zero times.
std::vector<std::shared_ptr<Quest>> QuestsJournal::ActiveQuests() const {
    Pending("QuestsJournal::ActiveQuests");
    return {};
}
void QuestsJournal::ProcessCollect(const Item&, int) {
    Pending("QuestsJournal::ProcessCollect");
}
void QuestsJournal::ProcessEat(const Item&) {
    Pending("QuestsJournal::ProcessEat");
}
void QuestsJournal::ProcessUseOnEntity(const Item&, Orbweave::EntityId) {
    Pending("QuestsJournal::ProcessUseOnEntity");
}

void QuestsJournal::ProcessBuy(Orbweave::ConditionType) {
    Pending("QuestsJournal::ProcessBuy");
}

}  // namespace Vantor::Cubora
