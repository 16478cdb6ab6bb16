/*
 * Asks the server for news on opening and shows either the answer or the copy in NewsCache. The
 * saved NewsId goes out with the request and decides afterwards whether the answer is newer. Both
 * paths end in Show, which picks the texts for the language and then uses the picture in the
 * record or starts a routine to download it. ShowTexts resets the panel each time and stops a
 * download still running for the news before.
 */
#include "ui/menu/news/NewsPanel.h"

#include "engine/graphics/Texture.h"
#include "engine/platform/Device.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/Localized.h"
#include "network/sharing/ContentHelper.h"
#include "network/webapi/DownloadHelper.h"
#include "network/webapi/RestApiClient.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/Menus.h"
#include "ui/menu/news/NewsCache.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NewsPanel);

constexpr float NewsPictureTimeout = 5;
// The text limit applies to the headline and the body separately. The picture limit, 8 << 20, is
// 8,388,608 bytes.
constexpr size_t LongestNewsText = 10'000, LargestNewsPicture = 8 << 20;

void NewsPanel::Fields(Engine::FieldList& fields) {
    fields("headerText", _headerText)("text", _text)("scroll", _scroll)("uriButton", _uriButton);
    fields("image", _image)("imageContainer", _imageContainer)("spinner", _spinner)("notConnected", _notConnected);
}

void NewsPanel::OnCreate() {
    // The link is read at the moment of the click, so the handler added once serves whatever news
    // is on show.
    _uriButton->clicked.Add(this, [this] { Engine::Device::OpenInBrowser(_link); });
}

void NewsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    ShowTexts("", "", "");
    // An answer can come after the panel has closed or been destroyed, so both callbacks test the
    // reference and then IsOpen.
    const Engine::Ref self(this);
    auto arrived = [self](int, const NewsViewModel& news) {
        if (self && self->IsOpen()) self->OpenInternal(news);
    };
    auto failed = [self](int status) {
        if (self && self->IsOpen() && status != RestApiClient::AbortedErrorCode) self->OnRequestFailed();
    };
    _request = RestApiClient::Instance().RequestNews(PrefsManager::I().NewsId.Get(), arrived, failed, false);
    UIManager::Instance().SpinnerPanel().Open(_request);
}

void NewsPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    UIManager::Instance().SpinnerPanel().Close(false);
}

void NewsPanel::OpenInternal(const NewsViewModel& viewModel) {
    UIManager::Instance().SpinnerPanel().Close(false);
    auto& savedId = PrefsManager::I().NewsId;
    // Nothing newer has come, so the saved copy is shown. The apology appears only if that copy
    // can't be loaded.
    if (viewModel.Id <= savedId.Get()) {
        const auto saved = NewsCache::LoadFile();
        return saved ? Show(*saved)
                     : ShowTexts(Localized(UIElement::NewsApology), Localized(UIElement::NewsWentWrong), "");
    }
    // The id moves on only when the file was written. With 4 saved and 5 received, a failed write
    // leaves 4, and the next visit treats 5 as new again.
    if (NewsCache::SaveFile(viewModel)) savedId.Set(viewModel.Id);
    Show(viewModel);
}

void NewsPanel::OnRequestFailed() {
    UIManager::Instance().SpinnerPanel().Close(false);
    const auto saved = NewsCache::LoadFile();
    saved ? Show(*saved) : _notConnected->SetActive(true);
}

void NewsPanel::Show(const NewsViewModel& news) {
    auto textOr = [](const std::vector<LocalizedString>& texts, UIElement fallback) {
        const std::string text = GetStringByLanguage(texts).substr(0, LongestNewsText);
        return text.empty() ? Localized(fallback) : text;
    };
    ShowTexts(textOr(news.Subject, UIElement::NewsApology), textOr(news.Content, UIElement::NewsNoText),
              GetStringByLanguage(news.NewsUri));
    // A picture that came with the record, as from the cache, saves the download.
    if (SetImage(news.Image) || !ContentHelper::IsWebAddress(news.ImageUri)) return;
    _imageLoader = StartRoutine(SaveImageRoutine(news.ImageUri));
}

// Without a picture.
void NewsPanel::ShowTexts(const std::string& header, const std::string& text, const std::string& link) {
    // Must come first: a routine left running could put the earlier picture under the new text.
    StopDownload();
    _notConnected->SetActive(false);
    _imageContainer->SetActive(false);
    _spinner->SetState(false);
    _headerText->SetText(header);
    _text->SetText(text);
    _scroll->SetVerticalPosition(1);
    _link = link;
    Menus::SetShown(*_uriButton, ContentHelper::IsWebAddress(link));
}

// The address is taken by value, since the routine outlives the call that started it.
Engine::Routine NewsPanel::SaveImageRoutine(std::string address) {
    _spinner->SetState(true);
    _spinner->Rotate();
    _abortSaveImageSignal = std::make_shared<SignalHandler>();
    const DataDownload download = DownloadHelper::DownloadDataAsync(
        DownloadHelper::EngineWebRequest, address, NewsPictureTimeout, _abortSaveImageSignal, LargestNewsPicture);
    while (!download->Completed) co_yield Engine::NextFrame;
    _spinner->SetState(false);
    if (!download->Error.empty()) DebugVantor::LogError("Failed to save news data. Ex=>" + download->Error);
    // Only a file that loaded as a texture is cached; a failed download with no data ends here as
    // well.
    if (SetImage(download->Result)) NewsCache::SaveImage(download->Result);
}

void NewsPanel::StopDownload() {
    StopRoutine(_imageLoader);
    // The exchange empties the pointer, so calling this again raises nothing.
    if (_abortSaveImageSignal) std::exchange(_abortSaveImageSignal, nullptr)->Raise();
}

bool NewsPanel::SetImage(const std::vector<uint8_t>& file) {
    const auto texture = Engine::Make<Engine::Texture>();
    if (file.empty() || !texture->LoadImage(file)) return false;
    texture->SetFilterMode(Engine::Texture::Filter::Bilinear);
    _image->SetTexture(texture);
    _imageContainer->SetActive(true);
    return true;
}

}  // namespace Vantor::Cubora
