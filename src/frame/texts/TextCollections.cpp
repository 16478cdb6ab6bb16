/*
 * Parses the JSON text resources into the collections that the controller looks things up in. The
 * public parsers each hand a filling function to one shared reader, which catches and logs JSON
 * errors. Where a text has editions, this build's is taken, else Stoneholm's, and a text with
 * neither is kept without a value so that lookups can tell it from an unlisted one. Entries with
 * an unknown element, item or language are skipped.
 */
#include "frame/texts/TextCollections.h"

#include <nlohmann/json.hpp>

#include "frame/DebugVantor.h"
#include "frame/records/FixedConstants.h"
#include "frame/texts/Localized.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

using Json = nlohmann::json;
using Orbweave::CloneId;

constexpr const char* GAME_NAME_KEY = "GAME_NAME";

// Enumerations stand as names or as numbers.
template <class E>
std::optional<E> EnumIn(const Json& value) {
    // ParseEnum takes text, so a number is handed over as its digits: 10 becomes "10".
    return Orbweave::ParseEnum<E>(value.is_string() ? value.get<std::string>() : value.dump());
}

const Json& ListIn(const Json& record, const char* member) {
    // Static, so that a reference can be returned. A missing member thus reads as an empty list,
    // where `at` would throw and end the reading.
    static const Json none = Json::array();
    auto found = record.find(member);
    return found == record.end() ? none : *found;
}

// Of an object with a member for each edition: this edition's, else the first edition's.
const Json* OwnEdition(const Json& byEdition) {
    // The editions form the outer loop, so this build's wins wherever it stands in the object. The
    // result points into `byEdition`.
    for (CloneId edition : {Constants::CLONE, CloneId::Stoneholm}) {
        for (const auto& [key, value] : byEdition.items()) {
            if (Orbweave::ParseEnum<CloneId>(key) == edition) return &value;
        }
    }
    return nullptr;
}

Translations ReadTranslations(const Json& list, const char* languageMember, const char* textMember) {
    Translations texts;
    for (const Json& entry : list) {
        if (auto language = EnumIn<SystemLanguage>(entry.at(languageMember))) {
            // The first entry for a language stays if another follows, and a missing text is kept
            // as an empty string.
            texts.try_emplace(*language, entry.value(textMember, ""));
        }
    }
    return texts;
}

std::optional<Translations> ReadQuestText(const Json& editions) {
    // The same choice as in OwnEdition, but here the editions are records in a list. The first
    // match decides even if its list of descriptions is empty, which gives a value without
    // translations.
    for (CloneId edition : {Constants::CLONE, CloneId::Stoneholm}) {
        for (const Json& entry : editions) {
            if (EnumIn<CloneId>(entry.at("CloneId")) != edition) continue;
            return ReadTranslations(ListIn(entry, "Descriptions"), "SystemLanguage", "Description");
        }
    }
    return std::nullopt;
}

// What was filled in before an error is kept: broken JSON gives an empty collection, but a record
// that lacks a required member only ends the reading at that point.
template <class Collection>
Collection ReadCollection(const std::string& json, auto fill) {
    Collection collection;
    try {
        // Empty input stands for a missing resource and is passed over, since parsing it would
        // throw.
        if (!json.empty()) fill(Json::parse(json), collection);
    } catch (const Json::exception&) {
        DebugVantor::LogException();
    }
    return collection;
}

std::vector<Translations> ReadTextList(const std::string& json, const char* list, const char* entries,
                                       const char* text) {
    return ReadCollection<std::vector<Translations>>(json, [&](const Json& root, std::vector<Translations>& all) {
        for (const Json& element : ListIn(root, list)) {
            all.push_back(ReadTranslations(ListIn(element, entries), "Language", text));
        }
    });
}

}  // namespace

UILocalizedCollection UILocalizedCollection::Parse(const std::string& json) {
    return ReadCollection<UILocalizedCollection>(json, [](const Json& root, UILocalizedCollection& texts) {
        for (const Json& element : root.at("Elements")) {
            auto key = EnumIn<UIElement>(element.at("Value"));
            if (!key) continue;
            std::optional<std::string> text;
            if (const Json* own = OwnEdition(element.at("TextsByCloneId"))) {
                // The game's name is put in once, at loading, so lookups get finished texts.
                text = ReplaceAll(own->get<std::string>(), GAME_NAME_KEY, Constants::GAME_NAME);
            }
            texts.Elements.try_emplace(*key, std::move(text));
        }
    });
}

ItemsLocalizedCollection ItemsLocalizedCollection::Parse(const std::string& json) {
    return ReadCollection<ItemsLocalizedCollection>(json, [](const Json& root, ItemsLocalizedCollection& texts) {
        for (const auto& [name, variants] : root.at("Items").items()) {
            auto id = Orbweave::ParseEnum<Orbweave::ItemId>(name);
            if (!id) continue;
            for (const auto& [decor, variant] : variants.items()) {
                // The entry is made before the edition is known, so a decor without a text for it
                // is still listed. Decors are keys and therefore text: "3" becomes 3, and a key
                // that doesn't start with a number becomes 0, the variant that other decors fall
                // back to.
                std::optional<LocalizedItemText>& text = texts.Items[*id][uint8_t(std::atoi(decor.c_str()))];
                const Json* own = OwnEdition(variant.at("LocalizedTexts"));
                if (!own) continue;
                text = {own->value("Description", ""), own->value("ExtendedDescription", "")};
                // A wiki text that is present but empty is replaced by the item's enumeration
                // name; one that is absent stays empty.
                if (own->contains("ExtendedDescription") && text->ExtendedDescription.empty()) {
                    text->ExtendedDescription = Orbweave::ToString(*id);
                }
            }
        }
    });
}

std::vector<Translations> TextCollections::ParseTips(const std::string& json) {
    return ReadTextList(json, "TipsElements", "Descriptions", "Description");
}

std::vector<Translations> TextCollections::ParseWorldNames(const std::string& json) {
    return ReadTextList(json, "WorldNameElement", "Names", "Name");
}

std::vector<Translations> TextCollections::ParseNickNames(const std::string& json) {
    return ReadTextList(json, "NickNameElement", "Names", "Name");
}

std::map<int32_t, QuestTexts> TextCollections::ParseQuests(const std::string& json) {
    using Quests = std::map<int32_t, QuestTexts>;
    return ReadCollection<Quests>(json, [](const Json& root, Quests& quests) {
        for (const Json& quest : ListIn(root, "Quests")) {
            QuestTexts texts{ReadQuestText(ListIn(quest, "Name")), ReadQuestText(ListIn(quest, "Description")), {}};
            for (const Json& condition : ListIn(quest, "Conditions")) {
                // A condition without a text still takes its place, so that the index given to
                // GetQuestConditionDescription keeps matching the resource.
                texts.Conditions.push_back(ReadQuestText(ListIn(condition, "Condition")));
            }
            // If an id comes twice, the first quest stays. A quest without an id throws, and the
            // ones after it are not read.
            quests.try_emplace(quest.at("Id").get<int32_t>(), std::move(texts));
        }
    });
}

}  // namespace Vantor::Cubora
