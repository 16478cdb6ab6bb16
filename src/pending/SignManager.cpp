#include "tileentities/SignManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool SignManager::RegisterEntity(Vector3i, const std::string&) {
    Pending("SignManager::RegisterEntity");
    return false;
}
bool SignManager::RegisterEntity(Vector3i, ItemId, const std::string&) {
    Pending("SignManager::RegisterEntity");
    return false;
}
std::shared_ptr<Sign> SignManager::GetSign(Vector3i) {
    Pending("SignManager::GetSign");
    return {};
}

}  // namespace Vantor::Cubora
