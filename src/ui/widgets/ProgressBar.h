/*
 * A progress bar whose template supplies an image and, if wanted, a tiled rectangle and a text,
 * while the type decides which part follows the progress.
 */
#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

// A bar of the interface that fills up.
class ProgressBar : public Engine::Component {
public:
    // Filled drives the image's fill amount, and the tiled types drive one axis of the rectangle's
    // upper anchor. None moves neither, though the image is still switched off at 0.
    enum class ProgressBarType : int32_t { None = 0, Filled = 1, TiledHorizontal = 2, TiledVertical = 3 };

    void Fields(Engine::FieldList& fields) override;
    // Redraws nothing: the new type takes effect with the next SetProgress.
    void Init(ProgressBarType type) { _progressBarType = type; }
    void UpdateText(const std::string& text);
    // Hidden at 0.
    void SetProgress(float current, float total);
    void SetColor(Engine::Color color) { _progress->SetColor(color); }
    void ResetBar() { SetProgress(0, 1); }

private:
    Engine::Ref<Engine::Image> _progress;
    Engine::Ref<Engine::RectTransform> _fillTiled;
    Engine::Ref<Engine::Text> _text;
    ProgressBarType _progressBarType = ProgressBarType::Filled;
};

}  // namespace Vantor::Cubora
