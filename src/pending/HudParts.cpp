#include "pending/Pending.h"
#include "ui/hud/SeasonEventsTradeButton.h"

namespace Vantor::Cubora {

void SeasonEventsTradeButton::Init(IClientPlayerController&) {
    Pending("SeasonEventsTradeButton::Init");
}

}  // namespace Vantor::Cubora
