#pragma once
#include <optional>

#include "network/webapi/records/SettingsRecords.h"

// The latest news and its picture on the disk. Failures are logged.
namespace Vantor::Cubora::NewsCache {

// Drops the picture of the one before. False when it wasn't written.
bool SaveFile(const NewsViewModel& news);
// With its picture, where that was saved.
std::optional<NewsViewModel> LoadFile();
void SaveImage(const std::vector<uint8_t>& file);

}  // namespace Vantor::Cubora::NewsCache
