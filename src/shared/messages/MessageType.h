/*
 * Gives each kind of message its number, which is written as the second byte of the header, right
 * after the version. Renumbering an entry would break exchange with programs that use the old
 * number, and a new one has to fit into 0 to 255.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(MessageType, uint8_t, Hello = 0, PlayerData = 1, System = 2, Chat = 3, RequestHello = 4, Ping = 5,
           Disconnect = 6, ChatRequest = 7, ChatResponse = 8, Subscribe = 9, Unsubscribe = 10, Skin = 11, Shoot = 12,
           Hit = 13, StartGame = 14, EndGame = 15, UpdateHealth = 16, UseItem = 17, UpdateNickname = 18,
           UpdateEquipment = 19, SetBlock = 20, ChunkDiff = 21, DropItem = 22, CollectItem = 23, Peer2Peer = 24,
           UpgradeDistributor = 25, BrokenEgg = 26, ReceiveItem = 27, UpdateInventory = 28, RemoveFromInventory = 29,
           Resurrect = 30, PlayAnimation = 31, InitSnowballFight = 100, InitEggWars = 101, InitSpectator = 102,
           ServerHealthCheck = 250, Default = 255)

}  // namespace Vantor::Orbweave
