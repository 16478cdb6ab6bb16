/*
 * Builds lists and compounds of tags and reads values out of them. The getters of NbtTag come down
 * to As, which demands the exact type held; those for numbers first go through LongValue or
 * DoubleValue, which widen the smaller types. A mismatch ends in a FormatError.
 */
#include "common/nbt/NbtTag.h"

#include "shared/util/Errors.h"

namespace Vantor::Cubora {

using Orbweave::ArgumentError;
using Orbweave::FormatError;

NbtList::NbtList(NbtTagType elementType) : _elementType(elementType) {}

NbtList& NbtList::Add(NbtTag tag) {
    // An untyped list adopts the type here, so its first element always passes the check below.
    // After an int32_t, a uint8_t throws and the list stays unchanged.
    if (_elementType == NbtTagType::End) _elementType = tag.Type();
    if (tag.Type() != _elementType) throw ArgumentError("The elements of a list are of one type");
    _elements.push_back(std::move(tag));
    return *this;
}

size_t NbtList::Count() const {
    return _elements.size();
}
const NbtTag& NbtList::At(size_t index) const {
    return _elements.at(index);
}
const NbtTag* NbtList::begin() const {
    return _elements.data();
}
const NbtTag* NbtList::end() const {
    return begin() + Count();
}
// Defaulted here because NbtTag is still incomplete where the class is declared.
bool NbtList::operator==(const NbtList&) const = default;

// Names aren't checked for duplicates: a second entry of one name is kept and counted, though Find
// doesn't reach it.
NbtCompound& NbtCompound::Add(std::string name, NbtTag tag) {
    _entries.push_back({std::move(name), std::move(tag)});
    return *this;
}

// Searches from the front, entry by entry. The pointer leads into the vector, so a later Add may
// invalidate it.
const NbtTag* NbtCompound::Find(std::string_view name) const {
    auto entry = std::ranges::find(_entries, name, &Entry::Name);
    return entry == _entries.end() ? nullptr : &entry->Tag;
}

const NbtTag& NbtCompound::At(std::string_view name) const {
    if (const NbtTag* tag = Find(name)) return *tag;
    throw FormatError("The tag " + std::string(name) + " is missing");
}

size_t NbtCompound::Count() const {
    return _entries.size();
}
const NbtCompound::Entry* NbtCompound::begin() const {
    return _entries.data();
}
const NbtCompound::Entry* NbtCompound::end() const {
    return begin() + Count();
}
// Order matters: the same entries added in another order compare unequal.
bool NbtCompound::operator==(const NbtCompound&) const = default;

template <class T>
const T& NbtTag::As() const {
    if (const T* value = std::get_if<T>(&_value)) return *value;
    throw FormatError("A tag of type " + std::to_string(static_cast<int>(Type())) + " isn't expected here");
}

template <class T>
T NbtTag::Whole() const {
    const int64_t value = LongValue();
    // An unsigned T also takes the negative values of its signed twin: for uint8_t, -1 gives 255
    // and 200 stays 200, while 256 and -129 throw.
    if (std::in_range<T>(value) || std::in_range<std::make_signed_t<T>>(value)) return static_cast<T>(value);
    throw FormatError("The number " + std::to_string(value) + " is too large here");
}

uint8_t NbtTag::ByteValue() const {
    return Whole<uint8_t>();
}
int16_t NbtTag::ShortValue() const {
    return Whole<int16_t>();
}
int32_t NbtTag::IntValue() const {
    return Whole<int32_t>();
}
int64_t NbtTag::LongValue() const {
    switch (Type()) {
        case NbtTagType::Byte: return As<uint8_t>();
        case NbtTagType::Short: return As<int16_t>();
        case NbtTagType::Int: return As<int32_t>();
        // Floats, text and containers also land here, and As throws for them.
        default: return As<int64_t>();
    }
}
float NbtTag::FloatValue() const {
    return static_cast<float>(DoubleValue());
}

double NbtTag::DoubleValue() const {
    switch (Type()) {
        case NbtTagType::Double: return As<double>();
        case NbtTagType::Float: return As<float>();
        // Beyond 2^53 a whole number may be rounded.
        default: return static_cast<double>(LongValue());
    }
}

const std::string& NbtTag::StringValue() const {
    return As<std::string>();
}
const std::vector<int32_t>& NbtTag::IntArrayValue() const {
    return As<std::vector<int32_t>>();
}
const NbtList& NbtTag::AsList() const {
    return As<NbtList>();
}
const NbtCompound& NbtTag::AsCompound() const {
    return As<NbtCompound>();
}

}  // namespace Vantor::Cubora
