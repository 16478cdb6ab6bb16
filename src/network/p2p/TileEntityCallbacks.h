#pragma once

namespace Vantor::Cubora {

class Cauldron;
class ItemFrame;
class MobSpawner;
class Sign;

// Tells the other players of a hosted world what tile entities hold.
class TileEntityCallbacks {
public:
    void SendUpdateItemFrame(ItemFrame& frame);
    void SendUpdateSign(Sign& sign);
    void SendUpdateCauldron(Cauldron& cauldron);
    void SendUpdateMobSpawner(MobSpawner& spawner);
};

}  // namespace Vantor::Cubora
