/*
 * Keeps one news record and its picture in two files, so that either can be read or replaced
 * without the other. Each operation runs through Attempt, which turns an exception into a log line
 * and a false result.
 */
#include "ui/menu/news/NewsCache.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "frame/DebugVantor.h"
#include "network/webapi/records/RecordJson.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora::NewsCache {

static std::string FilePath() {
    return PathHelper::GetNewsSavePath() + "/news.dat";
}

static std::string ImagePath() {
    return PathHelper::GetNewsSavePath() + "/image.dat";
}

static bool Attempt(const std::string& complaint, const std::function<void()>& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        DebugVantor::LogError(complaint + " Ex=>" + error.what());
        return false;
    }
}

bool SaveFile(const NewsViewModel& news) {
    return Attempt("Failed to save news data.", [&] {
        std::filesystem::create_directories(PathHelper::GetNewsSavePath());
        // The record is written before the old picture is removed: if writing throws, the earlier
        // news keeps its picture.
        RecordJson::Save(FilePath(), news);
        std::filesystem::remove(ImagePath());
    });
}

std::optional<NewsViewModel> LoadFile() {
    std::optional<NewsViewModel> news;
    Attempt("Can not load news data.", [&] {
        if (std::filesystem::exists(FilePath())) news = RecordJson::Load<NewsViewModel>(FilePath());
    });
    // A separate attempt, so an unreadable picture costs only the picture and the text is still
    // returned.
    Attempt("Can not load news image.", [&] {
        if (news && std::filesystem::exists(ImagePath())) news->Image = SafeFile::Read(ImagePath());
    });
    return news;
}

void SaveImage(const std::vector<uint8_t>& file) {
    Attempt("Failed to save news data.", [&] { SafeFile::Write(ImagePath(), file); });
}

}  // namespace Vantor::Cubora::NewsCache
