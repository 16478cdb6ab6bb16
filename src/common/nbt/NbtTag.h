#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace Vantor::Cubora {

enum class NbtTagType : uint8_t {
    End = 0,
    Byte = 1,
    Short = 2,
    Int = 3,
    Long = 4,
    Float = 5,
    Double = 6,
    ByteArray = 7,
    String = 8,
    List = 9,
    Compound = 10,
    IntArray = 11,
    LongArray = 12,
};

class NbtTag;

// Tags of one type, without names.
class NbtList {
public:
    // Without a type, the list takes that of its first element.
    explicit NbtList(NbtTagType elementType = NbtTagType::End);

    NbtTagType ElementType() const { return _elementType; }
    // Throws ArgumentError for a tag of another type.
    NbtList& Add(NbtTag tag);
    size_t Count() const;
    // Throws std::out_of_range.
    const NbtTag& At(size_t index) const;
    const NbtTag* begin() const;
    const NbtTag* end() const;

    bool operator==(const NbtList&) const;

private:
    NbtTagType _elementType;
    std::vector<NbtTag> _elements;
};

// Tags by name, in the order of their adding. Of two with one name the first counts.
class NbtCompound {
public:
    struct Entry;

    NbtCompound& Add(std::string name, NbtTag tag);
    bool Contains(std::string_view name) const { return Find(name); }
    const NbtTag* Find(std::string_view name) const;
    // Throws FormatError when the tag is missing.
    const NbtTag& At(std::string_view name) const;
    size_t Count() const;
    const Entry* begin() const;
    const Entry* end() const;

    bool operator==(const NbtCompound&) const;

private:
    std::vector<Entry> _entries;
};

// One value of a tree of named binary tags. The C++ type decides the tag's:
//
//     NbtCompound item;
//     item.Add("ID", int32_t{276}).Add("D", uint8_t{3}).Add("Name", "Sting");
//     int32_t id = item.At("ID").IntValue();
class NbtTag {
public:
    // In the order of NbtTagType, from Byte on.
    using Variant = std::variant<uint8_t, int16_t, int32_t, int64_t, float, double, std::vector<uint8_t>, std::string,
                                 NbtList, NbtCompound, std::vector<int32_t>, std::vector<int64_t>>;

    template <class T>
    requires(!std::is_same_v<T, NbtTag> && std::is_constructible_v<Variant, T>) NbtTag(T value)
        : _value(std::move(value)) {}

    NbtTagType Type() const { return static_cast<NbtTagType>(_value.index() + 1); }
    const Variant& Value() const { return _value; }

    // A whole number is read in any width that holds it, and any number as a float. The rest throws FormatError.
    uint8_t ByteValue() const;
    int16_t ShortValue() const;
    int32_t IntValue() const;
    int64_t LongValue() const;
    float FloatValue() const;
    double DoubleValue() const;
    const std::string& StringValue() const;
    const std::vector<int32_t>& IntArrayValue() const;
    const NbtList& AsList() const;
    const NbtCompound& AsCompound() const;

    bool operator==(const NbtTag&) const = default;

private:
    template <class T>
    const T& As() const;
    template <class T>
    T Whole() const;

    Variant _value;
};

struct NbtCompound::Entry {
    std::string Name;
    NbtTag Tag;

    bool operator==(const Entry&) const = default;
};

}  // namespace Vantor::Cubora
