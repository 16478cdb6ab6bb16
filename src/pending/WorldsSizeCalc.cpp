/*
 * The constructor and RecalculateSizes each pass their own name to Pending and do nothing more.
 */
#include "ui/menu/WorldsSizeCalc.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

WorldsSizeCalc::WorldsSizeCalc() {
    Pending("WorldsSizeCalc::WorldsSizeCalc");
}
void WorldsSizeCalc::RecalculateSizes() {
    Pending("WorldsSizeCalc::RecalculateSizes");
}

}  // namespace Vantor::Cubora
