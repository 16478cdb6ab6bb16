#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "frame/tasks/Task.h"
#include "network/webapi/records/ContentRecords.h"

namespace Vantor::Cubora {

class SignalHandler;

// One category of the blueprint catalogue: of the server, or one that its template names.
class BlueprintTab : public Engine::Component {
public:
    Engine::Event<const std::string&> TabSelected;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnDestroy() override;

    void Init(const BlueprintCategory& category);
    void SetToggleGroup(Engine::ToggleGroup& group) { _toggle->SetGroup(&group); }
    const std::string& Category() const { return _category; }
    // Raises the event also when it is chosen already.
    void Select() { _toggle->IsOn() ? TabSelected.Raise(_category) : _toggle->SetOn(true); }

private:
    static Engine::Routine LoadIcon(Engine::Ref<BlueprintTab> self, std::string uri, std::string digest);
    // False for what isn't a picture.
    bool SetImage(const std::vector<uint8_t>& file);

    Engine::Ref<Engine::Toggle> _toggle;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _categoryText;
    std::string _category;

    Task _imageLoader;
    std::shared_ptr<SignalHandler> _abortImageLoad;
};

}  // namespace Vantor::Cubora
