/*
 * Binds the strip's widgets by key and switches canvas and model together. The model refers to
 * _strip, so it sees what Fields fills in later.
 */
#include "ui/map/CompassViewer.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CompassViewer);

void CompassViewer::Fields(Engine::FieldList& fields) {
    fields("canvas", _canvas)("container", _strip.Container);
    fields("north", _strip.North)("east", _strip.East)("south", _strip.South)("west", _strip.West);
    fields("spawn", _strip.Spawn)("portal", _strip.Portal)("quest", _strip.Quest)("death", _strip.Death);
    fields("playerViewerTemplate", _strip.PlayerViewerTemplate);
}

void CompassViewer::Activate(bool active) {
    _canvas->SetEnabled(active);
    _model.Activate(active);
}

}  // namespace Vantor::Cubora
