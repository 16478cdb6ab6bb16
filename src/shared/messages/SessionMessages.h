/*
 * Declares the messages of a session as plain structs on top of Message. A sender fills the fields
 * and calls Serialize with a protocol version, and Deserialize returns a new struct. The order of
 * the members is not the order on the wire, which the Fields functions of the source file fix, so
 * moving a member here leaves the format as it is. What a version does not carry is lost to the
 * receiver.
 */
#pragma once

#include "shared/messages/Message.h"
#include "shared/types/Guid.h"
#include "shared/types/MultiplayerType.h"
#include "shared/types/Team.h"

// Opening, keeping and ending a connection, chat, and the envelope of events between players.
namespace Vantor::Orbweave {

struct HelloMessage : Message {
    uint8_t Provider = 0;
    uint32_t CloneId = 0;
    int64_t UserId = 0;
    int64_t WorldId = 0;
    // Travels from version 1 on, like the multiplayer type, team, language, client type and
    // response code.
    Guid RoomId;
    uint8_t Gender = 0;
    uint8_t Skin = 0;
    std::string NickName;
    Orbweave::MultiplayerType MultiplayerType = Orbweave::MultiplayerType::None;
    Orbweave::Team Team = Orbweave::Team::None;
    uint8_t SystemLanguage = 0;
    uint8_t Peer2PeerClientType = 0;
    uint8_t ResponseCode = 0;  // set by the side that answers

    MessageBytes Serialize(uint8_t version) const;
    static HelloMessage Deserialize(MessageSource data);
};

struct RequestHelloMessage : Message {
    int64_t UserId = 0;
    int64_t RequestId = 0;  // the player whose hello is asked for

    MessageBytes Serialize(uint8_t version) const;
    static RequestHelloMessage Deserialize(MessageSource data);
};

// The user id is its only field, so there is no number or time to match an answer with.
struct PingMessage : Message {
    int64_t UserId = 0;

    MessageBytes Serialize(uint8_t version) const;
    static PingMessage Deserialize(MessageSource data);
};

struct DisconnectMessage : Message {
    int64_t UserId = 0;

    MessageBytes Serialize(uint8_t version) const;
    static DisconnectMessage Deserialize(MessageSource data);
};

struct ChatMessage : Message {
    int64_t UserId = 0;
    int64_t WorldId = 0;
    int64_t ReceiverId = 0;  // of a private line
    bool IsPrivate = false;
    // Inside the struct this name hides the base type Message.
    std::string Message;

    MessageBytes Serialize(uint8_t version) const;
    static ChatMessage Deserialize(MessageSource data);
};

struct ChatRequestMessage : Message {
    int64_t UserId = 0;
    int64_t WorldId = 0;

    MessageBytes Serialize(uint8_t version) const;
    static ChatRequestMessage Deserialize(MessageSource data);
};

// Both texts travel with their sizes in bytes, not in characters, as 32-bit numbers.
struct ChatResponseMessage : Message {
    int64_t UserId = 0;
    int64_t WorldId = 0;
    std::string Message;
    std::string NickName;

    MessageBytes Serialize(uint8_t version) const;
    static ChatResponseMessage Deserialize(MessageSource data);
};

// The only message here without a user id.
struct SystemMessage : Message {
    std::string Message;

    MessageBytes Serialize(uint8_t version) const;
    static SystemMessage Deserialize(MessageSource data);
};

// A chunk column whose events the player wants, or wants no longer.
struct SubscribeMessage : Message {
    int64_t UserId = 0;
    int64_t Filter = 0;  // see ComplexFilter
    // A long on the wire below version 2, a byte from then on.
    uint8_t Dimension = 0;

    MessageBytes Serialize(uint8_t version) const;
    static SubscribeMessage Deserialize(MessageSource data);
};

// Must keep the same member names as SubscribeMessage, since one Fields template lays out both.
struct UnsubscribeMessage : Message {
    int64_t UserId = 0;
    int64_t Filter = 0;
    uint8_t Dimension = 0;

    MessageBytes Serialize(uint8_t version) const;
    static UnsubscribeMessage Deserialize(MessageSource data);
};

struct UpdateNicknameMessage : Message {
    int64_t UserId = 0;
    std::string Nickname;

    MessageBytes Serialize(uint8_t version) const;
    static UpdateNicknameMessage Deserialize(MessageSource data);
};

struct Peer2PeerMessage : Message {
    int64_t UserId = 0;  // the sender
    uint8_t Peer2PeerMessageType = 0;
    uint8_t Targets = 0;
    uint8_t ReliabilityMode = 0;
    // Sent whatever the targets are, so it takes its place on the wire even when it is 0.
    int64_t Receiver = 0;  // when the targets name one player
    std::vector<uint8_t> RawMessage;

    MessageBytes Serialize(uint8_t version) const;
    static Peer2PeerMessage Deserialize(MessageSource data);
};

}  // namespace Vantor::Orbweave
