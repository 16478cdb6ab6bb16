/*
 * Shows one world's picture at a time, loading it through the catalogue's icon controller. Show
 * resets the widget, remembers the world and starts a download; the callback then fills the image
 * only if that world is still the current one.
 */
#include "ui/menu/worlds/WorldPicture.h"

#include "frame/tasks/EnumeratorTask.h"
#include "ui/menu/worlds/WorldCatalogue.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldPicture);

void WorldPicture::Show(std::shared_ptr<GameData> world, bool urgent) {
    Clear();
    _world = std::move(world);
    _spinner->SetState(true);
    _spinner->Rotate();
    _downloadIconTask = WorldCatalogue::Controller().IconController().GetIconTexture(
        _world,
        [self = Engine::Ref(this)](const std::shared_ptr<GameData>& data, Engine::Ref<Engine::Texture> texture) {
            if (self) self->OnIconLoaded(data, std::move(texture));
        });
    if (_downloadIconTask && urgent) _downloadIconTask->Priority = Priority::High;
}

void WorldPicture::OnIconLoaded(const std::shared_ptr<GameData>& world, Engine::Ref<Engine::Texture> texture) {
    // Compares pointers, not contents: after Show(A) and Show(B), the answer for A must touch
    // neither B's task nor its spinner.
    if (world != _world) return;  // too late
    _downloadIconTask = nullptr;
    if (texture) _image->SetTexture(std::move(texture));
    _spinner->SetState(false);
}

void WorldPicture::Clear() {
    CancelDownload();
    _world = nullptr;
    _image->SetTexture(_template);
    _image->SetColor(Engine::Color::White);
    _spinner->SetState(false);
}

void WorldPicture::CancelDownload() {
    if (auto task = std::exchange(_downloadIconTask, nullptr)) task->Cancel();
}

}  // namespace Vantor::Cubora
