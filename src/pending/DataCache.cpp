#include "ui/menu/DataCache.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

DataCache::DataCache(IServiceLocator*) { Pending("DataCache::DataCache"); }

}  // namespace Vantor::Cubora
