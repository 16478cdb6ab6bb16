#pragma once
#include "ui/Panel.h"
#include "ui/widgets/Spinner.h"

namespace Vantor::Cubora {

struct SpinnerPanelOptions : PanelOptions {
    std::shared_ptr<IRESTApiRequest> Request;
};

// The one waiting overlay: `UIManager::Instance().SpinnerPanel().Open(request)`. Who opens it closes it.
class SpinnerPanel : public Panel {
public:
    SpinnerPanel() : Panel(PanelType::SpinnerPanel) {}

    void Fields(Engine::FieldList& fields) override;
    // Stays closed for a request that the cache answered.
    void Open(std::shared_ptr<IRESTApiRequest> request);
    void Open(std::nullptr_t) { Open(std::shared_ptr<IRESTApiRequest>()); }
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    Engine::Ref<Spinner> _spinner;
};

}  // namespace Vantor::Cubora
