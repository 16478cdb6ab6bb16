#pragma once
#include <string>
#include <vector>

#include "engine/resources/Assets.h"
#include "frame/records/FixedConstants.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

// What the build knows of itself; the asset "BuildSettings".
class BuildSettings : public Engine::DataAsset {
public:
    // With the defaults when there is no asset.
    static BuildSettings& Instance();

    // One row for each edition that is built from this code.
    struct Edition {
        Orbweave::CloneId CloneId = Orbweave::CloneId::Undefined;
        std::string Text;
        void Fields(Engine::FieldList& fields) { fields("edition", CloneId)("text", Text); }
    };
    struct Server {
        std::string Name;
        std::string Endpoint;  // "host:port"; empty where this build has no such server
        void Fields(Engine::FieldList& fields) { fields("name", Name)("endpoint", Endpoint); }
    };

    std::vector<Orbweave::ItemId> ItemsToShow;
    std::vector<std::string> TextureArray{"Art/Atlases/ItemsAtlas", "Art/Atlases/ItemsAtlas2",
                                          "Art/Atlases/ItemsAtlas3", "Art/Atlases/CloudAtlas"};
    std::vector<Edition> AppleIdList;  // in the store
    std::vector<Edition> CloneMap{
        {Orbweave::CloneId::Stoneholm, "STONEHOLM"}, {Orbweave::CloneId::Brightholm, "BRIGHTHOLM"},
        {Orbweave::CloneId::Emberholm, "EMBERHOLM"}, {Orbweave::CloneId::Fernholm, "FERNHOLM"},
        {Orbweave::CloneId::Ashholm, "ASHHOLM"},     {Orbweave::CloneId::Ironholm, "IRONHOLM"},
        {Orbweave::CloneId::Reedholm, "REEDHOLM"}};
    std::vector<Edition> EntityMap{{Constants::CLONE, "Ironholm"}};  // begins the names of creature templates
    Orbweave::CloneId CloneId = Constants::CLONE;
    std::string BuildVersion;
    std::string BuildNamber;
    std::vector<Server> ServerBrannIpList{
        {"Custom", "custom"}, {"Release", ""}, {"Local", "127.0.0.1:1119"}, {"develop", ""}, {"Brann", ""}};

    void Fields(Engine::FieldList& fields) override;
    // As the settings show it, with the store from which the game came.
    std::string FormattedVersion(Orbweave::Provider store = Constants::PROVIDER) const;
};

}  // namespace Vantor::Cubora
