/*
 * Stores a 64-bit number as two 32-bit entries, splitting it on writing and joining the halves on
 * reading.
 */
#include "frame/spare/LongPrefStore.h"

#include "engine/platform/Preferences.h"

namespace Vantor::Cubora {

namespace Store = Engine::Preferences;

std::array<int32_t, 2> LongPrefStore::Long2doubleInt(int64_t value) {
    return {static_cast<int32_t>(value), static_cast<int32_t>(value >> 32)};
}
int64_t LongPrefStore::DoubleInt2long(int32_t low, int32_t high) {
    // The low half goes through unsigned first; a negative one would otherwise fill the high half
    // with ones. 4294967295 splits into -1 and 0 and joins back.
    return int64_t{high} << 32 | static_cast<uint32_t>(low);
}
bool LongPrefStore::Has(const std::string& key) {
    return Store::Has(key + "L") || Store::Has(key + "R");
}
void LongPrefStore::Delete(const std::string& key) {
    Store::Delete(key + "L");
    Store::Delete(key + "R");
}
void LongPrefStore::Read(const std::string& key, int64_t& value) {
    // The incoming value is the default, and each missing half is taken from it.
    auto [low, high] = Long2doubleInt(value);
    value = DoubleInt2long(Store::GetInt(key + "L", low), Store::GetInt(key + "R", high));
}
void LongPrefStore::Write(const std::string& key, int64_t value) {
    auto [low, high] = Long2doubleInt(value);
    Store::SetInt(key + "L", low);
    Store::SetInt(key + "R", high);
}

}  // namespace Vantor::Cubora
