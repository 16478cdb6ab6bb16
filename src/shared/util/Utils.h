#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "shared/types/Direction.h"
#include "shared/types/MultiplayerType.h"
#include "shared/types/Vector3i.h"

// The game has more of these under the same name (common/Utils.h).
namespace Vantor::Orbweave::Utils {

// Whether the block takes part in switching circuits.
bool IsRedstoneItemId(uint8_t itemId);

// Anything but the other five straight directions gives South.
Direction ToDirrection(Vector3i direction);
Direction ToOpposite(Direction direction);

constexpr Vector2i ToV2i(Vector3i v) {
    return {v.x, v.z};
}
constexpr Vector3i ToV3i(Vector2i v, int32_t y) {
    return {v.x, y, v.z};
}
constexpr int32_t TaxicabDistance(Vector2i v) {
    return Vector2i::TaxicabDistance(v, Vector2i());
}
constexpr int32_t TaxicabDistance(int32_t x, int32_t z) {
    return TaxicabDistance(Vector2i(x, z));
}

// Two 32-bit numbers in one, `left` in the high half.
constexpr int64_t MakeLong(int32_t left, int32_t right) {
    return static_cast<int64_t>(uint64_t{static_cast<uint32_t>(left)} << 32 | static_cast<uint32_t>(right));
}
constexpr std::array<int32_t, 2> LongToDoubleInt(int64_t value) {
    return {static_cast<int32_t>(value >> 32), static_cast<int32_t>(value)};
}

bool IsMinigameWorld(MultiplayerType type);

// Without the white space around it.
std::string_view Trim(std::string_view text);
// The text's own bytes, not a copy.
inline std::span<const uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}
std::vector<uint8_t> UTF8Encode(std::string_view text);
// Nothing when the bytes aren't UTF-8.
std::optional<std::string> UTF8Decode(const std::vector<uint8_t>& bytes);
bool IsUTF8(std::string_view bytes);
// Text from outside: what isn't UTF-8 becomes U+FFFD.
std::string ToUTF8(std::string_view bytes);

// Calls the action if there is one.
template <class Action, class... Args>
void RaiseAction(const Action& action, Args&&... args) {
    if (action) action(std::forward<Args>(args)...);
}

}  // namespace Vantor::Orbweave::Utils
