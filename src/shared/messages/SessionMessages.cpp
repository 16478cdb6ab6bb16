/*
 * Gives the wire layout of the messages for connecting, chatting and passing events between
 * players. Serialize hands the message to WriteMessage and Deserialize gets one from ReadMessage,
 * while the Fields overload for the type names the members in wire order for both directions.
 * Branches on Version() keep the version 0 layouts, some with reserved bytes or a text that runs
 * to the end, apart from later ones. A new field therefore needs a version check of its own, and
 * the layout argument of a Serialize must equal that of its Deserialize.
 */
#include "shared/messages/SessionMessages.h"

#include <cstdio>

#include "shared/messages/FieldCoder.h"

namespace Vantor::Orbweave {

template <class Coder>
static void Fields(Coder& code, HelloMessage& m) {
    code(m.Provider, m.CloneId, m.UserId);
    // Version 0 has no language, multiplayer type, room, team, client type or response code.
    if (code.Version() == 0) {
        code(m.WorldId, m.Gender, m.Skin);
        code.Reserved(16);
        // The name has no length in front and takes all that is left, so nothing can be added
        // behind it.
        code.RestOfText(m.NickName);
        return;
    }
    // SystemLanguage stands between UserId and WorldId, so the two layouts part right after the
    // user id.
    code(m.SystemLanguage, m.WorldId, m.Gender, m.Skin, m.NickName, m.MultiplayerType, m.RoomId, m.Team);
    code(m.Peer2PeerClientType, m.ResponseCode);
}

template <class Coder>
static void Fields(Coder& code, RequestHelloMessage& m) {
    code(m.UserId);
    // Without this step a version 0 reader would take the reserved bytes for the RequestId.
    if (code.Version() == 0) code.Reserved(8);
    code(m.RequestId);
}

template <class Coder>
static void Fields(Coder& code, PingMessage& m) {
    code(m.UserId);
}

template <class Coder>
static void Fields(Coder& code, DisconnectMessage& m) {
    code(m.UserId);
    if (code.Version() == 0) code.Padding(24);
}

template <class Coder>
static void Fields(Coder& code, ChatMessage& m) {
    code(m.UserId, m.WorldId, m.ReceiverId, m.IsPrivate);
    // Only in version 0 does the text lack a length of its own, which works because it is the last
    // field.
    if (code.Version() == 0)
        code.RestOfText(m.Message);
    else
        code(m.Message);
}

template <class Coder>
static void Fields(Coder& code, ChatRequestMessage& m) {
    code(m.UserId, m.WorldId);
}

template <class Coder>
static void Fields(Coder& code, ChatResponseMessage& m) {
    // Both sizes travel before both texts. When writing they come from the strings, so the name Al
    // and the message hello give 2 and 5. When reading, the coder overwrites them with the
    // received sizes, which TextOf then needs.
    auto nickNameSize = static_cast<int32_t>(m.NickName.size());
    auto messageSize = static_cast<int32_t>(m.Message.size());
    code(m.UserId, m.WorldId, nickNameSize, messageSize);
    // The name goes first, matching the order of the sizes and not that of the members.
    code.TextOf(nickNameSize, m.NickName);
    code.TextOf(messageSize, m.Message);
}

template <class Coder>
static void Fields(Coder& code, SystemMessage& m) {
    code(m.Message);
}

// Both messages have the same members, so one template serves them. The constraint keeps it from
// accepting any other message type that lacks an overload.
template <class Coder, class M>
requires std::same_as<M, SubscribeMessage> || std::same_as<M, UnsubscribeMessage>
static void Fields(Coder& code, M& m) {
    code(m.UserId);
    if (code.Version() == 0) code.Reserved(8);
    code(m.Filter);
    // Ends the older layout here. Returning the call is allowed because Long yields void.
    if (code.Version() < 2) return code.Long(m.Dimension);
    code(m.Dimension);
    // The dimension byte and 7 of padding add up to 8.
    code.Padding(7);
}

template <class Coder>
static void Fields(Coder& code, UpdateNicknameMessage& m) {
    code(m.UserId, m.Nickname);
}

template <class Coder>
static void Fields(Coder& code, Peer2PeerMessage& m) {
    // RawMessage is passed on as bytes, and nothing here looks into it.
    code(m.UserId, m.Peer2PeerMessageType, m.Targets, m.ReliabilityMode, m.Receiver, m.RawMessage);
}

MessageBytes HelloMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Hello, version, 0, FirstLayout::LowFirst);
}
HelloMessage HelloMessage::Deserialize(MessageSource data) {
    return ReadMessage<HelloMessage>(data, FirstLayout::LowFirst);
}

MessageBytes RequestHelloMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::RequestHello, version, 0, FirstLayout::LowFirst);
}
RequestHelloMessage RequestHelloMessage::Deserialize(MessageSource data) {
    return ReadMessage<RequestHelloMessage>(data, FirstLayout::LowFirst);
}

MessageBytes PingMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Ping, version, 1);
}
PingMessage PingMessage::Deserialize(MessageSource data) {
    return ReadMessage<PingMessage>(data);
}

MessageBytes DisconnectMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Disconnect, version, 0, FirstLayout::LowFirst);
}
DisconnectMessage DisconnectMessage::Deserialize(MessageSource data) {
    return ReadMessage<DisconnectMessage>(data, FirstLayout::LowFirst);
}

MessageBytes ChatMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Chat, version, 0, FirstLayout::LowFirst);
}
ChatMessage ChatMessage::Deserialize(MessageSource data) {
    return ReadMessage<ChatMessage>(data, FirstLayout::LowFirst);
}

MessageBytes ChatRequestMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::ChatRequest, version, 0, FirstLayout::LowFirst);
}

ChatRequestMessage ChatRequestMessage::Deserialize(MessageSource data) {
    return ReadMessage<ChatRequestMessage>(data, FirstLayout::LowFirst);
}

MessageBytes ChatResponseMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::ChatResponse, version, 0, FirstLayout::LowFirst);
}
ChatResponseMessage ChatResponseMessage::Deserialize(MessageSource data) {
    // The catch only reports on the standard output. A throw without operand passes on the same
    // exception with its type kept, so the caller still has to handle the failure.
    try {
        return ReadMessage<ChatResponseMessage>(data, FirstLayout::LowFirst);
    } catch (const std::exception& error) {
        std::puts(error.what());
        throw;
    }
}

// Written with the default layout, and so read with it below.
MessageBytes SystemMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::System, version, 0);
}
SystemMessage SystemMessage::Deserialize(MessageSource data) {
    return ReadMessage<SystemMessage>(data);
}

MessageBytes SubscribeMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Subscribe, version, 0, FirstLayout::LowFirst);
}
SubscribeMessage SubscribeMessage::Deserialize(MessageSource data) {
    return ReadMessage<SubscribeMessage>(data, FirstLayout::LowFirst);
}

// Apart from the message type this equals the subscription, so a receiver can tell the two apart
// only by that type.
MessageBytes UnsubscribeMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Unsubscribe, version, 0, FirstLayout::LowFirst);
}
UnsubscribeMessage UnsubscribeMessage::Deserialize(MessageSource data) {
    return ReadMessage<UnsubscribeMessage>(data, FirstLayout::LowFirst);
}

MessageBytes UpdateNicknameMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::UpdateNickname, version, 1);
}
UpdateNicknameMessage UpdateNicknameMessage::Deserialize(MessageSource data) {
    return ReadMessage<UpdateNicknameMessage>(data);
}

MessageBytes Peer2PeerMessage::Serialize(uint8_t version) const {
    return WriteMessage(*this, MessageType::Peer2Peer, version, 1);
}
Peer2PeerMessage Peer2PeerMessage::Deserialize(MessageSource data) {
    return ReadMessage<Peer2PeerMessage>(data);
}

}  // namespace Vantor::Orbweave
