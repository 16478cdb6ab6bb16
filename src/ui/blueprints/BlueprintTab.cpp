/*
 * Runs one tab of the catalogue: it shows the category's name in the player's language, raises
 * TabSelected when its toggle goes on, and loads its icon in a routine. Init sets the category and
 * starts that routine; OnDestroy stops it. The icon comes from the device's cache if the digest
 * leads to a picture there, otherwise from the web, and is then stored.
 */
#include "ui/blueprints/BlueprintTab.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "engine/graphics/Sprite.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "network/sharing/ContentHelper.h"
#include "network/webapi/DownloadHelper.h"
#include "shared/util/Encryption.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintTab);

constexpr float TabIconTimeout = 5;  // seconds

void BlueprintTab::Fields(Engine::FieldList& fields) {
    fields("toggle", _toggle)("icon", _icon)("categoryText", _categoryText)("category", _category);
}

void BlueprintTab::OnCreate() {
    _toggle->valueChanged.Add(this, [this](bool on) {
        if (on) TabSelected.Raise(_category);
    });
}

void BlueprintTab::OnDestroy() {
    if (!_imageLoader) return;
    // Init makes the signal before the loader, so it exists whenever there is a loader. Raising it
    // aborts the web request, and Dispose ends the routine.
    _abortImageLoad->Raise();
    _imageLoader.Dispose();
}

void BlueprintTab::Init(const BlueprintCategory& category) {
    _category = category.Category;
    // Holds its own copy of the names, since it runs again at each change of language, after
    // `category` may be gone. Without a fitting name the category's key is shown.
    const auto showName = [this, names = category.Localization] {
        const std::string name = GetStringByLanguage(names);
        _categoryText->SetText(name.empty() ? _category : name);
    };
    showName();
    IServiceLocator::Current().LocalizationController()->LanguageChanged.Add(this, showName);
    _abortImageLoad = std::make_shared<SignalHandler>();
    if (!category.IconUri.empty()) _imageLoader = Task(LoadIcon(this, category.IconUri, category.IconDigest));
}

Engine::Routine BlueprintTab::LoadIcon(Engine::Ref<BlueprintTab> self, std::string uri, std::string digest) {
    // The server's text names a file only when it is a digest.
    const FilePathInfo cached =
        PathHelper::ValidateDigest(digest) ? PathHelper::CachedIconPath(digest) : FilePathInfo();
    // A cached file that doesn't load as a picture doesn't end the search; the web is tried next.
    if (cached.Exists() && self->SetImage(SafeFile::Read(cached.FilePath))) co_return;
    if (!ContentHelper::IsWebAddress(uri)) co_return;

    const DataDownload download =
        DownloadHelper::DownloadDataAsync(DownloadHelper::EngineWebRequest, uri, TabIconTimeout, self->_abortImageLoad);
    while (!download->Completed) co_yield Engine::NextFrame;
    // An error is only logged. Without bytes, or with bytes that aren't a picture, nothing is
    // stored and the tab keeps its look.
    if (!download->Error.empty()) DebugVantor::LogError("Failed to save bluiprint tab icon. Ex=>" + download->Error);
    if (download->Result.empty() || !self->SetImage(download->Result)) co_return;
    // Under the digest that it has, since other icons are looked for here too.
    const FilePathInfo kept = PathHelper::CachedIconPath(Encryption::GetDigestAsString(download->Result));
    std::filesystem::create_directories(kept.DirPath);
    SafeFile::Write(kept.FilePath, download->Result);
}

bool BlueprintTab::SetImage(const std::vector<uint8_t>& file) {
    auto texture = Engine::Make<Engine::Texture>();
    if (!texture->LoadImage(file)) return false;
    _icon->SetSprite(Engine::Make<Engine::Sprite>(texture));
    _icon->GetObject().SetActive(true);
    return true;
}

}  // namespace Vantor::Cubora
