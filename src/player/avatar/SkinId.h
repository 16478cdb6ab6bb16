/*
 * A small value that pairs a skin's number with its gender and carries a flag for being empty,
 * usable in constant expressions.
 */
#pragma once
#include <cstdint>

namespace Vantor::Cubora {

class SkinMapValue;

// Names a skin: the set of a gender, and its number there.
class SkinId {
public:
    // The genders.
    static constexpr int Girl = 0, Boy = 1;

    static const SkinId Empty;

    constexpr SkinId() = default;
    constexpr SkinId(int32_t id, int32_t gender) : _id(id), _gender(gender), _isNotEmpty(true) {}
    explicit SkinId(const SkinMapValue& skin);

    constexpr int32_t Id() const { return _id; }
    // Goes through the constructor, as SetGender does, so an empty id is no longer empty
    // afterwards.
    constexpr void SetId(int32_t id) { *this = {id, _gender}; }
    constexpr int32_t Gender() const { return _gender; }
    constexpr void SetGender(int32_t gender) { *this = {_id, gender}; }
    constexpr bool IsEmpty() const { return !_isNotEmpty; }
    // Changes the flag alone; number and gender stay.
    constexpr void SetIsEmpty(bool value) { _isNotEmpty = !value; }

    constexpr bool operator==(const SkinId& other) const {
        return (IsEmpty() && other.IsEmpty()) || (_id == other._id && _gender == other._gender);
    }
    constexpr int32_t GetHashCode() const {
        // Unsigned, so that overflow wraps around instead of being undefined. Number 0 and gender
        // 1 give 559233412.
        return static_cast<int32_t>(static_cast<uint32_t>(_gender) - static_cast<uint32_t>(_id) * 1521134295u +
                                    559233411u);
    }

private:
    int32_t _id = 0, _gender = 0;
    bool _isNotEmpty = false;
};
// Defined out here because the type is complete only after the class.
inline constexpr SkinId SkinId::Empty{};

}  // namespace Vantor::Cubora
