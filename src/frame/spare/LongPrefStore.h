#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <array>

#include "frame/settings/PrefComponent.h"

namespace Vantor::Cubora {

// In two halves: the low one under the key with "L", the high one under the key with "R".
struct LongPrefStore : PrefStore {
    static std::array<int32_t, 2> Long2doubleInt(int64_t value);
    static int64_t DoubleInt2long(int32_t low, int32_t high);
    static bool Has(const std::string& key);
    static void Delete(const std::string& key);
    static void Read(const std::string& key, int64_t& value);
    static void Write(const std::string& key, int64_t value);
};

using LongPrefComponent = PrefComponent<int64_t, LongPrefStore>;

}  // namespace Vantor::Cubora
