#include "network/sharing/downloads/ContentTransfer.h"

#include <fmt/format.h>
#include <algorithm>
#include <set>

#include "common/PathHelper.h"
#include "common/WorkFolder.h"
#include "frame/events/Signal.h"
#include "frame/texts/HumanNumbers.h"
#include "frame/texts/Localized.h"
#include "network/sharing/ContentHelper.h"
#include "network/sharing/FailedOperationException.h"
#include "network/sharing/packs/PackController.h"
#include "network/sharing/packs/PackVolumes.h"
#include "shared/types/Guid.h"
#include "ui/LoadingScreenPanel.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;
using ContentHelper::WithLoadingScreen;

ContentTransfer::ContentTransfer(Order order)
    : _order(std::move(order)), _folder(WorkFolder::New()), _forceStop(std::make_shared<SignalHandler>()) {}

ContentTransfer::~ContentTransfer() {
    _forceStop->Raise();
    std::error_code ignored;
    fs::remove_all(_folder, ignored);
}

Engine::Routine ContentTransfer::Run() {
    using Stage = Engine::Routine (ContentTransfer::*)();
    static constexpr Stage Stages[] = {&ContentTransfer::FetchListing, &ContentTransfer::FetchFiles,
                                       &ContentTransfer::WriteFiles, &ContentTransfer::Unpack};
    for (const Stage stage : Stages)
        for (const Engine::Routine steps = (this->*stage)(); steps.Step();) co_yield Engine::NextFrame;
}

bool ContentTransfer::Stop() {
    if (_order.Caching || !_canForceStop) return false;
    _forceStop->Raise();
    return true;
}

void ContentTransfer::ThrowIfStopped() const {
    if (_forceStop->Raised()) throw FailedOperationException("Download aborted", true);
}

// --- The listing

Engine::Routine ContentTransfer::FetchListing() {
    if (_order.Url.empty()) throw FailedOperationException("Download Url is empty");
    if (!ContentHelper::IsWebAddress(_order.Url)) throw FailedOperationException("Download Url is no web address");
    const StringDownload page = DownloadHelper::DownloadStringAsync(
        _order.Context, _order.Url, _order.Limits.ListingSeconds, _forceStop, _order.Limits.ListingBytes);
    while (!page->Completed) co_yield Engine::NextFrame;

    if (_forceStop->Raised()) throw FailedOperationException("Header download aborted.", true);
    if (!page->Error.empty() && !page->TimeOutReached)
        throw FailedOperationException(fmt::format("Header download failed. Caught exception:\n{0}", page->Error));
    if (page->Result.empty()) throw FailedOperationException("It is no Internet connection. (No header!)");
    _names = FindFileNames(page->Result);
    if (_names.size() > _order.Limits.Files) throw FailedOperationException("The entry has too many files.");
    if (_names.empty() || !std::ranges::all_of(_names, ContentHelper::IsPlainName)) {
        throw FailedOperationException(
            fmt::format("Header parsing failed. Caught exception:\n{0}", "The page is no list of plain file names"));
    }
}

std::vector<std::string> ContentTransfer::FindFileNames(const std::string& page) {
    constexpr std::string_view Opening = "<a href=\"", Closing = "\">";
    std::vector<std::string> names;
    std::set<std::string> seen;
    for (size_t at = 0; (at = page.find(Opening, at)) != page.npos;) {
        at += Opening.size();
        if (!std::isalnum(uint8_t(page[at])) && page[at] != '_') continue;
        const size_t start = at;
        while (at < page.size() && page[at] != '\n' && page.compare(at, Closing.size(), Closing) != 0) at++;
        if (at == page.size() || page[at] == '\n') continue;
        if (std::string name = page.substr(start, at - start); seen.insert(name).second) names.push_back(name);
    }
    return names;
}

// --- The files

Engine::Routine ContentTransfer::FetchFiles() {
    const LoadingScreenPanelOptions work{.ScreenState = LoadingScreenState::Show,
                                         .ScreenType = LoadingScreenType::DownloadFile,
                                         .Count = int(_names.size()),
                                         .Text = _order.Message,
                                         .ShowHint = HintType::Any,
                                         .CancelStrategy = _order.StopStrategy,
                                         .RemoveBlocker = true};
    if (!_order.Caching) WithLoadingScreen([&](LoadingScreenPanel& screen) { screen.Open(work); });

    std::vector<File> inFlight;
    for (auto next = _names.begin(); _finished.size() < _names.size();) {
        for (; next != _names.end() && std::ssize(inFlight) < _order.Context.MaxConcurrentDownloads(); ++next) {
            const std::string address = PathHelper::CombineUri(_order.Url, *next);
            inFlight.push_back(
                {*next, DownloadHelper::DownloadDataAsync(_order.Context, address, _order.Limits.FileSeconds,
                                                          _forceStop, _order.Limits.FileBytes)});
        }
        co_yield Engine::NextFrame;
        ThrowIfStopped();
        TakeFinished(inFlight);
    }
}

void ContentTransfer::TakeFinished(std::vector<File>& inFlight) {
    auto sizeText = [](int64_t bytes) { return Helper::ToHumanReadable(bytes, NumberSettings::SizeInBytes); };
    std::erase_if(inFlight, [&](const File& file) {
        if (!file.Download->Completed) return false;
        if (file.Download->Result.empty()) throw FailedOperationException("Data download failed.");
        _receivedBytes += file.Download->Result.size();
        if (_receivedBytes > _order.Limits.EntryBytes) throw FailedOperationException("The entry is too large.");
        _finished.push_back(file);
        if (_order.Caching) return true;

        const std::string text =
            fmt::format("{0}\n{1}/{2} ({3}/{4})", _order.Message, _finished.size(), _names.size(),
                        sizeText(std::min(int64_t(_receivedBytes), _order.Size)), sizeText(_order.Size));
        WithLoadingScreen([&](LoadingScreenPanel& screen) { screen.Advance(LoadingScreenType::DownloadFile, text); });
        return true;
    });
}

Engine::Routine ContentTransfer::WriteFiles() {
    const int count = int(_finished.size());
    const LoadingScreenPanelOptions work{.ScreenState = LoadingScreenState::Show,
                                         .ScreenType = LoadingScreenType::CopyFile,
                                         .Count = count,
                                         .Text = Localized(UIElement::CopyingWithProgress, 0, count),
                                         .ShowHint = HintType::Any,
                                         .CancelStrategy = _order.StopStrategy};
    if (!_order.Caching) WithLoadingScreen([&](LoadingScreenPanel& screen) { screen.Open(work); });

    auto write = [self = shared_from_this(), count] {
        const fs::path pakFolder = self->EntryFolder() / PathHelper::PackDirectoryPath;
        fs::create_directories(pakFolder);
        int written = 0;
        for (const File& file : std::exchange(self->_finished, {})) {
            PackVolumes::WriteFile(pakFolder / file.Name, file.Download->Result);
            if (self->_order.Caching) continue;
            WithLoadingScreen([text = Localized(UIElement::CopyingWithProgress, ++written, count)](auto& screen) {
                screen.Advance(LoadingScreenType::CopyFile, text);
            });
        }
    };
    const Engine::Routine writing = ContentHelper::OnWorker(write, Priority::Caching);
    try {
        while (writing.Step()) co_yield Engine::NextFrame;
    } catch (const std::exception& error) {
        throw FailedOperationException(fmt::format("Caught exception:\n{0}", error.what()));
    }
    _canForceStop = false;
    if (!_order.Caching) WithLoadingScreen([](LoadingScreenPanel& screen) { screen.HideCancelButton(); });
    ThrowIfStopped();
}

Engine::Routine ContentTransfer::Unpack() {
    auto unpack = [self = shared_from_this()] {
        const Order& order = self->_order;
        const fs::path entry = self->EntryFolder();
        order.Packs->Unpack(entry / PathHelper::PackDirectoryPath, order.Caching,
                            [&](const std::string& pakFileName, const std::string& fileName) {
                                return entry / order.FolderOfVolume(pakFileName) / fileName;
                            });
    };
    return ContentHelper::OnWorker(unpack, Priority::Caching);
}

// --- Into its place

static fs::path NumberedBeside(const fs::path& folder) {
    for (int number = 2;; number++)
        if (fs::path free = fmt::format("{0} ({1})", folder.string(), number); !fs::exists(free)) return free;
}

void ContentTransfer::Install(const fs::path& dataPath, const std::function<void()>& accept) {
    const bool replaces = fs::exists(dataPath);
    const fs::path earlier = _order.Caching ? _folder / "earlier" : NumberedBeside(dataPath);
    fs::create_directories(dataPath.parent_path());
    if (replaces) fs::rename(dataPath, earlier);
    try {
        fs::rename(EntryFolder(), dataPath);
        accept();
    } catch (...) {
        fs::remove_all(dataPath);
        if (replaces) fs::rename(earlier, dataPath);
        throw;
    }
}

}  // namespace Vantor::Cubora
