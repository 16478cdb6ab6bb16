#include "network/transport/PlayerInitialSetting.h"

#include "network/transport/ObjectReader.h"
#include "network/transport/ObjectWriter.h"

namespace Vantor::Cubora {

std::vector<uint8_t> PlayerInitialSetting::Serialize() const {
    using Writer = ObjectWriter;
    Writer writer;
    writer.Object(Writer::RootId, "Vantor.Cubora.Network.Multiplayer.Relay.PlayerInitialSetting",
                  {{"PlayerId", Writer::Text},
                   {"PlayerName", Writer::Text},
                   {"Gender", Writer::Int32},
                   {"Skin", Writer::Int32},
                   {"IsWorldOwner", Writer::Boolean}});
    writer.TextValue(PlayerId);
    writer.TextValue(PlayerName);
    writer.Value(Gender);
    writer.Value(Skin);
    writer.Value(IsWorldOwner);
    return writer.Finish();
}

PlayerInitialSetting PlayerInitialSetting::Deserialize(std::span<const uint8_t> bytes) {
    PlayerInitialSetting settings;
    ObjectReader(bytes).Root().Members([&](std::string_view name, const ObjectReader::Value& value) {
        if (value.IsNull()) return;
        if (name == "PlayerId") settings.PlayerId = value.Text();
        if (name == "PlayerName") settings.PlayerName = value.Text();
        if (name == "Gender") settings.Gender = static_cast<int32_t>(value.Number());
        if (name == "Skin") settings.Skin = static_cast<int32_t>(value.Number());
        if (name == "IsWorldOwner") settings.IsWorldOwner = value.Number() != 0;
    });
    return settings;
}

}  // namespace Vantor::Cubora
