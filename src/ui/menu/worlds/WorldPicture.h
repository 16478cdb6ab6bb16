#pragma once
#include <memory>

#include "engine/core/Component.h"
#include "engine/ui/Graphic.h"
#include "ui/widgets/Spinner.h"

namespace Vantor::Cubora {

class EnumeratorTask;
struct GameData;

// Shows a world's picture in the raw image on its object; until that is there, and without one, the template's.
class WorldPicture : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override {
        fields("image", _image)("template", _template)("spinner", _spinner);
    }
    void OnDestroy() override { CancelDownload(); }

    // A download that is `urgent` goes before the others.
    void Show(std::shared_ptr<GameData> world, bool urgent = false);
    void Clear();
    void SetTint(Engine::Color tint) { _image->SetColor(tint); }

private:
    void OnIconLoaded(const std::shared_ptr<GameData>& world, Engine::Ref<Engine::Texture> texture);
    void CancelDownload();

    Engine::Ref<Engine::RawImage> _image;
    Engine::Ref<Engine::Texture> _template;
    Engine::Ref<Spinner> _spinner;
    std::shared_ptr<GameData> _world;
    std::shared_ptr<EnumeratorTask> _downloadIconTask;
};

}  // namespace Vantor::Cubora
