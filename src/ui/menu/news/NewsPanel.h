/*
 * Declares a panel whose content is replaced as a whole by ShowTexts, with the picture following
 * later from a routine. The request, the routine and its abort signal are kept as members so that
 * they can be stopped or handed on after the call that started them.
 */
#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/SettingsRecords.h"
#include "ui/Panel.h"
#include "ui/widgets/Spinner.h"

namespace Vantor::Cubora {

// A forward declaration is enough for the shared_ptr member below.
class SignalHandler;

// The maker's latest news. Once received, it can be read without a connection.
class NewsPanel : public Panel {
public:
    NewsPanel() : Panel(PanelType::NewsPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    // Ends the picture download when the component is disabled, whichever way that came about.
    void OnDisable() override { StopDownload(); }
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void OpenInternal(const NewsViewModel& viewModel);
    void OnRequestFailed();
    void Show(const NewsViewModel& news);
    void ShowTexts(const std::string& header, const std::string& text, const std::string& link);
    Engine::Routine SaveImageRoutine(std::string address);
    void StopDownload();
    // False for what is no picture.
    bool SetImage(const std::vector<uint8_t>& file);

    Engine::Ref<Engine::Text> _headerText, _text;
    Engine::Ref<Engine::ScrollView> _scroll;
    Engine::Ref<Engine::RawImage> _image;
    Engine::Ref<Engine::SceneObject> _imageContainer, _notConnected;
    Engine::Ref<Engine::Button> _uriButton;
    Engine::Ref<Spinner> _spinner;

    ApiRequest _request;
    // Set by ShowTexts together with the button's visibility.
    std::string _link;
    Engine::Routine _imageLoader;
    // Null until a picture download starts, and again after StopDownload.
    std::shared_ptr<SignalHandler> _abortSaveImageSignal;
};

}  // namespace Vantor::Cubora
