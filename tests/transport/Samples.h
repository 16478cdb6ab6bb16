#pragma once
#include "network/transport/PlayerInitialSetting.h"
#include "network/transport/PlayerState.h"
#include "network/transport/RelayEvents.h"
#include "shared/Hex.h"

// Payloads written by hand, with the events they stand for: every kind, and what is special about some.
struct EventSample {
    std::string Name;
    std::shared_ptr<Vantor::Cubora::RelayMessageEvent> Event;
    Bytes Payload;
};
std::vector<EventSample> EventSamples();

struct SettingsSample {
    Vantor::Cubora::PlayerInitialSetting Settings;
    Bytes Record;
};
SettingsSample PlayerSettingsSample();

void FillPlayerState(Vantor::Cubora::PlayerState& state);
Bytes FilledPlayerStateBytes();
