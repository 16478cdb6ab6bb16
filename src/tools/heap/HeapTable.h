#pragma once
#include <cstddef>
#include <functional>
#include <map>
#include <string>
#include <typeinfo>

namespace Vantor::Cubora {

// How many objects of each class there are, and the bytes that they hold.
class HeapTally {
public:
    struct TypeStats {
        size_t Count = 0, TotalSize = 0;
    };

    void Add(const std::type_info& type, size_t bytes, size_t count = 1);
    const std::map<std::string, TypeStats>& Types() const { return _types; }

private:
    std::map<std::string, TypeStats> _types;
};

// The classes that hold most of the game's memory. What else belongs in it shows in a profile of the allocator: the
// report tells how much of its memory the table explains.
struct HeapHolder {
    const char* Name;
    void (*Count)(HeapTally& tally);
};
extern const HeapHolder HeapHolders[6];

}  // namespace Vantor::Cubora
