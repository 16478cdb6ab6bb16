/*
 * Finds the blueprint folders and older blueprint files on disk, loads them by name, and offers
 * small helpers for their fade-in, their server data and their settings lines.
 * GetSavedBlueprintsFromFS filters and orders the entries of the root and passes each to
 * LoadBlueprint, which settles the name, brings in an older file if there is one and reads the
 * folder of that name. Loading can change the disk: it may rename a template's folder, import
 * older files and write the blueprint back. Failures while loading are logged and come back as
 * null.
 */
#include "blueprints/BlueprintHelper.h"

#include <algorithm>
#include <cctype>
#include <filesystem>

#include "blueprints/Blueprint.h"
#include "common/PathHelper.h"
#include "common/WholeNumber.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Material.h"
#include "engine/platform/Folders.h"
#include "frame/DebugVantor.h"
#include "frame/records/ShaderProperties.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

namespace {

namespace fs = std::filesystem;

// At speed 1 the fade takes 4 seconds, at speed 2 it takes 2.
constexpr float FadePerSecond = 0.25f;

std::string InLowerCase(std::string_view text) {
    std::string lower(text);
    // Without the cast to unsigned char, a negative char would be undefined behaviour in tolower.
    for (char& c : lower) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return lower;
}

// In the order of their names.
std::vector<fs::path> EntriesOfRoot(bool cached) {
    const fs::path root = PathHelper::BlueprintsSavePath(cached);
    // Makes sure that there is a folder to list, even before the first blueprint was saved.
    fs::create_directories(root);
    std::vector<fs::path> entries;
    for (const std::string& name : Engine::Folders::List(root)) entries.push_back(root / name);
    return entries;
}

bool IsOlderFileName(const std::string& name) {
    return name.ends_with(PathHelper::LegacyBlueprintExtension);
}

// A template is named like "{12}House"; a group that is no number counts as 0.
std::optional<int32_t> TemplateNumber(const fs::path& entry) {
    const std::string name = entry.filename();
    const size_t end = name.find('}');
    if (!name.starts_with('{') || end == name.npos) return {};
    // In "{12}House" the brace closes at 3, so the 2 characters from 1 on are read, "12".
    return ParseWholeNumber(name.substr(1, end - 1)).value_or(0);
}

// Entries before the first template keep their place; from there on the templates move ahead of
// the rest and are sorted by number. So A, {2}X, B, {1}Y becomes A, {1}Y, {2}X, B, and equal
// numbers keep their order.
void OrderTemplates(std::vector<fs::path>& entries) {
    const auto isTemplate = [](const fs::path& entry) { return TemplateNumber(entry).has_value(); };
    const auto first = std::ranges::find_if(entries, isTemplate);
    std::ranges::stable_sort(first, std::stable_partition(first, entries.end(), isTemplate), {}, TemplateNumber);
}

std::string WithoutGroups(std::string name) {
    for (size_t start = name.find('{'); start != name.npos; start = name.find('{', start)) {
        // A group needs at least one character, so "{}House" stays as it is while "{12}House"
        // becomes "House". After an erase the search goes on from the same place, where the next
        // group may start now.
        const size_t end = name.find('}', start + 2);
        if (end == name.npos) break;
        name.erase(start, end + 1 - start);
    }
    return name;
}

// The folder of a template loses its groups.
std::string SettleName(const fs::path& path) {
    if (!fs::is_directory(path)) return path.stem();
    const std::string name = WithoutGroups(path.filename());
    // After the rename the given path no longer exists, so callers must go on with the returned
    // name. A name made of groups alone is left on disk and comes back empty, which IsReservedName
    // then refuses.
    if (!name.empty() && name != path.filename()) fs::rename(path, path.parent_path() / name);
    return name;
}

bool IsReservedName(const std::string& name) {
    const std::string lower = InLowerCase(name);
    return name.empty() || name.starts_with('_') || lower == "al" || lower == "runlib" || lower == "engine";
}

void ShowFade(const std::vector<Engine::Ref<Engine::Material>>& materials, Vector3i size, float fade) {
    for (const auto& material : materials) {
        if (!material) continue;
        material->SetFloat(Constants::HeightPropId, static_cast<float>(size.y));
        // Whole division before the cast: heights 4 and 5 both give 3.
        material->SetFloat(Constants::OffsetPropId, static_cast<float>(size.y / 2 + 1));
        material->SetFloat(Constants::FadePropId, fade);
    }
}

}  // namespace

std::map<std::string, std::string> BlueprintHelper::GetBlueprintsPathes(bool cached) {
    std::map<std::string, std::string> folders;
    for (const fs::path& entry : EntriesOfRoot(cached))
        if (fs::is_directory(entry)) folders.emplace(PathHelper::GetPureName(entry.filename()), entry);
    std::string listing;
    for (const auto& [name, path] : folders) listing += "'" + name + "' : '" + path + "'\n";
    DebugVantor::Log(listing);
    return folders;
}

// Tries to load each entry and returns the paths of those that failed; the loaded blueprints
// themselves aren't returned.
std::vector<std::string> BlueprintHelper::GetSavedBlueprintsFromFS(bool skipSavingToDisk, bool cached,
                                                                   std::vector<std::string> exceptNames,
                                                                   bool useTemplates) {
    std::vector<fs::path> entries = EntriesOfRoot(cached);
    std::erase_if(entries, [&](const fs::path& entry) {
        // Of the files only older blueprints stay. Without templates, a folder stays only if it
        // has such a file in it.
        if (!fs::is_directory(entry)) return !IsOlderFileName(entry);
        return !useTemplates && std::ranges::none_of(Engine::Folders::List(entry), IsOlderFileName);
    });
    if (useTemplates) OrderTemplates(entries);
    std::vector<std::string> unreadable;
    for (const fs::path& entry : entries) {
        // Compared without regard to case, and before any group is taken off, so a template must
        // be excepted with its number. Each excepted name counts for one entry; a second with the
        // same stem is loaded.
        const auto excepted = std::ranges::find(exceptNames, InLowerCase(entry.stem().string()), InLowerCase);
        if (excepted != exceptNames.end())
            exceptNames.erase(excepted);
        else if (!LoadBlueprint(entry, {skipSavingToDisk, cached}))
            unreadable.push_back(entry);
    }
    return unreadable;
}

std::shared_ptr<Blueprint> BlueprintHelper::LoadBlueprint(const std::string& path, Loading loading) {
    try {
        // Comes first, because the checks and the folder below go by the settled name and no
        // longer by the given path.
        const std::string name = SettleName(path);
        if (IsReservedName(name)) throw BlueprintSerializeException("Invalid blueprint name " + name);
        if (!loading.cached) PathHelper::ImportLegacyBlueprint(name);
        const std::string folder = PathHelper::BlueprintPath(name, loading.cached);
        if (!fs::is_directory(folder)) throw BlueprintSerializeException("Blueprint doesn't exist.");
        auto blueprint = std::make_shared<Blueprint>(
            folder, Blueprint::Reading{.skipSavingToDisk = loading.skipSavingToDisk, .caching = loading.cached});
        // The additional data is emptied in either case, but written back only if there was some
        // and saving is allowed.
        if (!std::exchange(blueprint->AdditionalData, {}).empty() && !loading.skipSavingToDisk)
            blueprint->Serialize(loading.cached);
        return blueprint;
    } catch (const std::exception& error) {
        DebugVantor::LogWarning("The blueprint at " + path + " can't be read: " + error.what());
        return nullptr;
    }
}

Blueprint& BlueprintHelper::ApplyServerChangesFrom(Blueprint& local, const Blueprint& server) {
    local.SetName(server.Name());
    local.IconDigest = server.IconDigest;
    local.CachedBlocksCount = server.CachedBlocksCount;
    local.IsBought = server.IsBought;
    // Copies the whole record, so the two fields below must be reset after it, or the server's
    // values would stay.
    local.SharedInfo = server.SharedInfo;
    local.SharedInfo.IsReviewed = false;
    local.SharedInfo.SharingType = SharedWorldSortType::None;
    return local;
}

std::string BlueprintHelper::TransformToString(BlueprintWindowTab tab) {
    return "1:" + InLowerCase(ToString(tab));
}

// The materials are taken by value, since the routine goes on over many frames after the call. The
// speed must be above zero, or the fade never reaches its end.
Engine::Routine BlueprintHelper::BlueprintAppearAnimCor(std::vector<Engine::Ref<Engine::Material>> materials,
                                                        Vector3i size, float speed) {
    for (float fade = 0; fade < 1; fade += Engine::Clock::Delta() * speed * FadePerSecond) {
        ShowFade(materials, size, fade);
        co_yield Engine::NextFrame;
    }
    // The loop ends without showing the step that passes 1, so the final state is set here
    // exactly.
    ShowFade(materials, size, 1);
}

// Only the key loses its case: " Size " and " Big " give "size=Big".
std::string BlueprintHelper::Settings::Create(const std::string& key, const std::string& value) {
    return InLowerCase(Orbweave::Utils::Trim(key)) + "=" + std::string(Orbweave::Utils::Trim(value));
}

std::optional<std::pair<std::string, std::string>> BlueprintHelper::Settings::Parse(const std::string& line) {
    // Splits at the last sign, so "a=b=c" gives "a=b" and "c". A value that contains the sign
    // therefore doesn't survive Create and Parse. Nothing is trimmed here.
    const size_t sign = line.rfind('=');
    if (sign == line.npos || sign == 0) return {};
    return std::pair{line.substr(0, sign), line.substr(sign + 1)};
}

}  // namespace Vantor::Cubora
