/*
 * Looks the Weather component up afresh on each call instead of caching it, and binds its
 * lightning, snow and rain references to the names used in the field list.
 */
#include "environment/weather/Weather.h"

#include "environment/weather/Lightning.h"
#include "environment/weather/Precipitation.h"
#include "frame/services/IServiceLocator.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Weather);

Weather& Weather::OfWorldObjects() {
    return *IServiceLocator::Current().WorldObjects()->Weather->GetComponent<Weather>();
}

void Weather::Fields(Engine::FieldList& fields) {
    fields("Lightning", Lightning)("Snow", Snow)("Rain", Rain);
}

}  // namespace Vantor::Cubora
