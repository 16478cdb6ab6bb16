#pragma once

namespace Vantor::Cubora {

class ItemFrame;

// Tells the other players of a hosted world what tile entities hold.
class TileEntityCallbacks {
public:
    void SendUpdateItemFrame(ItemFrame& frame);
};

}  // namespace Vantor::Cubora
