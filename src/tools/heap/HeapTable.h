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
        const Branch branch(*this, Named(name, type));
        count();
    }
    // All that was counted.
    const StructOrClass& Tree() const { return _tree; }

private:
    // Ends also by a failure, and keeps what was counted until then.
    class Branch {
    public:
        Branch(HeapTally& tally, StructOrClass object)
            : _tally(tally), _owner(*tally._owner), _object(_owner.Children.emplace_back(std::move(object))) {
            tally._owner = &_object;
        }
        ~Branch() {
            _owner.Size += _object.Size;
            _tally._owner = &_owner;
        }

    private:
        HeapTally& _tally;
        StructOrClass &_owner, &_object;
    };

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
