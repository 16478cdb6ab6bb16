/*
 * A pooled component: taking it from the pool merely makes it visible, so Init has to follow
 * before a click, as both handlers use the blueprint.
 */
#pragma once
#include "common/pools/IPoolable.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

class Blueprint;
class BlueprintPicture;

// One tile of the blueprint catalogue.
class BlueprintBanner : public Engine::Component, public Pool::IPoolable {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnGetFromPool() override { GetObject().SetActive(true); }
    void OnPutToPool() override;

    void Init(std::shared_ptr<Blueprint> blueprint);

private:
    void OnButtonClick();
    void OnDeleteButtonClick();

    Engine::Ref<Engine::Button> _button, _deleteButton;
    Engine::Ref<BlueprintPicture> _picture;
    Engine::Ref<Engine::Text> _name, _size, _downloaded;

    // Null before Init and again in the pool; shared with the preview that a click opens.
    std::shared_ptr<Blueprint> _blueprint;
};

}  // namespace Vantor::Cubora
