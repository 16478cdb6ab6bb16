/*
 * Feeds sample bytes to the decoders of messages, frames, headers and texts, handing one decoder
 * at a time to SurvivesDamage. AllDecoders builds the list. Some messages are filled in here and
 * serialized by Both, which passes the results on to Reader; the rest get their samples as hex
 * text through FromHex. What a decoder returns is dropped, so the way it ends is what counts,
 * except that the text decoder also checks its own result.
 */
#include <gtest/gtest.h>

#include "shared/SurvivesDamage.h"
#include "shared/coding/ByteReader.h"
#include "shared/messages/ItemMessages.h"
#include "shared/messages/MinigameMessages.h"
#include "shared/messages/PlayerMessages.h"
#include "shared/messages/SessionMessages.h"
#include "shared/net/MultiplayerSocketStream.h"
#include "shared/net/TcpHeader.h"
#include "shared/util/Utils.h"

using namespace Vantor::Orbweave;

namespace {

template <class M>
Decoder Reader(const char* name, std::vector<Bytes> samples) {
    return {name, [](const Bytes& bytes) { M::Deserialize(bytes); }, std::move(samples)};
}

// Takes one sample from each version between 0 and 4 that knows the message. Serialize answers
// with no bytes for a version without it, so Ping gives four samples and InitSpectator just one.
template <class M>
Decoder Both(const char* name, const M& message) {
    std::vector<Bytes> samples;
    for (uint8_t version = 0; version < 5; ++version)
        if (Bytes sample = message.Serialize(version); !sample.empty()) samples.push_back(sample);
    return Reader<M>(name, samples);
}

// Lists and optional parts are filled on purpose: an empty list would leave the code that reads
// its elements without a sample.
std::vector<Decoder> AllDecoders() {
    // Both texts begin and end with a space. Without it a repeat count before them, as in 00x12,
    // would swallow their first digits.
    const char* item = " 01 14 00 00 00 00 00 01 00 00 00 01 00 00 00 01 0C 05 ";
    // Two parts, each after its length: 8 bytes of block data, then 7 bytes of tile entity, which
    // hold a length of their own for the text.
    const char* block = " 00 00 00 08 3F 01 02 03 04 05 06 07 00 00 00 07 3F 00 00 00 02 'Hi' ";
    auto message = [](std::string text) { return FromHex(text); };
    MinigameItem sword;
    sword.Enchants = {{EnchantmentType::Sharpness, 5}, {EnchantmentType::Mending, 1}};

    HelloMessage hello;
    hello.NickName = "Nick";
    ChatMessage chat;
    chat.Message = "Hello there";
    UpdateNicknameMessage nickname;
    nickname.Nickname = "Nick";
    Peer2PeerMessage event;
    event.RawMessage = Bytes(40, 3);
    UpdateEquipmentMessage equipment;
    equipment.Item = sword;
    SetBlockMessage setBlock;
    setBlock.CurrentBlock.TileEntityData.emplace(FromHex("3F 00 00 00 02 'Hi'"));
    // Versions 3 and 4 write this optional block behind a flag, so their samples hold two blocks.
    setBlock.ReferenceBlock = setBlock.CurrentBlock;
    DropItemMessage drop;
    drop.Item = sword;
    ReceiveItemMessage receive;
    receive.Item = sword;
    ShootMessage shoot;
    shoot.Item = sword;
    InitSnowballFightMessage snowball;
    snowball.DropPoints.resize(3);
    snowball.TeamSpawnPoints = {{Team::Team_1, {}}, {Team::Team_2, {}}};
    InitEggWarsMessage eggWars;
    eggWars.Distributors.resize(2);
    eggWars.Goods.resize(2);
    eggWars.Eggs = eggWars.TeamSpawnPoints = snowball.TeamSpawnPoints;

    // One block and one item. The block's position, 12 bytes, comes before it; the item has its 16
    // byte Guid before it and its position after it.
    std::string chunkDiff = "00 00 00 01 00x12" + std::string(block) + "00 00 00 01 00x16" + item + "00x12";
    return {
        Both("Hello", hello),
        Both("RequestHello", RequestHelloMessage()),
        Both("Ping", PingMessage()),
        Both("Disconnect", DisconnectMessage()),
        Both("Chat", chat),
        Reader<ChatResponseMessage>("ChatResponse", {message("04 08 00x24 00 00 00 01 00 00 00 02 'A' 'Hi'"),
                                                     message("00 08 00x24 01 00 00 00 02 00 00 00 'A' 'Hi'")}),
        Reader<SystemMessage>("System", {message("04 02 00x8 00 00 00 02 'Hi'")}),
        Both("UpdateNickname", nickname),
        Both("Peer2Peer", event),
        Both("PlayerData", PlayerDataMessage()),
        Both("PlayAnimation", PlayAnimationMessage()),
        Both("UpdateEquipment", equipment),
        Reader<UpdateInventoryMessage>("UpdateInventory", {message("04 1C 00x16" + std::string(item) + item + item +
                                                                   item + "00 00 00 02" + item + item)}),
        Both("SetBlock", setBlock),
        Reader<ChunkDiffMessage>("ChunkDiff",
                                 {message("02 15 00x9 " + chunkDiff), message("04 15 00x17 " + chunkDiff)}),
        Both("DropItem", drop),
        Both("CollectItem", CollectItemMessage()),
        Both("ReceiveItem", receive),
        Both("Shoot", shoot),
        Both("Hit", HitMessage()),
        Both("UpdateHealth", UpdateHealthMessage()),
        Both("InitSnowballFight", snowball),
        Both("InitEggWars", eggWars),
        Both("InitSpectator", InitSpectatorMessage()),
        Both("UpgradeDistributor", UpgradeDistributorMessage()),
        Reader<BrokenEggMessage>("BrokenEgg", {message("04 1A 00x8 01 02")}),
        Reader<EndGameMessage>("EndGame", {message("04 0F 00x8 00 00 00 02 00x17 00 00 00 02 'AB' 00x18")}),
        {"Tile entity text",
         [](const Bytes& bytes) { MinigameTileEntityData(bytes).Deserialize(); },
         {message("3F 00 00 00 02 'Hi'")}},
        {"Guid text",
         [](const Bytes& bytes) { Guid(std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size())); },
         {message("'00112233-4455-6677-8899-aabbccddeeff'"),
          message("'{0x1,0x2,0x3,{0x4,0x5,0x6,0x7,0x8,0x9,0xa,0xb}}'")}},
        {"Text",
         [](const Bytes& bytes) {
             // The sample has characters of one, two, three and four bytes, so a cut or a changed
             // byte can split any of these lengths.
             std::string text = ByteReader(bytes).TextBytes(static_cast<int32_t>(bytes.size()));
             // Whatever bytes come in, the text that comes out has to be valid UTF-8.
             if (!Utils::IsUTF8(text)) std::abort();
         },
         {message("'abc' C3 A9 E2 82 AC F0 9F 98 80 'z'")},
         true},
        {"Frames",
         [](const Bytes& bytes) {
             MultiplayerSocketStream stream(false);
             Bytes received;
             size_t offset = 0;
             // The offset moves past each frame taken. The sample holds three: two bytes, none,
             // and three bytes.
             while (stream.TryReceive(bytes, offset, received)) {
             }
         },
         {message("00 02 00 00 00 01 02 00 00 00 00 00 00 03 00 00 00 01 02 03")}},
        {"Balancer header", [](const Bytes& bytes) { TcpHeader header(bytes); }, {message("01 03 00 00 00")}},
    };
}

}  // namespace

// A new message is covered here once it has an entry in AllDecoders.
TEST(Decoders, SurviveMutatedAndCutOffBytes) {
    for (const Decoder& decoder : AllDecoders()) SurvivesDamage(decoder);
}
