/*
 * Runs one session of a hosted world, for the host as for a guest. Begin enters the stage Joining,
 * sets up the callbacks and connects; from then on Watch calls Step once a frame, which checks the
 * limits, retries and sends records, while events of the connection move the stage. A host plays
 * once his own entity is made, a guest once the host's entity is attached and the world's data is
 * here. A broken line leads from Playing to Reconnecting and back, and Stop ends it all. The
 * players are kept in _players, one proxy for each id.
 */
#include "network/p2p/Peer2PeerManager.h"

#include <thread>

#include "blueprints/BlueprintManager.h"
#include "engine/core/Engine.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/panels/PanelType.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "furniture/FurnitureManager.h"
#include "network/PlayerCodes.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/OpenWorlds.h"
#include "network/p2p/Peer2PeerHelper.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/p2p/controllers/HandshakeEventController.h"
#include "network/p2p/controllers/TileEventController.h"
#include "network/transport/RelayNetwork.h"
#include "network/webapi/INetRoot.h"
#include "network/webapi/UserData.h"
#include "player/IClientPlayerController.h"
#include "player/building/BuildManager.h"
#include "services/AdvertisingController.h"
#include "services/GameAnalyticsController.h"
#include "shared/types/PlayerData.h"
#include "ui/DialogPanelOptions.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using Engine::Clock::Stopwatch;

// Seconds.
constexpr double JoiningLimit = 30, ReconnectingLimit = 120, ReconnectPause = 1, InactivityLimit = 120, RecordPause = 1,
                 LongestGoodbye = 1, ReturningTime = 15, Never = 1e18;

static void ShowMessage(UIElement message) {
    Menus::ShowNotice(message, Localized(UIElement::Close));
}

// Over the menu's first panel.
static Engine::Routine TellReason(UIElement reason) {
    // Looks at the loading screen only after a frame has passed, then waits for as long as it is
    // open.
    do co_yield Engine::NextFrame;
    while (UIManager::Instance().LoadingScreenPanel().IsOpen());
    ShowMessage(reason);
}

Peer2PeerManager::Peer2PeerManager(IServiceLocator* container)
    : _container(container),
      _helper(std::make_unique<Peer2PeerHelper>(container)),
      _changes(std::make_unique<ChangeOutbox>(container)),
      _records(std::make_unique<GuestRecords>()) {
    // The callbacks outlive a change of scene, because a guest's session begins in the menu and
    // goes on in the game. Watch and TellReason run on this object too.
    const Engine::Ref<Engine::SceneObject> object = Engine::SceneObject::Create("Peer2PeerCallbacks");
    object->KeepAcrossScenes();
    _serverRpc = object->AddComponent<ServerCallbacks>();
    _clientRpc = object->AddComponent<ClientCallbacks>();
    _tileEntityRpc = object->AddComponent<TileEntityCallbacks>();
    _entityRpc = object->AddComponent<EntityCallbacks>();
    container->EjectedGame().Subscribe(this, [this] {
        Stop();
        _isDummyInitializationEnabled = false;
    });
    container->InjectedGame().Subscribe(this, [this] {
        // A guest joins from the menu, so his changes can't be sent before the game is there; a
        // host opens them in StartServer.
        if (IsRunning()) _changes->Open();
    });
    container->ApplicationClosed().Subscribe(this, &Peer2PeerManager::Stop);
    container->InjectedMenu().Subscribe(this, [this] {
        Stop();
        if (_reason) _serverRpc->StartRoutine(TellReason(*std::exchange(_reason, std::nullopt)));
    });
}

Peer2PeerManager::~Peer2PeerManager() = default;

Peer2PeerManager& Peer2PeerManager::Current() {
    return Engine::Need(IServiceLocator::Current().Network()->Peer2PeerManager());
}

// --- Beginning and end

// What a record says where a session ended before it had an id names no room.
static Guid RoomOf(const std::string& text) {
    try {
        return Guid(text);
    } catch (const std::exception&) {
        // A default Guid, at which StartServer gives the world a new room.
        return {};
    }
}

bool Peer2PeerManager::StartServer(bool isRemote) {
    // The local server is started for a world on the local network alone; if that fails, nothing
    // has been changed yet.
    if (IsRunning() || (!isRemote && !RelayNetwork::RestartLocalServer())) return false;
    GameData& game = *_container->GameData();
    // A valid id is kept from one session to the next, so an earlier invitation still leads here.
    if (RoomOf(game.Peer2PeerId) == Guid()) game.Peer2PeerId = Guid::NewGuid().ToString();
    game.IsPeer2PeerServer = game.IsPeer2PeerEnabled = true;
    _roomId = game.Peer2PeerId;
    if (game.WorldData.GameType == GameType::Creative) SettleFurniture();
    Begin(true, isRemote);
    // TryCreateOwnEntity looks for this proxy once the connection stands; without it the host
    // would get no entity.
    CreateServerPlayer();
    _changes->Open();
    _container->SpawnManager()->Peer2PeerDispose();
    _container->LocalPlayer()->PrepareForPeer2Peer();
    Peer2PeerStarted.Raise();
    return true;
}

// While friends play along, nobody gives a piece a number: each device would give it another one.
void Peer2PeerManager::SettleFurniture() {
    for (const FurnitureManager* store : {_container->EditorsFurnitureManager(), _container->SharedFurnitureManager()})
        LogErrorsOf([&] { _container->FurnitureManager()->CopyMissingFrom(*store); });
}

void Peer2PeerManager::StartClient(const std::string& roomId, bool isRemote, const std::string& otherHost) {
    if (IsRunning()) return;
    _roomId = roomId;
    _otherHost = otherHost;
    UserData::Instance().BeginVisit(RoomOf(roomId).ToString());
    Begin(false, isRemote);
    Peer2PeerStarted.Raise();
}

void Peer2PeerManager::Begin(bool isServer, bool isRemote) {
    _isServer = isServer;
    _isRemote = isRemote;
    _isWorldHere = false;
    // Undoes the Never that SayGoodbye may have left, which would keep WriteOwnRecord silent.
    _nextRecord = 0;
    // Set ahead of Connect, as OnConnectFailed does nothing in another stage than Joining.
    SetStage(Stage::Joining, JoiningLimit);
    RecreateCallbacks();
    Connect();
    _watch = _serverRpc->StartRoutine(Watch(this));
    AdvertisingController::Instance().SetPeer2PeerGame(true);
}

void Peer2PeerManager::Connect() {
    const std::string user = _container->Network()->UserId();
    if (_isServer)
        RelayNetwork::StartServer(user, RoomOf(_roomId), _isRemote);
    else
        RelayNetwork::StartClient(user, RoomOf(_roomId), _isRemote);
}

// Runs before each retry as well, and when a returning guest gets the world's data. The device
// listens either as host or as guest; changes marked as sent and the kept guest records belong to
// the former connection and are dropped.
void Peer2PeerManager::RecreateCallbacks() {
    if (_isServer)
        _serverRpc->Listen();
    else
        _clientRpc->Listen();
    _tileEntityRpc->Listen();
    _entityRpc->Listen();
    _changes->ForgetSent();
    _records->Clear();
}

void Peer2PeerManager::Stop() {
    // Cleared even when nothing runs: a visit may still be waiting behind an advertisement in
    // OpenWorlds.
    _isPeer2PeerGameEnabled = false;
    if (!IsRunning()) return;
    // First of all, so that what the steps below set off finds no stage to pause or fail in.
    _stage = Stage::Idle;
    _guestsReturnUntil = 0;
    _serverRpc->StopRoutine(_watch);
    _waitingAvatars.clear();
    _changes->Close();
    // Goes out before Shutdown, while there is a connection to carry it.
    if (_isServer) RelayNetwork::CloseWorld();
    RelayNetwork::Shutdown();
    if (_isServer && !_isRemote) RelayNetwork::StopLocalServer();
    // Needs the list: it destroys the avatars and drops the records of those who never played,
    // which clearing the list alone wouldn't do.
    DismissAll();
    _players.clear();
    UserData::Instance().EndVisit();
    if (auto game = _container->GameData()) game->IsPeer2PeerServer = game->IsPeer2PeerEnabled = false;
    AdvertisingController::Instance().SetPeer2PeerGame(false);
    if (IWorld* world = _isServer ? _container->World() : nullptr) world->AwakenAll();
    Peer2PeerStoped.Raise();
}

void Peer2PeerManager::ForceDisconnect() {
    Leave(UIElement::None);
}

// In the menu the session ends at once. In a game it only enters Leaving; Step then asks for the
// menu, whose signals call Stop and tell the reason kept here.
void Peer2PeerManager::Leave(UIElement reason) {
    if (reason != UIElement::None) _reason = reason;
    if (_container->MenuInjected()) {
        Stop();
        UIManager::Instance().LoadingScreenPanel().Close(false);
        if (_reason) ShowMessage(*std::exchange(_reason, std::nullopt));
        return;
    }
    UIManager::Instance().LoadingScreenPanel().OpenBlocker(Localized(UIElement::Disconnect), CancelStrategy::None);
    SetStage(Stage::Leaving, Never);
}

// --- The stages

void Peer2PeerManager::SetStage(Stage stage, double limit) {
    // All times count from now. Joining entered at 100 s ends at 130 and makes its next try after
    // 101; Never as limit leaves the stage without an end.
    _stage = stage;
    _lastCompany = Stopwatch();
    _stageEnd = _lastCompany + limit;
    _nextTry = _lastCompany + ReconnectPause;
}

Engine::Routine Peer2PeerManager::Watch(Peer2PeerManager* self) {
    for (;;) {
        co_yield Engine::NextFrame;
        self->Step();
    }
}

// The bar fills up with the tries.
static void ShowReconnecting(double longest) {
    // One step for each try and one to spare: with 120 s left the bar has 121.
    UIManager::Instance().LoadingScreenPanel().Open({.ScreenState = LoadingScreenState::Show,
                                                     .ScreenType = LoadingScreenType::Blocker,
                                                     .Count = int(longest / ReconnectPause) + 1,
                                                     .Text = Localized(UIElement::Reconnecting),
                                                     .ShowHint = HintType::Any,
                                                     .CancelStrategy = CancelStrategy::Peer2PeerReconnect});
}

void Peer2PeerManager::Step() {
    const double now = Stopwatch();
    switch (_stage) {
        case Stage::Idle: return;
        // The way back is closed while the game scene is being loaded.
        case Stage::Leaving: return _container->LoadMenu();
        case Stage::Playing:
            // Restarts the clock while anybody else is listed or the mode isn't Udp. So a host on
            // Udp whose last guest went at 500 s stops the session after 620.
            if (_players.size() > 1 || _container->Network()->NetRoot()->ConnectMode() != Peer2PeerConnectMode::Udp)
                _lastCompany = now;
            if (_isServer && now - _lastCompany > InactivityLimit) return Stop();
            if (now < _nextRecord) return;
            // For a guest this sends his record about once a second; for a host TellOwnRecord
            // returns at once.
            _nextRecord = now + RecordPause;
            return TellOwnRecord();
        case Stage::Joining:
        case Stage::Reconnecting: break;
    }
    if (now > _stageEnd) return End(ReasonOfWaiting());
    // What still loaded as the line broke closes the panel when it is done.
    if (_stage == Stage::Reconnecting && !_isServer && !UIManager::Instance().LoadingScreenPanel().IsOpen())
        ShowReconnecting(_stageEnd - now);
    if (now > _nextTry) TryToReconnect();
    if (!_isServer) FinishJoining();
}

UIElement Peer2PeerManager::ReasonOfWaiting() const {
    if (_stage == Stage::Reconnecting) return UIElement::ConnectionLost;
    if (_isServer) return UIElement::ServerUnavailable;
    const bool isRelayThere = RelayNetwork::IsConnected(), isInRoom = RelayNetwork::ConnectionId() != 0;
    // Connected but without an id means that the relay answered and the room didn't.
    return isRelayThere && !isInRoom ? UIElement::WorldNotThere : UIElement::HostUnreachable;
}

// The host plays on alone.
void Peer2PeerManager::End(UIElement reason) {
    if (!_isServer) return Leave(reason);
    Stop();
    ShowMessage(reason);
}

void Peer2PeerManager::TryToReconnect() {
    // Booked before the checks, so a try that is still under way is looked at again a second
    // later, not every frame.
    _nextTry = Stopwatch() + ReconnectPause;
    if (_stage == Stage::Reconnecting && !_isServer)
        UIManager::Instance().LoadingScreenPanel().Advance(LoadingScreenType::Blocker);
    if (RelayNetwork::IsRunning()) return;
    if (_isServer && !_isRemote) RelayNetwork::RestartLocalServer();
    RecreateCallbacks();
    Connect();
}

// A guest waits for the host.
void Peer2PeerManager::OnConnected() {
    // A guest's own entity is made later, by loading the game or in OnGameData. If the host's
    // can't be made, the stage stays as it is and runs into its limit.
    if (!_isServer || !TryCreateOwnEntity(true)) return;
    // Shortens the wait set in OnConnectionLost: lost at 100 s it would run to 220, but back at
    // 130 it ends at 145.
    if (_stage == Stage::Reconnecting) _guestsReturnUntil = Stopwatch() + ReturningTime;
    SetStage(Stage::Playing, Never);
}

void Peer2PeerManager::OnConnectFailed() {
    if (_stage != Stage::Joining) return;
    if (_otherHost.empty()) return End(_isRemote ? UIElement::ServerUnavailable : UIElement::WorldNotThere);
    // The first failure only switches to the announced address, which the next try uses; it is
    // emptied here, so a second failure ends the visit.
    RelayNetwork::SetLocalHost(std::exchange(_otherHost, ""));
}

void Peer2PeerManager::OnConnectionLost() {
    if (_isServer) {
        _guestsReturnUntil = Stopwatch() + ReconnectingLimit;
        _changes->SettleOwn();
        DismissAll();
    }
    Pause();
}

bool Peer2PeerManager::AreGuestsReturning() const {
    return Stopwatch() < _guestsReturnUntil;
}

// --- The host comes and goes

// What a guest does until the host is back would be known to nobody.
void Peer2PeerManager::Pause() {
    // Done once: a second call finds Reconnecting and doesn't put off its limit.
    if (_stage == Stage::Playing) SetStage(Stage::Reconnecting, ReconnectingLimit);
    if (_stage != Stage::Reconnecting || _isServer) return;
    _isWorldHere = false;
    // The host takes what his guests tell of themselves; but what he knows of this one may be older than that, as his
    // chests are.
    RelayNetwork::RemoveOwnPlayer();
    IWorld* world = _container->World();
    // A second call ends here too, as the world is marked unbuilt below, so nothing is settled
    // twice.
    if (!world || !world->IsWorldBuilded()) return;
    _container->LocalPlayer()->BuildManager()->StopDig();
    world->SettleHook.Raise();  // what falls here would land on the host's, when the land is here anew
    world->SetIsWorldBuilded(false);
    _changes->ForgetSent();  // what isn't told yet would reach the host without what it brought and cost
}

void Peer2PeerManager::OnHostCame() {
    // While playing, this marks the world as old, so that the handshake has to bring it anew;
    // while joining it does nothing.
    Pause();
    _clientRpc->Handshake().Send();
}

void Peer2PeerManager::OnWorldClosed() {
    Leave(UIElement::HostClosedWorld);
}

void Peer2PeerManager::OnWorldUnreadable() {
    Leave(UIElement::WorldOfFriendUnreadable);
}

void Peer2PeerManager::OnPlayerLeft(int64_t connectionId) {
    if (RelayNetwork::IsHost(connectionId)) return Pause();
    // On a guest's device another guest's proxy goes with his entity, in DetachEntity.
    if (!_isServer) return;
    _serverRpc->Chunk().Forget(connectionId);
    if (const auto guest = Find(Helper::DecodePlayerId(connectionId))) Dismiss(*guest);
}

bool Peer2PeerManager::IsHostHere() const {
    // A listed host isn't enough; his entity has to be attached, or a guest would start without
    // him.
    return std::ranges::any_of(_players,
                               [](const auto& player) { return player->IsWorldOwner() && player->IsAttached(); });
}

// Coming back would only throw the other device out.
void Peer2PeerManager::OnPlaceTaken() {
    End(UIElement::PlaceTaken);
}

// Whoever got the folder of a friend's world has the friend's room in its record.
void Peer2PeerManager::OnRoomTaken() {
    _container->GameData()->Peer2PeerId = _roomId = Guid::NewGuid().ToString();
    // The invitation copied when the world was opened names the old room. After Joining the
    // clipboard is left alone.
    if (_isRemote && _stage == Stage::Joining) OpenWorlds::CopyInvitation();
    Connect();
}

void Peer2PeerManager::OnGameData() {
    _isWorldHere = true;
    if (_container->MenuInjected()) {
        CreateClientPlayer(_container->Network()->UserId());
        _container->LoadGame();  // which makes the player's entity
        GameAnalyticsController::Instance().SendWorldLoaded(*_container->GameData());
    } else if (_container->GameInjected()) {
        RecreateCallbacks();  // nothing comes back any more of what was sent before
        _container->SpawnManager()->DismissCopies();
        TileEntityCallbacks::ForgetCook(_container->Network()->UserId());
        if (!TryCreateOwnEntity(false)) return Leave(UIElement::ConnectionLost);
        if (auto* land = dynamic_cast<GeneratorClientRemote*>(_container->Generator().Get())) land->AskForAllAgain();
    }
    FinishJoining();
}

// What he can touch is as the host has it. Who joins waits for his land anyway.
static bool IsLandNew(const IPlayerController& player) {
    const Vector3i corner = player.CurrentPosChunk();
    const auto dimension = int16_t(player.PlayerData()->DimensionType);
    // Checks the player's own chunk and its eight neighbours; one that is still awaited makes the
    // answer false.
    for (int x : {-Chunk::SIZE_X, 0, Chunk::SIZE_X})
        for (int z : {-Chunk::SIZE_Z, 0, Chunk::SIZE_Z})
            if (GeneratorClientRemote::IsAwaited({corner.x + x, corner.z + z, dimension})) return false;
    return true;
}

void Peer2PeerManager::FinishJoining() {
    // The host's entity, the data and the land come in no fixed order, so this is called on
    // several occasions, by Step even each frame, and goes on when the last is there.
    if (!IsHostHere() || !_isWorldHere) return;
    // Read before SetStage, which overwrites it.
    const bool isBack = _stage == Stage::Reconnecting;
    if (isBack && !IsLandNew(*_container->LocalPlayer())) return;
    if (_stage != Stage::Leaving) SetStage(Stage::Playing, Never);
    if (!isBack) return;
    UIManager::Instance().LoadingScreenPanel().Close(false);
    _container->World()->StartWhenEnoughIsRendered();
}

// --- Players

std::shared_ptr<NetworkPlayerProxy> Peer2PeerManager::Find(const std::string& playerId) const {
    const auto found = std::ranges::find(_players, playerId, [](const auto& player) { return player->PlayerId; });
    return found == _players.end() ? nullptr : *found;
}

std::vector<NetworkPlayerProxy*> Peer2PeerManager::GetPlayers() const {
    std::vector<NetworkPlayerProxy*> players;
    for (const auto& player : _players) players.push_back(player.get());
    return players;
}

std::shared_ptr<NetworkPlayerProxy> Peer2PeerManager::CreateServerPlayer() {
    auto player = CreateClientPlayer(_container->Network()->UserId());
    player->SetPlayer(_container->LocalPlayer().Get());
    player->SetInitialSettigns({.IsWorldOwner = true}, true);  // he is no guest while he connects
    return player;
}

std::shared_ptr<NetworkPlayerProxy> Peer2PeerManager::CreateClientPlayer(const std::string& playerId) {
    // A guest who comes again gets a fresh proxy, and the list keeps one for each id.
    if (auto former = Find(playerId)) RemovePlayer(former.get());
    return _players.emplace_back(std::make_shared<NetworkPlayerProxy>(playerId));
}

void Peer2PeerManager::RemovePlayer(NetworkPlayerProxy* player) {
    if (!player) return DebugVantor::LogError("Proxy is null!!!");
    player->DestroyAvatar();
    TileEntityCallbacks::ForgetCook(player->PlayerId);
    _records->Forget(player->PlayerId);
    // Comes after all that uses the proxy, as this may free it.
    std::erase_if(_players, [&](const auto& listed) { return listed.get() == player; });
    // What he had set loose may still hang there.
    if (IWorld* world = _isServer ? _container->World() : nullptr) world->AwakenAll();
}

// Of who came and never played, nothing stays.
void Peer2PeerManager::Dismiss(NetworkPlayerProxy& guest) {
    if (guest.IsNewcomer) _container->GameData()->RemovePlayerData(guest.PlayerId);
    RemovePlayer(&guest);
}

void Peer2PeerManager::DismissAll() {
    // Walks over a copy, as Dismiss erases from _players; the copied pointers also keep each proxy
    // alive meanwhile.
    for (const auto& player : std::vector(_players))
        if (!player->IsOwner()) Dismiss(*player);
}

bool Peer2PeerManager::TryCreateOwnEntity(bool isWorldOwner) {
    // An entity left from before the break would otherwise stand beside the new one.
    RelayNetwork::RemoveOwnPlayer();
    const auto player = Find(_container->Network()->UserId());
    if (!player) {
        DebugVantor::LogError("Proxy is null!");
        return false;
    }
    const auto settings = _container->GameSettings();
    if (!player->TryCreateEntity(UserData::Instance().NickName(), settings->Gender(),
                                 settings->GetSavedSkinIdForCurGender(), isWorldOwner))
        return false;
    player->ParentEntityToPlayer();
    return true;
}

void Peer2PeerManager::InitializeDummyPlayer(const std::shared_ptr<NetworkPlayerProxy>& player,
                                             const PlayerInitialSetting& settings) {
    if (settings.IsWorldOwner) FinishJoining();
    // Holds the proxy weakly: until the templates are loaded the guest may leave, and then no
    // avatar is made.
    auto make = [weak = std::weak_ptr(player), settings] {
        const auto guest = weak.lock();
        if (guest && guest->IsAttached())
            guest->InitializeDummyPlayer(settings.PlayerName, settings.Gender, settings.Skin);
    };
    _waitingAvatars.push_back(make);
    if (_isDummyInitializationEnabled) AwaitBodies();
}

// Their templates are loaded over many frames.
void Peer2PeerManager::AwaitBodies() {
    BufferedSignal& loaded = _container->TemplateManager()->LoadCompleted;
    // Taken off before it is put on, so many waiting players leave a single subscription.
    loaded.Unsubscribe(this, &Peer2PeerManager::MakeAvatars);
    loaded.Subscribe(this, &Peer2PeerManager::MakeAvatars);
}

void Peer2PeerManager::MakeAvatars() {
    // The list is emptied before the loop, so a player added while it runs waits for the next
    // round.
    for (const auto& make : std::exchange(_waitingAvatars, {})) make();
}

void Peer2PeerManager::EnableDummyInitialization() {
    _isDummyInitializationEnabled = true;
    AwaitBodies();
}

void Peer2PeerManager::SayGoodbye() {
    if (_isServer) {
        AwaitRecords();
        return Stop();
    }
    if (!IsRunning()) return;
    if (const auto plans = _container->BlueprintManager()) plans->ErasePlans();
    if (IWorld* world = _container->World()) world->SettleHook.Raise();
    TileEntityCallbacks::ForgetCook(_container->Network()->UserId());  // what he takes off from now on is in no record
    TellOwnRecord();
    _nextRecord = Never;  // the world is taken down, with all that lies in it
}

bool Peer2PeerManager::AreGuestsAwaited() const {
    return _records->AreAwaited() || _changes->Blocks().MayBeSecond() ||
           ServerRpc().TileEventController().AreAnswersAwaited();
}

// They are at most a moment away; but guests may go on and on.
void Peer2PeerManager::AwaitRecords() {
    _changes->SettleOwn();
    const double end = Stopwatch() + LongestGoodbye;
    // Ends when nothing is awaited or after 1 s, whichever comes first.
    while (AreGuestsAwaited() && Stopwatch() < end) {
        // This loop holds up the frame, so messages have to be fetched here or none awaited would
        // arrive.
        RelayNetwork::Peer().Receive();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void Peer2PeerManager::SendWithRecord() {
    if (!_isServer && _stage == Stage::Playing) RelayNetwork::Peer().SendTogether([this] { WriteOwnRecord(); });
}

void Peer2PeerManager::TellOwnRecord() {
    if (_isServer) return;
    RelayNetwork::Peer().SendTogether([] {});
    WriteOwnRecord();
}

void Peer2PeerManager::WriteOwnRecord() {
    if (_nextRecord == Never) return;
    const auto self = Find(_container->Network()->UserId());
    if (!self || !self->IsAttached() || !_container->LocalPlayer()) return;
    // The changes go first, so the host has them before the record that already counts what they
    // brought and cost.
    _changes->SendChanges();
    _container->LocalPlayer()->SavePlayer();
}

DevicePerformance Peer2PeerManager::ClientsPerformance() const {
    // Starts from this device, and the lowest value wins. A guest who hasn't told his yet counts
    // as Low, the field's default; a guest's device knows only its own.
    DevicePerformance weakest = _container->GameSettings()->GetPerformance();
    if (!_isServer) return weakest;
    for (const auto& player : _players)
        if (!player->IsOwner()) weakest = std::min(weakest, player->Performance);
    return weakest;
}

int Peer2PeerManager::MaxEntitiesToSpawn() const {
    constexpr int Caps[]{25, 50, 100, 500};  // from ExtraLow on
    // A performance of -1 gives index 0 and so 25, 0 gives 50, and from 2 on clamp holds it at
    // 500.
    return Caps[std::clamp(static_cast<int>(ClientsPerformance()) + 1, 0, 3)];
}

}  // namespace Vantor::Cubora
