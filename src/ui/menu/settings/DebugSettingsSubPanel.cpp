/*
 * Lets limits, switches and the game server be changed while the program runs. OnCreate binds the
 * controls once; the number fields also leave a function in _showNumbers, which Open runs so that
 * they show values changed elsewhere in the meantime. The server is handled apart: ShowServer
 * fills its controls from the net root, and ApplyServer hands a changed choice to SetNewHost,
 * after a confirming pop-up if a custom address is not an IP.
 */
#include "ui/menu/settings/DebugSettingsSubPanel.h"

#include <arpa/inet.h>
#include <fmt/format.h>

#include "common/WholeNumber.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Scenes.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/ThreadProcessor.h"
#include "network/p2p/INetworkContainer.h"
#include "network/webapi/EngineHttpClient.h"
#include "network/webapi/INetRoot.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/UserData.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/util/EnumNames.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "world/persistence/SaveManager.h"
#include "world/render/WorldCuller.h"
#include "world/storage/World.h"

namespace Vantor::Cubora {

namespace {

// Counted with UnseenChunks, so the field's highest number is lower by that amount.
constexpr int LargestWorldSize = 41;
constexpr int LowestFrameRate = 5, HighestFrameRate = 120;
constexpr float SlowestRun = 1, FastestRun = 10;

IServiceLocator& Services() {
    return IServiceLocator::Current();
}

INetRoot& NetRootOfGame() {
    return Engine::Need(Services().Network()->NetRoot());
}

// Turns the distance typed in a field into a world size within the two limits. If UnseenChunks
// were 1, with limits 5 and 41, then 50 would give min(max(50, 4), 40) + 1 = 41, and 2 would give
// 5. UnseenChunks is added after the limits are applied, so a huge number can't overflow. Should
// the limits ever cross, the largest wins.
int WorldSizeOf(int distance, int smallest, int largest) {
    return std::min(std::max(distance, smallest - UnseenChunks), largest - UnseenChunks) + UnseenChunks;
}

void SetNewHost(ServerType type, const std::string& customAddress) {
    INetRoot& root = NetRootOfGame();
    // The root prefers what is stored.
    PrefsManager::I().ServerType.Set(int(type));
    root.SetServerType(type);
    // The address is stored only for a custom server, so choosing another type leaves the last
    // custom one in the preferences.
    if (type == ServerType::Custom) {
        PrefsManager::I().CustomServerUrl.Set(customAddress);
        root.SetCustomServerUrl(customAddress);
    }
    Engine::Log::Info("Balancer Web API Uri = " + root.IP());
    const UserData& user = UserData::Instance();
    // The client takes its address from root.IP(), so this must follow the changes to the root
    // above.
    RestApiClient::Instance().Init(std::make_shared<EngineHttpClient>(), root.IP(), Constants::CLONE,
                                   Constants::PROVIDER, Constants::ProtocolVersion, user.PlayerPublicKey(),
                                   user.PlayerPrivateKey());
    // Answers cached so far came from the former server.
    RestApiClient::Instance().InvalidateCache();
}

}  // namespace

REGISTER_COMPONENT(DebugSettingsSubPanel);

void DebugSettingsSubPanel::Fields(Engine::FieldList& fields) {
    SettingsSubPanel::Fields(fields);
    fields("customRenderDistMin", _customRenderDistMin)("customRenderDistMax", _customRenderDistMax);
    fields("enableChunkCuller", _enableChunkCuller)("enablePartiallyGeneratedChunks", _enablePartiallyGeneratedChunks);
    fields("chunkSerialization", _chunkSerialization)("worldSerializationToggle", _worldSerializationToggle);
    fields("customFps", _customFps)("verticalSyncToggle", _verticalSyncToggle);
    fields("playerRunSpeedUp", _playerRunSpeedUp)("mainThreadTimeInput", _mainThreadTimeInput);
    fields("maxBlueprintSizeY", _maxBlueprintSizeY)("maxBlueprintSizeXZ", _maxBlueprintSizeXZ);
    fields("spawnChance", _spawnChance)("spawnChanceNether", _spawnChanceNether);
    fields("serversDropdown", _serversDropdown)("changeServerButton", _changeServerButton)("serverIP", _serverIP);
    fields("alwaysNight", _alwaysNight)("cinematographicCamera", _cinematographicCamera);
    fields("blocksTextureVariantsEnabledToggle", _blocksTextureVariantsEnabledToggle);
}

void DebugSettingsSubPanel::OnCreate() {
    BindSwitches();
    BindNumbers();
    // Kept out of BindNumbers, since the speed may have a fraction and belongs to a player who
    // exists only in a game.
    _playerRunSpeedUp->endEdit.Add(this, &DebugSettingsSubPanel::OnRunSpeedEdited);

    std::vector<std::string> servers;
    // The entry's index is later cast straight to ServerType, which holds only while the values
    // run from 0 without gaps and are listed in that order.
    for (ServerType type : ValuesOf<ServerType>()) servers.push_back(ToString(type));
    _serversDropdown->SetOptions(std::move(servers));
    _serversDropdown->valueChanged.Add(
        this, [this](int type) { _serverIP->SetInteractable(type == int(ServerType::Custom)); });
    _changeServerButton->clicked.Add(this, &DebugSettingsSubPanel::ApplyServer);
}

void DebugSettingsSubPanel::BindSwitches() {
    // The flag is captured by reference and must outlive the panel, as the static members passed
    // below do.
    const auto bindFlag = [this](const Slider& slider, std::atomic<bool>& flag) {
        Bind(
            *slider, Switch, [&flag] { return float(flag); }, [&flag](float on) { flag = on > 0; });
    };
    bindFlag(_enablePartiallyGeneratedChunks, Chunk::ShowPartiallyGeneratedChunks);
    bindFlag(_chunkSerialization, SaveManager::ChunkSerializationEnabled);
    bindFlag(_worldSerializationToggle, World::WorldSerializationEnabled);
    // Without a culler the switch reads as on, and a change is dropped.
    Bind(
        *_enableChunkCuller, Switch,
        [] { return float(!Services().WorldCuller() || Services().WorldCuller()->CullingIsOn()); },
        [](float on) {
            if (const auto culler = Services().WorldCuller()) culler->SetCullingIsOn(on > 0);
        });
    Bind(
        *_verticalSyncToggle, Switch, [] { return float(Engine::Clock::VSyncCount()); },
        [](float count) { Engine::Clock::SetVSyncCount(int(count)); });
    Bind(
        *_alwaysNight, Switch,
        [] {
            // Shows off while a creative or other world in play keeps AlwaysDay, even if the night
            // setting is stored as on. GameInjected is tested first, so GameData is read only in a
            // game.
            return float(Settings().AlwaysNight() &&
                         !(Services().GameInjected() && Services().GameData()->WorldData.AlwaysDay));
        },
        [](float on) { Settings().SetAlwaysNight(on > 0); });
    Bind(*_cinematographicCamera, Switch, &IGameSettings::CinematographicCameraMode,
         &IGameSettings::SetCinematographicCameraMode);
    // BlocksTexturesSelectorPanel listens to this preference, so its canvas appears or goes at
    // once.
    Bind(
        *_blocksTextureVariantsEnabledToggle, Switch,
        [] { return float(PrefsManager::I().BlocksTexturePanelIsActive.Get()); },
        [](float on) { PrefsManager::I().BlocksTexturePanelIsActive.Set(on > 0); });
}

void DebugSettingsSubPanel::BindNumbers() {
    using S = IGameSettings;
    // The minimum is held below the current maximum, and the maximum above the current minimum, so
    // neither field can push one past the other.
    BindNumber(
        _customRenderDistMin, [] { return Settings().MinRenderDistance() - UnseenChunks; },
        [](int n) {
            Settings().SetMinRenderDistance(WorldSizeOf(n, Constants::MinWorldSize, Settings().MaxWorldSize()));
        });
    BindNumber(
        _customRenderDistMax, [] { return Settings().MaxWorldSize() - UnseenChunks; },
        [](int n) { Settings().SetMaxWorldSize(WorldSizeOf(n, Settings().MinRenderDistance(), LargestWorldSize)); });
    // A typed 200 is stored as 120 and a 0 as 5.
    BindNumber(_customFps, Engine::Clock::TargetFrameRate,
               [](int n) { Engine::Clock::SetTargetFrameRate(std::clamp(n, LowestFrameRate, HighestFrameRate)); });
    BindNumber(
        _mainThreadTimeInput, [] { return ThreadProcessor::Instance().MainThreadTasksTimeBudget(); },
        [](int n) { ThreadProcessor::Instance().SetMainThreadTasksTimeBudget(n); });
    BindLimit(_maxBlueprintSizeY, &S::MaxBlueprintSizeY, &S::SetMaxBlueprintSizeY);
    BindLimit(_maxBlueprintSizeXZ, &S::MaxBlueprintSizeXZ, &S::SetMaxBlueprintSizeXZ);
    BindLimit(_spawnChance, &S::SpawnAnimalOnGen, &S::SetSpawnAnimalOnGen);
    BindLimit(_spawnChanceNether, &S::SpawnAnimalOnGenNether, &S::SetSpawnAnimalOnGenNether);
}

// The field is written again after each edit, so text that is no number gives way to the value in
// force, and a limited number shows as it was stored. An unchanged number isn't written, which
// spares the setter when a field is merely left. The lambdas hold copies of the arguments, because
// they outlive this call.
void DebugSettingsSubPanel::BindNumber(const Field& field, std::function<int()> read, std::function<void(int)> write) {
    const auto show = [field, read] { field->SetText(std::to_string(read())); };
    _showNumbers.push_back(show);
    field->endEdit.Add(this, [show, read, write](const std::string& text) {
        if (const auto number = ParseWholeNumber(text); number && *number != read()) write(*number);
        show();
    });
}

// Takes the settings' own getter and setter, and fills the field only at opening. Text that is no
// whole number leaves the setting as it was.
void DebugSettingsSubPanel::BindLimit(const Field& field, int (IGameSettings::*read)() const,
                                      void (IGameSettings::*write)(int)) {
    _showNumbers.push_back([field, read] { field->SetText(std::to_string((Settings().*read)())); });
    // A minus sign turns into a space as it is entered, so these fields take no negative limits.
    field->AddFilter([](const std::string&, int, char32_t added) { return added == U'-' ? U' ' : added; });
    field->endEdit.Add(this, [write](const std::string& text) {
        if (const auto number = ParseWholeNumber(text)) (Settings().*write)(*number);
    });
}

void DebugSettingsSubPanel::OnRunSpeedEdited(const std::string& text) {
    if (!Services().GameInjected()) return;
    PlayerMob& body = Services().LocalPlayer()->PlayerMob();
    float speed = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), speed);
    // The whole text must be a number: "3x" stops at the x and is refused. NaN needs its own test,
    // since from_chars accepts "nan" and clamp would let it through. A typed 25 becomes 10 and is
    // shown as "10.0".
    if (error == std::errc() && end == text.data() + text.size() && !std::isnan(speed))
        body.SetRunSpeedUp(std::clamp(speed, SlowestRun, FastestRun));
    _playerRunSpeedUp->SetText(fmt::format("{:.1f}", body.RunSpeedUp()));
}

void DebugSettingsSubPanel::Open(PanelOptionsPtr options) {
    SettingsSubPanel::Open(std::move(options));
    for (const auto& show : _showNumbers) show();
    ShowServer();
    // Empty text never parses, so this call only shows the current speed, and does nothing outside
    // a game.
    OnRunSpeedEdited("");
    if (Engine::Scenes::ActiveName() == "Main" && !Services().GameInjected())
        DebugVantor::LogError("GAME NOT INJECTED. FIX IT PLEASE");
}

// --- The server

void DebugSettingsSubPanel::ShowServer() {
    const INetRoot& root = NetRootOfGame();
    // Set silently, so the dropdown's listener doesn't run; the address field is therefore
    // switched by hand below.
    _serversDropdown->SetValueSilently(int(root.ServerType()));
    _serverIP->SetInteractable(root.ServerType() == ServerType::Custom);
    _serverIP->SetText(root.CustomServerUrl());
}

bool DebugSettingsSubPanel::CheckIPValid(const std::string& text) {
    // An in6_addr has room for the 16 bytes of IPv6 as well as the 4 of IPv4. The result is
    // dropped, as only the success counts. Host names such as "localhost" and addresses with a
    // port don't pass.
    in6_addr address;
    return inet_pton(AF_INET, text.c_str(), &address) == 1 || inet_pton(AF_INET6, text.c_str(), &address) == 1;
}

void DebugSettingsSubPanel::ApplyServer() {
    const auto type = static_cast<ServerType>(_serversDropdown->Value());
    const std::string address = _serverIP->GetText();
    const bool isCustom = type == ServerType::Custom;
    const INetRoot& root = NetRootOfGame();
    // The address counts only for a custom server; for other types, a different text in the field
    // is no change.
    if (type == root.ServerType() && (!isCustom || address == root.CustomServerUrl())) return;
    if (!isCustom || CheckIPValid(address)) return SetNewHost(type, address);

    auto doubt = std::make_shared<PopUpNotificationPanelOptions>();
    doubt->Text = "IP is NOT valid! Click me to set it anyway!";
    // Type and address are captured by value, because the click comes after this method has
    // returned and the controls may have changed by then.
    doubt->ClickAction = [type, address] { SetNewHost(type, address); };
    UIManager::Instance().Show(PanelType::PopUpNotificationPanel, std::move(doubt));
}

}  // namespace Vantor::Cubora
