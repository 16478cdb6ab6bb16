/*
 * Turns a current and a total amount into a share from 0 to 1, and shows it as the image's fill or
 * as the upper anchor of a tiled fill, depending on the bar's type.
 */
#include "ui/widgets/ProgressBar.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ProgressBar);

void ProgressBar::Fields(Engine::FieldList& fields) {
    fields("progress", _progress).Optional("fillTiled", _fillTiled).Optional("text", _text)("type", _progressBarType);
}

void ProgressBar::UpdateText(const std::string& text) {
    if (_text) _text->SetText(text);
}

void ProgressBar::SetProgress(float current, float total) {
    current = Engine::Clamp(current, 0.0f, total);
    _progress->SetEnabled(!Engine::Approximately(current, 0));
    // A total of 0 gives an empty bar instead of a division by zero. 30 of 120 gives 0.25; 150 of
    // 120 has been cut to 120 above and gives 1.
    float share = total > 0 ? Engine::Clamp01(current / total) : 0;
    if (_progressBarType == ProgressBarType::Filled) _progress->SetFillAmount(share);
    if (!_fillTiled) return;
    Engine::Vector2 anchor = _fillTiled->AnchorMax();
    if (_progressBarType == ProgressBarType::TiledHorizontal) _fillTiled->SetAnchorMax({share, anchor.y});
    if (_progressBarType == ProgressBarType::TiledVertical) _fillTiled->SetAnchorMax({anchor.x, share});
}

}  // namespace Vantor::Cubora
