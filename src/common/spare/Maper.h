#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>

#include "engine/core/Component.h"

namespace Vantor::Cubora {

// A developer's tool: notes the six tiles of one tile id as a line of source text.
class Maper : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    // Adds the line to "Map.txt" in the cache folder. Throws for an unknown tile id, and when it can't write.
    void Convert() const;

private:
    std::string _itemId;  // what the line is named after
    int _order = 0;       // the tile id
};

}  // namespace Vantor::Cubora
