#pragma once

#include <cstdint>

// Declares an enumeration whose names are known at run time (see EnumNames.h):
//     NAMED_ENUM(Direction, uint8_t, South = 0, East = 1)
// Costs a compiler no more than the plain declaration.
#define NAMED_ENUM(Name, Width, ...)          \
    enum class Name : Width { __VA_ARGS__ };  \
    constexpr const char* MembersText(Name) { \
        return #__VA_ARGS__;                  \
    }

// For enumerations whose values are combined bit-wise.
#define ENUM_FLAGS(Name)                                                \
    constexpr Name operator|(Name a, Name b) {                          \
        return static_cast<Name>(static_cast<int64_t>(a) | int64_t(b)); \
    }                                                                   \
    constexpr Name operator&(Name a, Name b) {                          \
        return static_cast<Name>(static_cast<int64_t>(a) & int64_t(b)); \
    }                                                                   \
    constexpr Name operator~(Name a) {                                  \
        return static_cast<Name>(~static_cast<int64_t>(a));             \
    }                                                                   \
    constexpr Name& operator|=(Name& a, Name b) {                       \
        return a = a | b;                                               \
    }                                                                   \
    constexpr Name& operator&=(Name& a, Name b) {                       \
        return a = a & b;                                               \
    }                                                                   \
    constexpr bool HasFlag(Name set, Name flag) {                       \
        return (set & flag) == flag;                                    \
    }
