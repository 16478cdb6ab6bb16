#pragma once
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

// A number from outside as the enumeration it stands for; throws FormatError for one that has no name.
template <class E>
E KnownValue(int64_t number) {
    if (Orbweave::NamesOf<E>().Name(number).empty())
        throw Orbweave::FormatError("No such value: " + std::to_string(number));
    return static_cast<E>(number);
}

}  // namespace Vantor::Cubora
