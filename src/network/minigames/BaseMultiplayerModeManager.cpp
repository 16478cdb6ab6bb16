/*
 * Carries a multiplayer session from the search for a host to the goodbye. The host's answer, once
 * the templates are loaded, makes the client open a line, and its ReconnectStarted event greets,
 * clears what the previous line left, and connects. Threads of the network put messages into a
 * locked queue, which the main thread empties and hands on to the spectators, the world mirror,
 * the chat and the drops. Silence, an error or a long pause goes through one gate to the mode,
 * which decides about a new line.
 */
#include "network/minigames/BaseMultiplayerModeManager.h"

#include <charconv>

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/EntityData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "environment/WeatherController.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/sky/FogController.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/FixedConstants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "network/PlayerCodes.h"
#include "network/chat/ChatManager.h"
#include "network/minigames/DataMapper.h"
#include "network/minigames/MultiplayerClient.h"
#include "network/minigames/PlayerReports.h"
#include "network/minigames/Spectator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/webapi/RestApiClient.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "shared/messages/ItemMessages.h"
#include "shared/messages/MinigameMessages.h"
#include "shared/types/CloneId.h"
#include "shared/types/PlayerData.h"
#include "ui/DialogPanelOptions.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using Engine::Clock::Stopwatch;

namespace {

// Requests go out at 0, 5 and 10 seconds; at 15 seconds without a fitting answer the search gives
// up.
constexpr int CheckHostCount = 3;
constexpr float CheckHostDelay = 5;
constexpr float RequestDelay = 1;  // between two questions for players who are still unknown
constexpr float PauseSeconds = 120;
constexpr int TicksBetweenChecks = 20;

bool IsBoy(uint8_t gender) {
    return gender == 1;
}

// 0 for a world that was never shared.
int64_t NumberOf(const std::string& sharedId) {
    int64_t number = 0;
    // Reads leading digits only, so "12ab" gives 12. Without digits, or with a number too big for
    // 64 bits, from_chars leaves the 0 as it is.
    std::from_chars(sharedId.data(), sharedId.data() + sharedId.size(), number);
    return number;
}

}  // namespace

BaseMultiplayerModeManager::BaseMultiplayerModeManager(IServiceLocator* container)
    : Container(container), _client(std::make_unique<MultiplayerClient>()), _mirror(*container, *_client) {
    // Callbacks that finish later hold a weak handle to one of these events, not a pointer to this
    // object.
    _hostAnswered.Add(this, &BaseMultiplayerModeManager::OnHostAnswered);
    _arrived.Add(this, &BaseMultiplayerModeManager::HandleIncoming);
    _failed.Add(this, [this](int line) {
        if (line == _line) OnSpectatorMultiplayerClientErrorOccured();
    });
}

BaseMultiplayerModeManager::~BaseMultiplayerModeManager() {
    // Sends no goodbye and takes nobody out of the world; that is the work of Dispose.
    _client->Stop();
    StopRoutine(_checkHost);
    StopRoutine(_pauseChecker);
}

// --- Life

void BaseMultiplayerModeManager::Init(ClientPlayerController* player) {
    Player = player;
    _isPlaying = true;
    // Needs Player, and must come before the reports and the mirror are set up, because UserId
    // reads the HelloData that is filled here.
    FillMessages();
    _reports = std::make_unique<PlayerReports>(*player, *_client, UserId());
    player->NicknameChanged.Add(this, &BaseMultiplayerModeManager::OnNicknameChanged);
    player->EnvironmentManager()->FogController()->DistanceChanged.Add(
        this, &BaseMultiplayerModeManager::OnFogDistanceChanged);
    Container->InjectedGame().Subscribe(this, &BaseMultiplayerModeManager::PrepareWorld);
    Container->EjectedGame().Subscribe(this, &BaseMultiplayerModeManager::Dispose);
    Container->EngineEvents()->ApplicationQuit().Add(this, &BaseMultiplayerModeManager::OnQuit);
    _mirror.Start(UserId(), HelloData.MultiplayerType != MultiplayerType::Spectator);
    _client->MessageReceived.Add(this, &BaseMultiplayerModeManager::OnMessageReceived);
    _client->ReconnectStarted.Add(this, &BaseMultiplayerModeManager::OnReconnectStarted);
    _client->ErrorOccurred.Add(this, &BaseMultiplayerModeManager::OnErrorOccurred);
    // Comes last, so that the handlers are in place before the search for a host begins.
    _checkHost = Engine::StartDetached(CheckHost());
}

void BaseMultiplayerModeManager::FillMessages() {
    const WorldData& world = Container->GameData()->WorldData;
    const IGameSettings& settings = *Container->GameSettings();
    HelloData.Provider = static_cast<uint8_t>(Constants::PROVIDER);
    HelloData.CloneId = static_cast<uint32_t>(Constants::CLONE);
    // An id that can't be turned into a number is sent as 0, whatever the failed call has left in
    // the field.
    if (!Helper::CodePlayerId(Player->PlayerId(), HelloData.UserId)) HelloData.UserId = 0;
    HelloData.WorldId = WorldId = NumberOf(world.SharedInfo.UniqeId);
    HelloData.Gender = static_cast<uint8_t>(settings.Gender());
    HelloData.Skin = static_cast<uint8_t>(settings.GetSavedSkinIdForCurGender());
    HelloData.NickName = Player->Nickname();
    HelloData.MultiplayerType = world.MultiplayerType;
    HelloData.SystemLanguage = static_cast<uint8_t>(Container->LocalizationController()->SystemLanguage());
}

void BaseMultiplayerModeManager::PrepareWorld() {
    Container->SpawnManager()->DisableSpawn = true;
    Container->World()->TurnOffEvolution();
    Container->WeatherController()->TurnOffWeather();
}

void BaseMultiplayerModeManager::Dispose() {
    // Lets the cleanup run once for each Init; a second call, or one before Init, does nothing.
    if (!std::exchange(_isPlaying, false)) return;
    StopRoutine(_checkHost);
    StopRoutine(_pauseChecker);
    // The order matters. The goodbye needs a client that still runs, and the queue is emptied
    // after the client has stopped. The spectators go while the subscriptions still stand, because
    // their Disposed event is what takes them out of Spectators and raises SpectatorDisconnected.
    SendDisconnectMessage();
    _client->Stop();
    ForgetIncoming();
    RemoveSpectators();
    _reports = nullptr;
    _mirror.Stop();
    DropSubscriptions();
}

void BaseMultiplayerModeManager::OnQuit() {
    // Only the server is told and the line stopped; the world isn't taken apart here.
    SendDisconnectMessage();
    _client->Stop();
}

void BaseMultiplayerModeManager::StopRoutine(Engine::Routine& routine) {
    if (routine) Engine::StopDetached(routine);
    // The empty handle makes a second stop do nothing.
    routine = {};
}

// --- Questions

void BaseMultiplayerModeManager::Ask(std::shared_ptr<OneButtonPanelOptions> question) {
    // Each question has its own flag, shared with its buttons. A late press on an older dialog
    // thus sets the older flag, and the newest question stays open.
    const auto answered = _isAnswered = std::make_shared<bool>(false);
    const auto endWith = [&](std::function<void()>& answer) {
        // Wraps the button's action, so the action must be set before Ask: an empty std::function
        // throws when it is called.
        answer = [answered, act = std::move(answer)] {
            *answered = true;
            // Runs after the flag is set, so the question counts as answered even if the action
            // throws or asks the next one.
            act();
        };
    };
    endWith(question->OkButtonAction);
    if (auto* choice = dynamic_cast<TwoButtonPanelOptions*>(question.get())) endWith(choice->CancelButtonAction);
    _question = std::move(question);

    // The land that the player waits for won't come.
    UIManager::Instance().LoadingScreenPanel().Close(false);
    UIManager::Instance().Show(PanelType::DialogPanel, _question);
    // Removed first, so that a second question doesn't leave the handler subscribed twice.
    Container->EngineEvents()->OnUpdate().Remove(this, &BaseMultiplayerModeManager::KeepAsking);
    Container->EngineEvents()->OnUpdate().Add(this, &BaseMultiplayerModeManager::KeepAsking);
}

void BaseMultiplayerModeManager::KeepAsking() {
    // The handler stays subscribed after the answer; the flag keeps it quiet until the next
    // question.
    if (!*_isAnswered && !UIManager::Instance().IsOpen(PanelType::DialogPanel))
        UIManager::Instance().Show(PanelType::DialogPanel, _question);
}

void BaseMultiplayerModeManager::ShowWayOut(std::string reason) {
    auto notice = std::make_shared<OneButtonPanelOptions>();
    notice->MessageText = std::move(reason);
    notice->OkButtonText = Localized(UIElement::Close);
    // Captures nothing of this object, so the button doesn't depend on how long the manager lives.
    notice->OkButtonAction = [] { IServiceLocator::Current().LeaveWorldRequest(); };
    Ask(std::move(notice));
}

// --- Finding the server

Engine::Routine BaseMultiplayerModeManager::CheckHost() {
    MultiplayerHostEditModel wanted;
    wanted.MultiplayerType = HelloData.MultiplayerType;
    wanted.WorldId = WorldId;
    for (int i = 0; i < CheckHostCount; i++) {
        const auto answered = [heard = _hostAnswered.Weak()](int, const MultiplayerHostViewModel& host) {
            heard(host);
        };
        RestApiClient::Instance().RequestHost(wanted, answered, nullptr);
        co_yield Engine::Seconds{CheckHostDelay};
    }
    // The routine is about to end by itself, so it gives up its handle; a later StopRoutine must
    // not stop it again.
    _checkHost = {};
    ShowWayOut(Localized(UIElement::NoServerMessage));
}

void BaseMultiplayerModeManager::OnHostAnswered(const MultiplayerHostViewModel& host) {
    // Several requests may be under way, so answers can come after Dispose, twice, or for another
    // type of game. The first fitting one is taken.
    if (!_isPlaying || !_host.empty() || host.MultiplayerType != HelloData.MultiplayerType) return;
    StopRoutine(_checkHost);
    _host = host.Host;
    _port = host.Port;
    Container->World()->WorldBuilded.Subscribe(this, [this] {
        // The exchange lets the note appear once, however often the world is built.
        if (std::exchange(_mayTellAboutNickname, false)) Menus::ShowPopUp(NicknameMessage());
    });
    // Like every later line: what was said to nobody is dropped, and the greeting comes first.
    constexpr bool AfterASleep = false;
    Container->TemplateManager()->LoadCompleted.Subscribe(this, [this] { _client->Reconnect(AfterASleep); });
}

// --- The line

void BaseMultiplayerModeManager::Greet() {
    Send(HelloData);
}

void BaseMultiplayerModeManager::Connect() {
    // From here on, errors that were scheduled for the previous line no longer count.
    _line++;
    _isConnecting = true;
    _isClosedByPause = false;
    // Gives the new line its own time to speak up; _lastReceivedMessage still holds the time of
    // the previous line.
    _connectRequest = Stopwatch();
    _client->Init(_host, _port, GetSendInterval(HelloData.MultiplayerType));
    _client->Start();
    // Later lines reuse the subscriptions of the first; otherwise each reconnect would add another
    // call for each frame and tick.
    if (std::exchange(_isFollowing, true)) return;
    Container->EngineEvents()->OnTick().Subscribe(this, &BaseMultiplayerModeManager::OnTick);
    Container->EngineEvents()->OnUpdate().Add(this, &BaseMultiplayerModeManager::OnFrame);
}

bool BaseMultiplayerModeManager::IsConnected() const {
    // The stamp starts at -1e9, so far back that the server counts as silent until its first
    // message.
    return Stopwatch() - _lastReceivedMessage < SilenceTimeout;
}

void BaseMultiplayerModeManager::OnFrame() {
    // Comes before the loop, because a reconnect may empty Spectators, which must not happen while
    // they are walked through.
    CheckSilence();
    for (const auto& [id, spectator] : Spectators) spectator->OnUpdate();
}

// A game that stood still itself, to load or in the background, hasn't waited for the server.
void BaseMultiplayerModeManager::CheckSilence() {
    const double heard = _lastReceivedMessage;
    // Falls to 0 when the stamp has changed since the last frame, and otherwise grows by the
    // frame's time.
    _waited = std::exchange(_heard, heard) == heard ? _waited + Engine::Clock::Delta() : 0;
    const bool isConnecting = Stopwatch() - _connectRequest <= SilenceTimeout;
    // All three must hold. With the timeout at 3, a last message at 10.0 seconds and a connect at
    // 8.0, the line is given up soon after 13.0, provided that the frames themselves have also
    // counted more than 3 seconds of waiting.
    if (!IsConnected() && !isConnecting && _waited > SilenceTimeout) SuggestReconnect(true);
}

void BaseMultiplayerModeManager::SuggestReconnect(bool withPause) {
    // Silence and an error may report the same broken line; the first report clears _isConnecting,
    // and the second ends here.
    if (!_canReconnectToWorld || !_isConnecting || _onPause) return;
    // Cleared before the mode is asked, since the mode may connect at once. Clearing it afterwards
    // would undo what Connect has set.
    _isConnecting = false;
    _client->Close();
    HandleReconnect(withPause);
}

void BaseMultiplayerModeManager::OnReconnect() {
    // A copy taken while the spectators are still there; OnReconnectStarted removes them.
    std::map<int64_t, SpectatorData> others;
    for (const auto& [id, spectator] : Spectators) others.emplace(id, spectator->SpectatorData());
    Reconnect.Raise(others);
}

void BaseMultiplayerModeManager::OnReconnectStarted() {
    Greet();
    // Drops what the old line still had to say. This must precede Connect, or first messages of
    // the new line could be lost as well.
    ForgetIncoming();
    // The others are taken out completely; OnHello puts them in anew and raises SpectatorConnected
    // for each.
    RemoveSpectators();
    // What lies there from the start is the map's.
    if (_isFollowing) Container->DropManager()->RemoveAllItems();
    _mirror.RollBack();
    Connect();
}

void BaseMultiplayerModeManager::OnApplicationPause(bool paused) {
    // A repeated report of the same state changes nothing, so a second pause doesn't start a
    // second timer.
    if (std::exchange(_onPause, paused) == paused) return;
    if (paused) {
        _pauseChecker = Engine::StartDetached(CloseAfterPause());
        return;
    }
    StopRoutine(_pauseChecker);
    // _onPause is false by now, and CloseAfterPause has left _isConnecting set, so the suggestion
    // gets through.
    if (std::exchange(_isClosedByPause, false)) SuggestReconnect(false);
    // Messages that came during the pause are still queued. A task is scheduled only when the
    // queue was empty before, so without this call nothing would start the handling again.
    HandleIncoming();
}

Engine::Routine BaseMultiplayerModeManager::CloseAfterPause() {
    co_yield Engine::Seconds{PauseSeconds};
    // The wait is over, so a return to the game has no timer to stop any more.
    _pauseChecker = {};
    _isClosedByPause = _isConnecting;  // else there is no line yet, or none any more
    if (!_isClosedByPause) co_return;
    ForgetIncoming();
    _client->Close();
}

// On a thread of the network, which answers for the game also while that is busy or paused.
void BaseMultiplayerModeManager::OnMessageReceived(const std::vector<uint8_t>& message) {
    // Any message is a sign of life, even a ping or one too short to be read.
    _lastReceivedMessage = Stopwatch();
    // TypeOf reads the second byte, so anything shorter can't be told apart.
    if (message.size() < 2) return;
    if (TypeOf(message) == MessageType::Ping) {
        PingMessage answer;
        answer.UserId = UserId();
        return Send(answer);
    }
    std::lock_guard lock(_incomingLock);
    _incomingMessages.push_back(message);
    // One task empties the whole queue, so only the message that ends its emptiness schedules one.
    // The messages behind it are taken by the same task.
    if (_incomingMessages.size() == 1) ScheduleToMainThread(_arrived.Weak());
}

void BaseMultiplayerModeManager::OnErrorOccurred() {
    // The number is read now and not when the task runs, as Connect may have raised it by then.
    ScheduleToMainThread([failed = _failed.Weak(), line = _line.load()] { failed(line); });
}

bool BaseMultiplayerModeManager::TakeIncoming(std::vector<uint8_t>& message) {
    // The lock is held for the taking only, so the network can add messages while one is being
    // handled.
    std::lock_guard lock(_incomingLock);
    if (_onPause || _incomingMessages.empty()) return false;
    message = std::move(_incomingMessages.front());
    _incomingMessages.pop_front();
    return true;
}

void BaseMultiplayerModeManager::ForgetIncoming() {
    std::lock_guard lock(_incomingLock);
    _incomingMessages.clear();
}

void BaseMultiplayerModeManager::HandleIncoming() {
    // The queue is asked anew for each message, so a handler that clears it, or a pause, ends the
    // loop.
    for (std::vector<uint8_t> message; TakeIncoming(message);) LogErrorsOf([&] { HandleReceivedMessage(message); });
}

// --- What the server tells

void BaseMultiplayerModeManager::HandleReceivedMessage(MessageSource data) {
    // What concerns a player who isn't in Spectators is dropped; only PlayerData leads to a
    // question about him. Types without a case here are ignored, so a mode can handle its own in
    // an override.
    switch (TypeOf(data)) {
        case MessageType::Hello: return OnHello(HelloMessage::Deserialize(data));
        case MessageType::RequestHello:
            if (RequestHelloMessage::Deserialize(data).UserId == UserId()) Send(HelloData);
            return;
        case MessageType::Disconnect: return OnDisconnect(DisconnectMessage::Deserialize(data).UserId);
        case MessageType::PlayerData: return OnPlayerData(PlayerDataMessage::Deserialize(data));
        case MessageType::UpdateNickname: return OnNicknameUpdated(UpdateNicknameMessage::Deserialize(data));
        case MessageType::UpdateEquipment: {
            const auto message = UpdateEquipmentMessage::Deserialize(data);
            if (Spectator* other = FindSpectator(message.UserId))
                other->UpdateViewData(message.Item, message.ArmorType);
            return;
        }
        case MessageType::PlayAnimation: {
            const auto message = PlayAnimationMessage::Deserialize(data);
            if (Spectator* other = FindSpectator(message.UserId))
                other->PlayAnimation(message.AnimationType, message.Active);
            return;
        }
        case MessageType::Shoot: {
            const auto message = ShootMessage::Deserialize(data);
            if (Spectator* shooter = FindSpectator(message.UserId)) shooter->Shoot(message);
            return;
        }
        case MessageType::Hit: {
            const auto message = HitMessage::Deserialize(data);
            // Looks for the one who is hit, not for the shooter.
            if (Spectator* target = FindSpectator(message.TargetId)) target->Hit(message);
            return;
        }
        case MessageType::DropItem: return OnDropItem(DropItemMessage::Deserialize(data));
        case MessageType::CollectItem: return OnCollectItem(CollectItemMessage::Deserialize(data));
        case MessageType::Chat: return OnChat(ChatMessage::Deserialize(data));
        case MessageType::ChatResponse: return OnChatResponse(ChatResponseMessage::Deserialize(data));
        case MessageType::System:
            return Container->Network()->ChatManager()->HandleMessage(SystemMessage::Deserialize(data).Message);
        case MessageType::SetBlock: return _mirror.Apply(SetBlockMessage::Deserialize(data));
        case MessageType::ChunkDiff: return _mirror.Apply(ChunkDiffMessage::Deserialize(data));
        case MessageType::ReceiveItem: {
            const MinigameItem item = ReceiveItemMessage::Deserialize(data).Item;
            int& count = ItemsReceived[item.ItemId];
            // A sum of unsigned numbers wraps round, while an int that overflows is undefined:
            // 2147483647 and 1 more give -2147483648. An item that is new to the map starts at 0.
            count = int(unsigned(count) + unsigned(item.StackCount));  // the server may say anything
            return;
        }
        case MessageType::StartGame:
            // The first message sets the time; later ones are only counted, for
            // IsLastGameStartMessageInitial.
            if (_startGameMessagesCount++ == 0) _gameStartedTime = Engine::Clock::LocalTicks();
            return;
        case MessageType::EndGame:
            EndGameMessage::Deserialize(data);  // one that can't be read ends nothing
            // From now on SuggestReconnect does nothing, so a line that breaks after the end
            // brings no offer of a new one.
            _canReconnectToWorld = false;
            return;
        default: return;
    }
}

void BaseMultiplayerModeManager::OnHello(const HelloMessage& hello) {
    if (hello.UserId == UserId()) return OnOwnHello(hello);
    // A repeated hello refreshes the looks of a known player and raises no second
    // SpectatorConnected.
    if (Spectator* known = FindSpectator(hello.UserId))
        return known->UpdateViewData(hello.NickName, hello.Team, hello.Skin, hello.Gender);
    AddSpectator(hello);
    // Looked up again, because AddSpectator returns nothing and may have added nobody.
    Spectator* added = FindSpectator(hello.UserId);
    if (!added) return;
    // Comes before the event, so that its listeners get the name and team of this hello.
    added->UpdateViewData(hello.NickName, hello.Team, hello.Skin, hello.Gender);
    SpectatorConnected.Raise(hello.UserId, added->SpectatorData());
}

void BaseMultiplayerModeManager::OnOwnHello(const HelloMessage& hello) {
    // Room and team stay in HelloData, so the next Greet sends them along.
    HelloData.RoomId = hello.RoomId;
    HelloData.Team = Player->Team = hello.Team;
    const auto& starts = Container->GameData()->WorldData.TeamSpawnPoints;
    const auto start = starts.find(hello.Team);
    // A team without a start in the map gets the zero point. Its y of 0 differs from the initial
    // -1, so the team still counts as told.
    TeamSpawnPoint = start == starts.end() ? Vector3i::Zero : start->second;
    PlayerConnected.Raise(UserId(), HelloData.NickName, hello.Team);
    _lastReceivedHelloForPlayer = Engine::Clock::LocalTicks();
    _mirror.SubscribeAgain();
    _reports->SendPlace(true);
}

void BaseMultiplayerModeManager::OnPlayerData(const PlayerDataMessage& message) {
    if (message.UserId == UserId()) return;
    if (Spectator* other = FindSpectator(message.UserId))
        return other->UpdateMovementData(message, Player->PlayerData()->DimensionType);
    // All strangers share one timer. After a question at 5.0 seconds the next goes out at 6.0 at
    // the earliest, and a second stranger waits for one of his later messages.
    if (Engine::Clock::Now() < _mayRequestHello) return;
    _mayRequestHello = Engine::Clock::Now() + RequestDelay;
    RequestHelloMessage question;
    question.UserId = UserId();
    question.RequestId = message.UserId;
    Send(question);
}

void BaseMultiplayerModeManager::OnDisconnect(int64_t userId) {
    // Somebody else has left; the line stays open.
    if (userId != UserId()) return RemoveSpectator(userId);
    // Another device has taken the place. Coming back would only throw that one out.
    if (!std::exchange(_canReconnectToWorld, false)) return _client->Stop();
    _client->Stop();
    ShowWayOut(Localized(UIElement::PlaceTaken));
}

// --- Things that lie there

void BaseMultiplayerModeManager::OnDropItem(const DropItemMessage& message) {
    // Without an id it would be taken for the player's own throw.
    if (message.Guid == Guid::Empty || Container->DropManager()->GetItem(message.Guid)) return;
    const auto item = DataMapper::CreateItem(message.Item, message.Item.StackCount);
    // Leaves before anything is recorded, so an item that can't be made isn't listed among the
    // changes.
    if (!item) return;
    const Engine::Vector3 place = Utils::ToV3(message.WorldPos);
    WorldChangesRepository().AddDrop(message.WorldPos, message.Guid, message.Item,
                                     {place.x, place.z, static_cast<uint8_t>(message.Dimension)});
    Container->DropManager()->Drop(place, item, DropType::InstantPlace, message.Guid);
}

void BaseMultiplayerModeManager::OnCollectItem(const CollectItemMessage& message) {
    // OnDropItem has put the thing in two places under the same Guid, and both must let go of it.
    WorldChangesRepository().RemoveDrop(message.Guid);
    Container->DropManager()->RemoveItem(message.Guid);
}

// --- Chat

void BaseMultiplayerModeManager::OnChat(const ChatMessage& message) {
    if (!Container->GameSettings()->ChatStatus()) return;
    Spectator* sender = FindSpectator(message.UserId);
    const bool isHeard = sender && (!message.IsPrivate || message.ReceiverId == UserId());
    // The player's own words pass although he has no spectator. A stranger's words don't, nor does
    // a private message from player 5 to player 7 when this is player 9.
    if (message.UserId != UserId() && !isHeard) return;
    if (sender) sender->ShowMessage(message.Message);
    Container->Network()->ChatManager()->HandleMessage(message.UserId, message.ReceiverId, message.IsPrivate,
                                                       message.Message);
}

void BaseMultiplayerModeManager::OnChatResponse(const ChatResponseMessage& message) {
    // Set before the setting is checked, so the history counts as received even while the chat is
    // turned off.
    ChatHistoryReceived = true;
    if (!Container->GameSettings()->ChatStatus()) return;
    // The sender may have left long ago. His line still goes to the chat under the name in the
    // message; only the one above his head is left out.
    if (Spectator* sender = FindSpectator(message.UserId)) sender->ShowMessage(message.Message);
    Container->Network()->ChatManager()->HandleMessage(message.NickName, message.Message);
}

void BaseMultiplayerModeManager::SendChatMessage(bool isPrivate, int64_t receiver, const std::string& text) {
    ChatMessage message;
    message.UserId = UserId();
    message.WorldId = WorldId;
    message.ReceiverId = receiver;
    message.IsPrivate = isPrivate;
    message.Message = text;
    Send(message);
}

// --- The others

Spectator* BaseMultiplayerModeManager::FindSpectator(int64_t userId) const {
    const auto found = Spectators.find(userId);
    return found == Spectators.end() ? nullptr : found->second;
}

void BaseMultiplayerModeManager::AddSpectator(const HelloMessage& hello) {
    EntityData record;
    record.Init(IsBoy(hello.Gender) ? EntityId::SpectatorBoy : EntityId::SpectatorGirl, Spectator::Nowhere, 0);
    record.Guid = Guid::NewGuid();
    record.CustomData = {hello.UserId};
    auto* spectator = dynamic_cast<Spectator*>(Container->PoolManager()->GetEntity(record.Id));
    // The pool gave no spectator, so nothing is registered, and OnHello finds nobody to announce.
    if (!spectator) return;
    // Registered before Init, so that whatever looks the player up by id from here on finds him.
    Spectators[hello.UserId] = spectator;
    spectator->PlayerCamera = Player->CameraTr();
    spectator->Disposed.Add(this, &BaseMultiplayerModeManager::OnSpectatorDisposed);
    spectator->Init(nullptr, record, {});
    // Without this the newcomer would have no current view distance until the fog changes again.
    // It sets the others once more, to the same value.
    OnFogDistanceChanged(Player->EnvironmentManager()->FogController()->Distance());
    Container->SpawnManager()->RaiseInited(*spectator);
}

void BaseMultiplayerModeManager::OnSpectatorDisposed(int64_t userId) {
    Spectator* spectator = FindSpectator(userId);
    if (!spectator) return;
    // The object came from a pool and may be handed out again; a handler left on it would then be
    // there twice.
    spectator->Disposed.Remove(this, &BaseMultiplayerModeManager::OnSpectatorDisposed);
    Spectators.erase(userId);
    // Raised after the erasing, so listeners no longer find the player in Spectators.
    SpectatorDisconnected.Raise(userId);
}

void BaseMultiplayerModeManager::RemoveSpectator(int64_t userId) {
    // Doesn't touch Spectators itself: the disposal raises Disposed, and OnSpectatorDisposed
    // erases the entry.
    if (Spectator* spectator = FindSpectator(userId))
        Container->SpawnManager()->DisposeEntity(spectator->Chunk(), spectator);
}

void BaseMultiplayerModeManager::RemoveSpectators() {
    // Walks through a copy, because each disposal erases from Spectators and would break the
    // iteration.
    const auto others = Spectators;
    for (const auto& [id, spectator] : others) RemoveSpectator(id);
}

void BaseMultiplayerModeManager::OnNicknameUpdated(const UpdateNicknameMessage& message) {
    if (Spectator* other = FindSpectator(message.UserId)) other->UpdateViewData(message.Nickname);
    // Raised even if the player isn't in Spectators.
    SpectatorNameChanged.Raise(message.UserId, message.Nickname);
}

void BaseMultiplayerModeManager::OnFogDistanceChanged(float distance) {
    // Kept squared, to be compared without a root: 40 becomes 1600.
    for (const auto& [id, spectator] : Spectators) spectator->VisibleDistaceSqr = distance * distance;
}

void BaseMultiplayerModeManager::OnTick(int64_t tick) {
    _reports->SendPlace(false);
    for (const auto& [id, spectator] : Spectators) spectator->OnTick(tick);
    // The reports and spectators above need every tick; what follows runs on every twentieth.
    if (tick % TicksBetweenChecks != 0) return;
    UpdateVisibleSpectators();
    _mirror.CheckTimeouts();
}

void BaseMultiplayerModeManager::OnNicknameChanged(INetworkPlayer* player) {
    // Keeps the greeting current, so that the next line starts with the new name.
    HelloData.NickName = player->Nickname();
    SpectatorNameChanged.Raise(UserId(), HelloData.NickName);
    UpdateNicknameMessage message;
    message.UserId = UserId();
    message.Nickname = HelloData.NickName;
    Send(message);
}

void BaseMultiplayerModeManager::SendDisconnectMessage() {
    // No host was found, so there is nobody to tell.
    if (_host.empty()) return;
    _canReconnectToWorld = false;  // the server closes the line
    DisconnectMessage message;
    message.UserId = UserId();
    // Goes past the queue, because Dispose and OnQuit stop the client right afterwards, and a
    // queued goodbye would still be waiting for the next pass.
    _client->SendMessageImmediately(message.Serialize(MessageVersion));
}

}  // namespace Vantor::Cubora
