#pragma once
#include "frame/panels/PanelType.h"

namespace Vantor::Cubora {

// What lies behind a panel.
enum class BackgroundType {
    None,         // what was there before
    Clip,         // the menu's picture
    Image,        // a picture; in a world, a veil over that
    Empty,        // nothing
    Transparent,  // a veil over the world
};
enum class BackgroundEffectType { None, Blur };

// How the panel manager treats a kind of panel.
struct PanelTraits {
    Cubora::BackgroundType Background = Cubora::BackgroundType::None;
    bool HidesWorld = false;   // behind its picture, also while one plays
    bool Blurs = false;        // what is behind it
    bool Overlays = false;     // opens over the active panel, which stays open
    bool Forgotten = false;    // going back never returns to it
    bool Inner = false;        // never becomes the active panel
    bool Kept = false;         // across scenes
    bool PlayerMoves = false;  // while it is open
    bool IgnoresBackKey = false;

    static const PanelTraits& Of(PanelType type);
};

}  // namespace Vantor::Cubora
