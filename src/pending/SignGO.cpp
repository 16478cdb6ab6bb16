/*
 * Registers the SignGO component and gives it pool hooks that change no state.
 */
#include "tileentities/SignGO.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SignGO);

void SignGO::OnGetFromPool() {
    Pending("SignGO::OnGetFromPool");
}
void SignGO::OnPutToPool() {
    Pending("SignGO::OnPutToPool");
}

}  // namespace Vantor::Cubora
