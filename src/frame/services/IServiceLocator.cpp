#include "frame/services/IServiceLocator.h"

#include <atomic>
#include <stdexcept>

namespace Vantor::Cubora {

namespace {
std::atomic<IServiceLocator*> Current{nullptr};
}

IServiceLocator* IServiceLocator::Instance() {
    return Current.load(std::memory_order_acquire);
}
void IServiceLocator::SetInstance(IServiceLocator* locator) {
    Current.store(locator, std::memory_order_release);
}

void IServiceLocator::InitTestTools() {
    throw std::logic_error("This locator has no test tools.");
}

}  // namespace Vantor::Cubora
