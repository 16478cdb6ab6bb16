/*
 * Asks the web API for promotions when the menu appears and raises one of them, with both its
 * sprites, to those who called GetPromoData. Choosing starts once there is both a call and a list,
 * and runs as a single coroutine task that can be restarted. It first downloads the pictures of
 * one promotion that lacks them, then draws among those on disk. A picture's file is the sole sign
 * that it was fetched. Leaving the menu ends the request and the task and forgets the list and the
 * choice.
 */
#include "services/liveops/PromoManager.h"

#include <fmt/format.h>
#include <filesystem>

#include "engine/graphics/Texture.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "network/sharing/ContentHelper.h"
#include "network/webapi/RestApiClient.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace {
constexpr const char* IconSuffix = "_icon";
constexpr size_t MaxPromoNameLength = 100;
constexpr float PictureTimeout = 30;

// Its name is a file's name and no path, and it leads nowhere but to the web.
bool IsUsable(const Promo& promo) {
    using ContentHelper::IsWebAddress;
    const std::string& name = promo.Name;
    // Bytes are compared as unsigned, so those of a UTF-8 letter, such as 0xC3 0xA9, pass; as
    // signed chars they would be negative and fall below the space. The limit counts bytes: 100,
    // plus 5 for the icon's suffix and 4 for the extension, makes 109 at most.
    const bool plain = !name.empty() && name != ".." && name.size() <= MaxPromoNameLength &&
                       std::ranges::none_of(name, [](unsigned char c) { return c == '/' || c == '\\' || c < ' '; });
    return plain && IsWebAddress(promo.ImageUri) && IsWebAddress(promo.IconUri) && IsWebAddress(promo.ShopUri);
}

bool HasPicture(const std::string& name) {
    std::error_code unreadable;
    return std::filesystem::exists(PromoManager::PromoImagesPath(name), unreadable);
}

const Promo& AnyOf(const std::vector<Promo>& promos) {
    return promos.at(size_t(RandomManager::Next(int(promos.size()))));
}

// Decodes the answer before writing it, because HasPicture asks just whether the file exists: a
// broken picture, once saved, would not be fetched again. Exceptions end here, so the choosing
// goes on without the picture.
void SavePicture(const std::string& name, const Engine::WebResult& answer) try {
    std::string problem = answer.error;
    if (answer.networkError || answer.httpError || !Engine::DecodePicture(answer.body, &problem)) {
        return DebugVantor::LogWarning(fmt::format("Promo download error: NetworkError:{}, isHttpError:{}, error:{}",
                                                   answer.networkError, answer.httpError, problem));
    }
    SafeFile::Write(PromoManager::PromoImagesPath(name), answer.body);
} catch (const std::exception&) {
    DebugVantor::LogException();
}

// The strings are taken by value because the coroutine goes on after the expression that called
// it: the icon's name is a temporary, gone by the time the request is answered.
Engine::Routine DownloadPicture(std::string name, std::string address) {
    if (HasPicture(name)) co_return;
    const auto request = Engine::WebRequest::Get(address);
    request->timeout = PictureTimeout;
    request->sizeLimit = PromoManager::MaxPictureBytes;
    request->Send();
    co_yield request;
    SavePicture(name, request->Result());
}

Engine::Ref<Engine::Sprite> LoadSpriteFromFile(const std::string& name) try {
    if (!HasPicture(name)) return nullptr;
    auto texture = Engine::Make<Engine::Texture>(2, 2, Engine::Texture::Format::Rgb);
    if (!texture->LoadImage(SafeFile::Read(PromoManager::PromoImagesPath(name), PromoManager::MaxPictureBytes)))
        return nullptr;
    texture->SetFilterMode(Engine::Texture::Filter::Bilinear);
    const Engine::Rect whole{0, 0, float(texture->Width()), float(texture->Height())};
    auto sprite =
        Engine::Make<Engine::Sprite>(texture, whole, Engine::Vector2{0.5f, 0.5f}, PromoManager::PixelsPerUnit);
    sprite->name = name;
    return sprite;
} catch (const std::exception&) {
    DebugVantor::LogException();
    return nullptr;
}
}  // namespace

PromoManager::PromoManager() {
    IServiceLocator::Current().InjectedMenu().Subscribe(this, &PromoManager::OnMenuInjected);
    IServiceLocator::Current().EjectedMenu().Subscribe(this, &PromoManager::OnMenuEjected);
}

PromoManager::~PromoManager() {
    OnMenuEjected();
}

std::string PromoManager::PromoImagesPath(const std::string& name) {
    return Engine::Folders::Persistent() + "/" + name + ".png";
}

void PromoManager::OnMenuInjected() {
    _request = RestApiClient::Instance().RequestPromo(
        [this](int, const PromoViewModel& reply) { OnPromoDataReceived(reply); }, nullptr, false);
}

// The destructor runs this too, perhaps a second time, so each handle is emptied as it is ended.
// The request's callback and the coroutine use this object and must not outlast it.
void PromoManager::OnMenuEjected() {
    DropSubscriptions();
    if (_request) std::exchange(_request, nullptr)->Cancel();
    if (_downloadAndSaveTask) std::exchange(_downloadAndSaveTask, {}).Dispose();
    _activePromo.reset();
    _clientPromoData.reset();
    CheckPromoCompleted.Clear();
}

void PromoManager::OnPromoDataReceived(const PromoViewModel& reply) {
    if (_clientPromoData) return;
    _clientPromoData.emplace();
    std::ranges::copy_if(reply.PromoDatas, std::back_inserter(*_clientPromoData), IsUsable);
    if (_callsToAnswer > 0) StartChoosing();
}

void PromoManager::GetPromoData() {
    // Calls made before the list arrives merge into one; later ones are counted. Three early calls
    // bring one event. Two more while that choice still runs raise the count to three, and the
    // restarted task, which inherits the count, raises three.
    _callsToAnswer = _clientPromoData ? _callsToAnswer + 1 : 1;
    if (_clientPromoData) StartChoosing();
}

void PromoManager::StartChoosing() {
    if (_downloadAndSaveTask) _downloadAndSaveTask.Dispose();
    _downloadAndSaveTask = Task(DownloadAndSaveImagesInternal());
}

Engine::Routine PromoManager::DownloadAndSaveImagesInternal() {
    std::vector<Promo> cached, incomplete;
    for (const Promo& promo : *_clientPromoData) {
        (HasPicture(promo.Name) && HasPicture(promo.Name + IconSuffix) ? cached : incomplete).push_back(promo);
    }
    if (!incomplete.empty()) {
        const Promo& fetched = AnyOf(incomplete);
        Engine::Routine banner = DownloadPicture(fetched.Name, fetched.ImageUri);
        co_yield banner;
        Engine::Routine icon = DownloadPicture(fetched.Name + IconSuffix, fetched.IconUri);
        co_yield icon;
        // If others are cached, the fetched promotion waits for a later choice: with one of three
        // cached, that one is shown now, and two can be drawn next time if the download succeeds.
        // If none is, the fetched one is tried at once.
        if (cached.empty()) cached.push_back(fetched);
    }
    if (!cached.empty()) Load(AnyOf(cached));
    for (int calls = std::exchange(_callsToAnswer, 0); calls > 0; calls--) CheckPromoCompleted.Raise(_activePromo);
}

void PromoManager::Load(const Promo& promo) {
    PromoData data{LoadSpriteFromFile(promo.Name), LoadSpriteFromFile(promo.Name + IconSuffix), promo.Name,
                   promo.ShopUri};
    // If either sprite is missing the earlier choice stays, or null if there was none, and the
    // event carries that.
    if (data.Sprite && data.Icon) _activePromo = std::make_shared<PromoData>(std::move(data));
}

}  // namespace Vantor::Cubora
