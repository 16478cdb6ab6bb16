#pragma once
#include <cstdint>

namespace Vantor::Cubora {

// Names a skin: the set of a gender, and its number there.
class SkinId {
public:
    SkinId(int32_t id, int32_t gender) : _id(id), _gender(gender) {}

    int32_t Id() const { return _id; }
    int32_t Gender() const { return _gender; }

private:
    int32_t _id, _gender;
};

}  // namespace Vantor::Cubora
