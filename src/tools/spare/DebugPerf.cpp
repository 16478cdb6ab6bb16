/*
 * Registers the component and exposes its two numbers as "x" and "z".
 */
#include "tools/spare/DebugPerf.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DebugPerf);

void DebugPerf::Fields(Engine::FieldList& fields) {
    fields("x", X)("z", Z);
}

}  // namespace Vantor::Cubora
