/*
 * Moves and fades compass markers, passing a change on to the canvas only when it exceeds a
 * threshold or newly reaches an end of the range. The last applied values are kept for that
 * comparison.
 */
#include "ui/map/CompassMarker.h"

#include "engine/core/SceneObject.h"
#include "network/chat/ForeignText.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CompassMarker);
REGISTER_COMPONENT(CompassPlayerViewer);

using Engine::Approximately;

constexpr float NoticedShareOfStrip = 0.01f, NoticedAlpha = 0.1f;

void CompassMarker::Fields(Engine::FieldList& fields) {
    fields("icon", _icon);
}

void CompassMarker::UpdatePosition(float position, float max) {
    // The ends are exempt from the threshold, or a marker could stop just short. With max 400 the
    // threshold is 4: going from 197 to 200 is only 3, yet it is applied.
    const bool reachesAnEnd = Approximately(std::abs(position), max / 2) && !Approximately(position, _prevPos);
    if (std::abs(position - _prevPos) <= NoticedShareOfStrip * max && !reachesAnEnd) return;
    GetRectTransform()->SetAnchoredPosition({position, 0});
    _prevPos = position;
}

void CompassMarker::UpdateAppearance(float alpha) {
    const bool reachesAnEnd = (Approximately(alpha, 0) || Approximately(alpha, 1)) && !Approximately(alpha, _prevAlpha);
    if (std::abs(alpha - _prevAlpha) <= NoticedAlpha && !reachesAnEnd) return;
    _icon->SetAlpha(alpha);
    _prevAlpha = alpha;
}

void CompassPlayerViewer::Fields(Engine::FieldList& fields) {
    CompassMarker::Fields(fields);
    fields("nick", _nick);
}

void CompassPlayerViewer::UpdateNick(const std::string& nick) {
    _nick->SetText(ForeignText(nick, LongestNickname));
}

void CompassPlayerViewer::Hide() {
    UpdateNick("");
    // The base hides only the icon, so the label is switched off here. Show does not bring it
    // back; DisplayNick does.
    DisplayNick(false);
    CompassMarker::Hide();
}

}  // namespace Vantor::Cubora
