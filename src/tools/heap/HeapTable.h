#pragma once
#include <cstddef>
#include <functional>
#include <map>
#include <string>
#include <typeinfo>

#include "tools/heap/StructOrClass.h"

namespace Vantor::Cubora {

// How many objects of each class there are, and the bytes that they hold.
class HeapTally {
public:
    struct TypeStats {
        size_t Count = 0, TotalSize = 0;
    };

    void Add(const std::type_info& type, size_t bytes, size_t count = 1);
    const std::map<std::string, TypeStats>& Types() const { return _types; }

    // What `count` adds belongs to the object of that name.
    template <class Count>
    void Within(const std::string& name, const std::type_info& type, Count count) {
        StructOrClass& owner = *_owner;
        StructOrClass object = Named(name, type);
        _owner = &object;
        count();
        _owner = &owner;
        owner.Size += object.Size;
        owner.Children.push_back(std::move(object));
    }
    // All that was counted.
    const StructOrClass& Tree() const { return _tree; }

private:
    static StructOrClass Named(const std::string& name, const std::type_info& type);

    std::map<std::string, TypeStats> _types;
    StructOrClass _tree;
    StructOrClass* _owner = &_tree;
};

// The classes that hold most of the game's memory. What else belongs in it shows in a profile of the allocator: the
// report tells how much of its memory the table explains.
struct HeapHolder {
    const char* Name;
    void (*Count)(HeapTally& tally);
};
extern const HeapHolder HeapHolders[6];

}  // namespace Vantor::Cubora
