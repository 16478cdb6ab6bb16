/*
 * Fills one tile of the world list and decides where a click on it leads. Tiles are reused:
 * Dispose hides what may have been shown, then Init shows the facts known about a world, or
 * SetAsCreateNew turns the tile into an invitation. The stored _gameData tells the two apart
 * later, as a null one means that a click creates a world. Otherwise the category picks between
 * the sharing panel and the preview.
 */
#include "ui/menu/worlds/WorldBanner.h"

#include <fmt/format.h>
#include <chrono>

#include "common/PathHelper.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/HumanNumbers.h"
#include "shared/util/Ticks.h"
#include "ui/ColoursDatabase.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "ui/menu/sharing/ShareWorldFromMenuPanel.h"
#include "ui/menu/worlds/WorldPicture.h"
#include "ui/menu/worlds/WorldPreviewPanel.h"
#include "ui/menu/worlds/WorldSettingsPanel.h"
#include "world/persistence/WorldsSizeCalc.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WorldBanner);

// Of a time in units of 100 ns since the year 1.
static std::string DateAndTimeText(int64_t ticks) {
    using namespace std::chrono;
    // Division drops the seconds: 864,000,000,000 ticks are 1440 minutes, which gives day 2 of
    // year 1 at 00:00. Counting in minutes also keeps dates this early in range, where 64-bit
    // nanoseconds since 1970 would overflow. No time zone is applied.
    const auto time = sys_days(year(1) / January / 1) + minutes(ticks / (60 * TicksPerSecond));
    const year_month_day date(floor<days>(time));
    const hh_mm_ss clock(time - floor<days>(time));
    return fmt::format("{}-{:02}-{:02}  {:02}:{:02}", int(date.year()), unsigned(date.month()), unsigned(date.day()),
                       clock.hours().count(), clock.minutes().count());
}

// A saved record doesn't keep the catalogue's figure. 0 while unknown.
static int64_t SizeOfSharedWorld(const WorldData& world) {
    // The catalogue's figure wins when there is one; the size calculator is asked only when it is
    // missing, and may not know it either.
    if (!world.SharedInfo.IsShared()) return 0;
    if (world.SharedInfo.Size > 0) return world.SharedInfo.Size;
    return int64_t(IServiceLocator::Current().WorldsSizeCalc()->TryGetSize(world.WorldName).value_or(0));
}

static Engine::Color BannerColour(ColourType type) {
    return IServiceLocator::Current().ColoursDatabase()->Find(type);
}

void WorldBanner::Fact::Show(const std::string& value) const {
    container->SetActive(true);
    text->SetText(value);
}

void WorldBanner::Fields(Engine::FieldList& fields) {
    fields("frame", _frame)("button", _button)("editButton", _editButton)("picture", _picture);
    fields("name", _name)("size", _size)("downloaded", _downloaded)("likes", _likes)("online", _online);
    fields("lastTimePlayed", _lastTimePlayed)("createNewWorld", _createNewWorld);
}

void WorldBanner::OnCreate() {
    _button->clicked.Add(this, &WorldBanner::OnClicked);
    // Reads _gameData at the time of the click, so a reused tile edits the world it shows now.
    _editButton->clicked.Add(this, [this] { WorldSettingsPanel::ShowToEdit(_gameData); });
}

// Needs a world that isn't null and a tile that was disposed of first, since facts without a value
// are left as they are here, not hidden.
void WorldBanner::Init(std::shared_ptr<GameData> gameData, GameMode gameMode, SharedWorldSortType category) {
    _gameData = std::move(gameData);
    _gameMode = gameMode;
    _category = category;

    const WorldData& world = _gameData->WorldData;
    const ClientSharedWorldInfo& info = world.SharedInfo;
    const bool inDownloads = category == SharedWorldSortType::MyDownloads;
    _name.Show(PathHelper::GetPureName(world.WorldName));
    if (const int64_t size = SizeOfSharedWorld(world); size > 0)
        _size.Show(Helper::ToHumanReadable(size, NumberSettings::SizeInBytes));
    // Downloads and likes belong to the catalogue's view of a world, so the player's own downloads
    // go without them.
    if (info.IsShared() && !inDownloads) {
        _downloaded.Show(Helper::ToHumanReadable(info.Downloads));
        _likes.Show(Helper::ToHumanReadable(info.Likes));
    }
    if (world.LastTimePlayed > 0) _lastTimePlayed.Show(DateAndTimeText(world.LastTimePlayed));
    // Editing is for worlds that aren't shared, and for downloaded ones when seen among the
    // downloads. The same downloaded world under another category has no edit button.
    Menus::SetShown(*_editButton, !info.IsShared() || (inDownloads && info.IsDownloaded));
    _picture->Show(_gameData);
    // Set every time, because Dispose leaves the frame in the draft colour if the tile was an
    // invitation before.
    _frame->SetColor(BannerColour(ColourType::BigBannerFrame));
}

void WorldBanner::SetAsCreateNew(GameType gameType) {
    // Clearing this is what makes OnClicked open the creation settings with _gameType.
    _gameData = nullptr;
    _gameType = gameType;
    _category = SharedWorldSortType::None;
    _picture->SetTint(BannerColour(ColourType::HouseDraft));
    _frame->SetColor(BannerColour(ColourType::HouseDraft));
    _createNewWorld->SetActive(true);
}

void WorldBanner::SetOnline(int online) {
    _online.Show(Helper::ToHumanReadable(online));
}

void WorldBanner::Dispose() {
    _picture->Clear();
    for (const Fact* fact : {&_name, &_size, &_downloaded, &_likes, &_online, &_lastTimePlayed})
        fact->container->SetActive(false);
    Menus::SetShown(*_editButton, false);
    _createNewWorld->SetActive(false);
}

std::string WorldBanner::SharedWorldId() const {
    return _gameData ? _gameData->WorldData.SharedInfo.UniqeId : "";
}

void WorldBanner::OnClicked() {
    if (!_gameData) return WorldSettingsPanel::ShowToCreate(_gameType);
    if (_category == SharedWorldSortType::Upload) {
        auto options = std::make_shared<ShareWorldPanelOptions>();
        options->GameData = _gameData;
        return UIManager::Instance().Show(PanelType::ShareWorldFromMenuPanel, std::move(options));
    }
    auto options = std::make_shared<WorldPreviewPanelOptions>();
    options->GameData = _gameData;
    options->GameMode = _gameMode;
    options->Category = _category;
    options->WorldBanner = this;
    UIManager::Instance().Show(PanelType::WorldPreviewPanel, std::move(options));
}

}  // namespace Vantor::Cubora
