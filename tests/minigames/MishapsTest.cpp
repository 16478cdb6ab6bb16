// Whole games in which everything goes wrong, from the click in the list on: the line breaks, the server falls silent
// or goes away, the window is minimised and panels open, all at any moment. After each mishap the player is in the game
// with his things, or has a question before him that he can answer. LUCK and MISHAPS_GAMES choose other runs.
#include <random>

#include "engine/core/Log.h"
#include "engine/core/Scenes.h"
#include "entities/ai/IDropManager.h"
#include "frame/records/Constants.h"
#include "items/DropableItem.h"
#include "minigames/MinigameTest.h"
#include "network/minigames/MinigameManager.h"
#include "player/Backpack.h"
#include "player/IArmor.h"
#include "player/ItemHandling.h"
#include "player/avatar/IInputController.h"
#include "shared/util/EnumNames.h"
#include "support/EveryPanel.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

// Plays each type of game by lot. PlayGame draws one habit after another by weight, and now and
// then Recover checks that the player can go on and that his things and his land match what the
// server knows. All draws come from one generator, so an added or dropped draw changes everything
// that follows it in the run.
class Mishaps : public MinigameTest, public testing::WithParamInterface<MultiplayerType> {
protected:
    // Each luck gets a block of eight seeds, one for each type: luck 3 with type 2 gives 26. Types
    // stay apart as long as their values are below 8.
    Mishaps() : MinigameTest(GetParam()), _random(unsigned(Luck()) * 8 + unsigned(GetParam())) {
        // Short times let silence and death run their course within a few moves. Six seats are
        // more than the three players who ever come, so the room doesn't fill up and LetOthersIn
        // has to start the game itself.
        Server.Rules.Silence = 2;
        Server.Rules.Resurrection = 1;
        Server.Rules.RoomSize = 6;
    }
    // This skips MinigameTest::SetUp and stops in the menu, because entering the map is already
    // part of what may go wrong. The id is read first, while there is still a player to ask.
    void SetUp() override {
        PlayTest::SetUp();
        _me = Me();
        PrepareMap();
        Locator().GameSettings()->SetRenderDistance(Constants::RenderDefaultHighAndroid);
    }
    void MakeMap(WorldData& world) override;

    // From the menu to the end, and back.
    void PlayGame();

private:
    struct Habit {
        const char* Name;
        void (Mishaps::*Happen)();
        // Weights, compared within their own column; 0 means that it isn't drawn there. In the
        // game they add up to 120, so the line breaks in 8 of 120 draws, and before it in 4 of 38.
        int InGame, Before;  // how often
    };
    static const Habit Habits[];

    // Both ends are included: for 1 to 6 the remainder is 0 to 5, plus 1. high must not be below
    // low, since high = low - 1 would divide by zero.
    int Between(int low, int high) { return low + int(_random() % unsigned(high - low + 1)); }
    void Tell(const std::string& line) {
        _story.push_back(line);
        Engine::Log::Info("Mishap: " + line);
    }

    // --- What goes wrong
    void Cut() { Server.Cut(_me); }
    void FallSilent() { Server.FallSilent(_me); }
    // Closed before the cut, so that an attempt to return right after it already finds the door
    // shut.
    void CloseServer() {
        Server.SetClosed(true);
        Cut();
    }
    void LoseHost() { Api.SpoilAll("GetHost", Mishap::Error); }
    void Minimise() { MinimiseFor(Between(1, 20)); }
    void MinimiseForLong() { MinimiseFor(Between(110, 150)); }
    void MinimiseFor(int seconds);
    // Opens the server and the search for a host again. A line that was cut stays cut, and
    // restoring it is up to the game.
    void Mend() {
        Server.SetClosed(false);
        Api.Mend();
    }

    // --- What the player does
    void OpenPanel();
    void PressEscape() { Screen::Escape(); }
    void Buy();
    void Wear();
    void Undress();
    void Throw();
    void Walk();
    void FallOut();
    void Build();
    void Dig();
    void Upgrade();
    void AskToLeave() { Locator().LeaveWorldRequest(); }

    // --- What the others do
    void Hit() { HitWith(float(Between(0, 3))); }
    void Beat() { HitWith(100); }
    void HitWith(float damage);
    void BreakOwnEgg();
    void ChangeLand();
    void UpgradeFaster();
    void LetOthersIn();
    void TakeHisPlace();
    void LetSomebodyGo() { Room()->Leave(Between(0, 1) ? Rival : Third); }

    // --- Where he stands
    bool IsVisit() const { return GetParam() == MultiplayerType::Spectator; }
    // Null while the server has him in no room. The pointer owns nothing, so ask for it again
    // after time has passed.
    GameRoom* Room() const { return Server.RoomOf(_me).get(); }
    const GameRoom::Player* Self() const { return Room() ? &Room()->Players().at(_me) : nullptr; }
    // The order matters: the later checks go through the locator, which has to exist first.
    static bool IsInWorld() {
        return IServiceLocator::Instance() && Locator().GameInjected() && Locator().LocalPlayer() &&
               !UIManager::Instance().LoadingScreenPanel().IsOpen();
    }
    bool PlaysOn() const;
    // True when there was something to answer, which he may put off.
    bool Answer();
    // Nothing goes wrong for a while. False when he has left.
    bool Recover();
    std::string WrongThings() const;
    std::string WrongLand() const;
    std::string Story() const;

    std::mt19937 _random;
    int64_t _me = 0;
    std::vector<std::string> _story;
    // Cells that he or the rival touched in this game, with duplicates. WrongLand compares each of
    // them, whether or not a block came to stand there.
    std::vector<Vector3i> _built;
};

// clang-format off
const Mishaps::Habit Mishaps::Habits[] = {
    {"the line breaks",          &Mishaps::Cut,             8,  4},
    {"the server falls silent",  &Mishaps::FallSilent,      4,  3},
    {"the server goes away",     &Mishaps::CloseServer,     3,  4},
    {"no server is found",       &Mishaps::LoseHost,        0,  3},
    {"minimised",                &Mishaps::Minimise,        4,  8},
    {"minimised for long",       &Mishaps::MinimiseForLong, 3,  6},
    {"mended",                   &Mishaps::Mend,            4,  6},
    {"opens a panel",            &Mishaps::OpenPanel,      12,  0},
    {"presses Escape",           &Mishaps::PressEscape,     6,  4},
    {"buys",                     &Mishaps::Buy,             8,  0},
    {"dresses",                  &Mishaps::Wear,            5,  0},
    {"undresses",                &Mishaps::Undress,         3,  0},
    {"throws something",         &Mishaps::Throw,           4,  0},
    {"walks",                    &Mishaps::Walk,            6,  0},
    {"falls out of the map",     &Mishaps::FallOut,         2,  0},
    {"builds",                   &Mishaps::Build,          10,  0},
    {"digs",                     &Mishaps::Dig,             4,  0},
    {"pays for a distributor",   &Mishaps::Upgrade,         4,  0},
    {"asks to leave",            &Mishaps::AskToLeave,      1,  0},
    {"is hit",                   &Mishaps::Hit,             6,  0},
    {"is beaten",                &Mishaps::Beat,            8,  0},
    {"loses his egg",            &Mishaps::BreakOwnEgg,     1,  0},
    {"the land changes",         &Mishaps::ChangeLand,     10,  0},
    {"a mate pays first",        &Mishaps::UpgradeFaster,   2,  0},
    {"another device takes over", &Mishaps::TakeHisPlace,   1,  0},
    {"somebody leaves",          &Mishaps::LetSomebodyGo,   1,  0},
};
// clang-format on

void Mishaps::MakeMap(WorldData& world) {
    if (GetParam() == MultiplayerType::SnowballFight) {
        world.DropPoints = {{.DropPosition = At(3, 0, 0)}};
        return;
    }
    if (IsVisit()) return;
    // The third start lies as far behind the player as the opponents' lies ahead. PrepareMap has
    // filled in the first two, so the loop below gives each of the three teams its sacred object.
    world.TeamSpawnPoints[Team::Team_3] = At() - WayToOpponents;
    for (const auto& [team, start] : world.TeamSpawnPoints)
        world.TeamSacredObjectPoints[team] = start + Vector3i(4, 0, 0);
    // Items drop right at the player's start, so he gets iron without walking.
    world.Distributors = {{.Id = EntityId::DistributorIron, .Tier = 1, .Position = At(0, 0, 2), .DropPosition = At()}};
}

void Mishaps::MinimiseFor(int seconds) {
    constexpr void (Mishaps::*Meanwhile[])() = {&Mishaps::Hit,           &Mishaps::Beat,        &Mishaps::ChangeLand,
                                                &Mishaps::BreakOwnEgg,   &Mishaps::Cut,         &Mishaps::FallSilent,
                                                &Mishaps::LetSomebodyGo, &Mishaps::TakeHisPlace};
    Engine::SetPaused(true);
    for (int i = 0; i < seconds; i++) {
        Ticks(20);
        // Half way through, something happens in every second case, provided that he is in a room:
        // of 7 seconds it is the fourth. The coin is tossed last, so outside the game no draw is
        // used up.
        if (i != seconds / 2 || !IsInWorld() || !Room() || Between(0, 1)) continue;
        const int event = Between(0, int(std::size(Meanwhile)) - 1);
        // The story gives the place in Meanwhile, counted from 0: 0 is a hit, 7 another device.
        // Reordering the table changes what these numbers mean.
        Tell("meanwhile: " + std::to_string(event));
        (this->*Meanwhile[event])();
        Pass(0.5f);
    }
    Engine::SetPaused(false);
}

// --- What the player does

void Mishaps::OpenPanel() {
    constexpr PanelType Kinds[] = {
        PanelType::InventoryPanel, PanelType::GameMenuPanel,        PanelType::ChatPanel,
        PanelType::MinimapPanel,   PanelType::ItemShopEggWarsPanel, PanelType::UpgradeDistributorPanel};
    const PanelType type = Kinds[Between(0, int(std::size(Kinds)) - 1)];
    // Nobody can reach them from elsewhere.
    const Panel* active = UIManager::Instance().ActivePanel();
    if (!active || active->Type() != PanelType::PlayerHUDPanel || Player().Deceased()) return;
    // The result is used unchecked, so each kind listed above needs an entry in EveryPanel.
    const auto& panel = *std::ranges::find(EveryPanel(), type, &PanelCase::Type);
    UIManager::Instance().Show(type, panel.Options ? panel.Options() : nullptr);
}

void Mishaps::Buy() {
    auto* game = dynamic_cast<MinigameManager*>(Locator().Network()->MultiplayerManager());
    if (!game || !game->IsMinigameInProgress() || Player().Deceased()) return;
    constexpr ItemId Goods[] = {ItemId::Dirt, ItemId::Iron_Ingot, ItemId::Iron_Helmet, ItemId::Iron_Boots,
                                ItemId::Shield};
    // The upper bound belongs to the five goods above and has to grow with them.
    const ItemId id = Goods[Between(0, 4)];
    const bool isMany = id == ItemId::Dirt || id == ItemId::Iron_Ingot;
    const auto stack = ItemSet::GetItemClone(id, 0, isMany ? Between(1, 64) : 1);
    // With a full backpack nothing is bought. Otherwise the manager would be told of a stack that
    // has no place, and the two counts would part.
    if (Player().Backpack().GetFreeId() < 0) return;
    game->OnItemShopItemAdded(*stack);
    Player().Backpack().AddItem(stack);
}

void Mishaps::Wear() {
    if (Player().Deceased()) return;
    const auto pieces = Player().Backpack().GetArmor();
    if (!pieces.empty())
        Player().Armor().EquipArmor(pieces[size_t(Between(0, int(pieces.size()) - 1))].get(), {.send = true});
}

void Mishaps::Undress() {
    if (Player().Deceased()) return;
    for (const IArmor::Piece& piece : IArmor::Slots(Player().Armor().ArmorItems()))
        if (piece && Between(0, 1)) Player().Armor().Disarm(piece.get(), {.send = true});
}

void Mishaps::Throw() {
    const auto& stacks = Player().Backpack().GetItems();
    if (stacks.empty() || Player().Deceased()) return;
    const auto stack = stacks[size_t(Between(0, int(stacks.size()) - 1))];
    // Cloned before the removal, while the stack still has its full count.
    const auto thrown = stack->Clone();
    constexpr bool FromBackpack = true;
    Player().Backpack().RemoveItem(*stack, stack->StackCount());
    Helper::ThrowItem(Player(), *thrown, Locator(), 0, FromBackpack);
}

void Mishaps::Walk() {
    StandAt(At(Between(-6, 6), 0, Between(-6, 6)));
}

void Mishaps::FallOut() {
    // Far below the land. A visitor is spared this.
    if (!IsVisit()) StandAt({At().x, -20, At().z});
}

void Mishaps::Build() {
    const Vector3i cell = At(Between(-8, 8), 0, Between(7, 9));  // the starts are protected
    // He stands two cells in front and looks at the block below the chosen cell, so that the tap
    // puts the new one on top of it.
    StandAt(cell + Vector3i(0, 0, -2));
    for (const auto& stack : Player().Backpack().GetItems())
        if (stack->ItemId == ItemId::Dirt) {
            Player().Hotbar().SetItem(*stack);
            break;
        }
    LookAt(cell + Vector3i::Down);
    Tap();
    // Noted even if he had no dirt or the server refused: then both sides must agree that nothing
    // stands there.
    _built.push_back(cell);
}

void Mishaps::Dig() {
    if (_built.empty()) return;
    const Vector3i cell = _built[size_t(Between(0, int(_built.size()) - 1))];
    StandAt(cell + Vector3i(0, 0, -2));
    LookAt(cell);
    Hold(Between(5, 30));
}

// For the tier that he saw last.
void Mishaps::Upgrade() {
    if (Room()->Map().Distributors.empty() || Player().Deceased()) return;
    DistributorData seen = Room()->Map().Distributors[0];
    // Half the time he acts on an outdated view: at tier 2 he asks for the upgrade from tier 1, as
    // if somebody else had been faster. SetTier adjusts the rest of the data, so the cost checked
    // below is that of the older tier.
    if (seen.Tier > 1 && Between(0, 1)) GameRules::SetTier(seen, seen.Tier - 1);
    if (seen.Tier < seen.MaxTier && Owned(seen.Item) >= seen.UpgradeCost) Player().InitializeDistributorUpgrade(seen);
}

// --- What the others do

void Mishaps::HitWith(float damage) {
    // The rival may have left by LetSomebodyGo, and then there is nobody to strike.
    if (!Room()->Players().contains(Rival)) return;
    HitMessage hit;
    hit.UserId = Rival;
    hit.TargetId = _me;
    hit.Damage = damage;
    hit.DirectionX = 1;
    Room()->Hear(Rival, hit.Serialize(GameServerProtocol));
}

void Mishaps::BreakOwnEgg() {
    // Not every type of game has eggs, so the search may find none for his team.
    const auto egg = Room()->Map().Eggs.find(Self()->Hello.Team);
    if (egg == Room()->Map().Eggs.end() || !Room()->Players().contains(Rival)) return;
    SetBlockMessage dug;
    dug.UserId = Rival;
    dug.WorldPos = egg->second;
    dug.CurrentBlock.BlockData.emplace();
    Room()->Hear(Rival, dug.Serialize(GameServerProtocol));
}

// Often where he changes it, too.
void Mishaps::ChangeLand() {
    if (!Room()->Players().contains(Rival)) return;
    SetBlockMessage change;
    change.UserId = Rival;
    // With nothing built yet it is the cell eight steps ahead of his start; later it is one from
    // the list, so that his changes and the rival's meet in the same place.
    change.WorldPos = _built.empty() ? At(0, 0, 8) : _built[size_t(Between(0, int(_built.size()) - 1))];
    change.ReferenceBlock = {.WorldPos = change.WorldPos, .BlockData = MinigameBlockData(), .TileEntityData = {}};
    // Starting from a copy keeps the position the same in both blocks, and only the id differs.
    change.CurrentBlock = *change.ReferenceBlock;
    change.CurrentBlock.BlockData->ItemId = uint8_t(Between(0, 1) ? ItemId::Stone : ItemId::Air);
    Room()->Hear(Rival, change.Serialize(GameServerProtocol));
    _built.push_back(change.WorldPos);
}

void Mishaps::UpgradeFaster() {
    if (Room()->Map().Distributors.empty() || !Room()->Players().contains(Third)) return;
    UpgradeDistributorMessage upgrade;
    upgrade.UserId = Third;
    upgrade.Distributor = Room()->Map().Distributors[0];
    Room()->Hear(Third, upgrade.Serialize(GameServerProtocol));
}

void Mishaps::TakeHisPlace() {
    // A disconnect with his own id is what a first device hears when a second one takes over. It
    // goes to his line alone; his place in the room isn't touched here.
    DisconnectMessage replaced;
    replaced.UserId = _me;
    Server.Say(_me, replaced.Serialize(GameServerProtocol));
}

void Mishaps::LetOthersIn() {
    for (const int64_t user : {Rival, Third}) {
        HelloMessage hello;
        hello.UserId = user;
        hello.WorldId = Room()->WorldId;
        hello.MultiplayerType = GetParam();
        // Whoever the room doesn't take is passed over, and the game starts all the same. Their
        // lines swallow what they hear.
        if (Room()->Takes(hello)) Room()->Enter(hello, [](const MessageBytes&) {});
    }
    Room()->Start();
}

// --- Where he stands

bool Mishaps::PlaysOn() const {
    const GameRoom::Player* self = Self();
    const Panel* active = UIManager::Instance().ActivePanel();
    if (!self || !self->Line || !active || active->Type() != PanelType::PlayerHUDPanel) return false;
    if (!Engine::Need(Locator().Network()->MultiplayerManager()).IsConnected()) return false;
    if (!Player().InputController()->InGameplay()) return false;
    return IsVisit() || self->IsOut || (self->IsAlive() && !Player().Deceased());
}

bool Mishaps::Answer() {
    const Panel* active = UIManager::Instance().ActivePanel();
    if (!active) return false;
    const bool wantsAnswer = active->Type() == PanelType::DialogPanel || active->Type() == PanelType::DeathPanel;
    // In one of three cases he leaves the question standing for 1 to 10 seconds. This still counts
    // as an answer, so Recover starts its calm over and comes back to it.
    if (wantsAnswer && Between(0, 2) == 0) {
        Tell("thinks about it");
        Pass(float(Between(1, 10)));
        return true;
    }
    switch (active->Type()) {
        case PanelType::PlayerHUDPanel:
            // The button's text tells whether he may return. While it reads anything else there is
            // nothing to do but wait.
            if (Screen::TextOf("RespawnButton") != "Respawn") return false;
            Tell("returns");
            EXPECT_TRUE(Screen::Tap("RespawnButton"));
            return true;
        case PanelType::DialogPanel:
        case PanelType::DeathPanel: {
            // He rather stays.
            const bool agrees = !Screen::Shows("CancelButton") || Between(0, 9) > 0;
            Tell(std::string(agrees ? "agrees to: " : "declines: ") + Screen::TextOf("Window/Message"));
            EXPECT_TRUE(Screen::Tap(agrees ? "OkButton" : "CancelButton"));
            return true;
        }
        case PanelType::MinigameResultsPanel:
            Tell("has seen the results");
            EXPECT_TRUE(Screen::Tap("ExitButton"));
            return true;
        // False although he can't play yet: PlaysOn wants the HUD in front, so Recover goes on
        // waiting.
        case PanelType::EmptyPanel: return false;  // a flight
        default: Screen::Escape(); return true;
    }
}

bool Mishaps::Recover() {
    Mend();
    constexpr int LongestWait = 60, Calm = 3;  // seconds
    // Kept as the reason if the calm is never reached; later it holds what the last comparison
    // found.
    std::string wrong = "he can't play on";
    float passed = 0, calm = 0;
    // 60 seconds make 240 rounds. The time he spends thinking in Answer isn't counted.
    for (; passed < LongestWait; passed += 0.25f) {
        Pass(0.25f);
        if (Locator().MenuInjected()) return false;
        if (!IsInWorld()) continue;
        if (Answer() || !PlaysOn()) {
            calm = 0;
            continue;
        }
        // Twelve good rounds of 0.25 seconds make up the calm. Any answer, or a moment in which he
        // can't play, sets it back to zero.
        calm += 0.25f;
        if (calm < Calm) continue;
        wrong = WrongThings() + WrongLand();
        // A difference isn't final, since messages may still be under way. The comparison is
        // repeated each round until both sides agree or the time is up.
        if (wrong.empty()) return true;
    }
    ADD_FAILURE() << wrong << Story();
    return false;
}

std::string Mishaps::WrongThings() const {
    // Needs him in a room, which PlaysOn has just made sure of. Outside a running game, and once
    // he is out, there is nothing to compare.
    const GameRoom::Player& self = *Self();
    if (IsVisit() || Room()->State() != WorldState::InGame || self.IsOut) return {};
    std::map<ItemId, int> own, known;
    for (const auto& stack : Player().Backpack().GetItems()) own[stack->ItemId] += stack->StackCount();
    for (const auto& piece : Player().Armor().ArmorItems())
        if (piece) own[piece->ItemId]++;
    for (const MinigameItem& item : self.Things) known[item.ItemId] += item.StackCount;
    // What he holds in his hand still lies in the backpack and would be counted twice.
    for (const auto& [slot, item] : self.Worn)
        if (slot != ArmorType::InHand && item.ItemId != ItemId::Air) known[item.ItemId]++;
    std::string wrong;
    // Adds a zero for what only he has, without touching the counts already there; otherwise the
    // loop below would miss it. With 3 dirt that the server doesn't know it reports 3 against 0.
    for (const auto& [id, count] : own) known.try_emplace(id);
    for (const auto& [id, count] : known)
        if (own[id] != count)
            wrong += "\n  " + ToString(id) + ": he has " + std::to_string(own[id]) + ", the server knows " +
                     std::to_string(count);
    return wrong;
}

std::string Mishaps::WrongLand() const {
    std::string wrong;
    for (const Vector3i cell : _built) {
        const BlockState* changed = Room()->Changed(cell);
        const ItemId own = World().GetBlockData(cell).ItemId();
        // The room keeps only changes. The listed cells lie above the flat ground, so one without
        // a change is air.
        const ItemId known = changed ? ItemId(changed->CurrentBlock.BlockData->ItemId) : ItemId::Air;
        if (own != known) wrong += "\n  " + ToString(own) + " stands where the server knows " + ToString(known);
    }
    return wrong;
}

std::string Mishaps::Story() const {
    const Panel* active = UIManager::Instance().ActivePanel();
    std::string story = "\nPanel: " + (active ? ToString(active->Type()) : "none");
    if (Self())
        story += std::string(Self()->Line ? "" : ", no line") + (Self()->IsAlive() ? "" : ", beaten") +
                 (Self()->IsOut ? ", out" : "");
    if (Locator().LocalPlayer() && Player().Deceased()) story += ", deceased";
    // The last 25 lines: of 30 it begins with index 5, and of fewer it shows them all.
    for (size_t i = _story.size() > 25 ? _story.size() - 25 : 0; i < _story.size(); i++) story += "\n  " + _story[i];
    return story;
}

// --- The course of a game

void Mishaps::PlayGame() {
    _built.clear();
    Tell("--- a new game");
    // One game in four begins without a host and, drawn separately, one in four with a closed
    // server. In the other cases SetClosed opens a server that the last game left closed.
    if (Between(0, 3) == 0) LoseHost();
    Server.SetClosed(Between(0, 3) == 0);
    // Not EnterMap, which would wait for the scene: the mishaps are to strike during loading too.
    ChooseMap();
    const int moves = Between(8, 40);
    for (int move = 0; move < moves; move++) {
        // The habits that occur only in the game use the room and the manager unchecked, so all
        // three conditions must hold before the InGame column is chosen.
        const bool isInWorld = IsInWorld() && Room() && Locator().Network()->MultiplayerManager();
        if (isInWorld && Room()->State() == WorldState::Pending && !IsVisit() && Between(0, 3) == 0) {
            Tell("the game starts");
            LetOthersIn();
        }
        int total = 0;
        const auto often = isInWorld ? &Habit::InGame : &Habit::Before;
        for (const Habit& habit : Habits) total += habit.*often;
        // The lot runs down the table until it drops below zero. In the game, 9 - 8 = 1 passes the
        // first habit, and 1 - 4 is negative, so the server falls silent. As the lot is below the
        // total, some habit is always hit.
        int lot = Between(0, total - 1);
        for (const Habit& habit : Habits)
            if ((lot -= habit.*often) < 0) {
                Tell(habit.Name);
                (this->*habit.Happen)();
                break;
            }
        // Up to 3 seconds in the game and 0.8 before it, so that mishaps can pile up before the
        // last one is dealt with.
        Pass(float(Between(0, isInWorld ? 30 : 8)) * 0.1f);
        if (Locator().MenuInjected()) return;
        // False means that he is back in the menu or that a failure was noted; either way this
        // game is over.
        if (Between(0, 2) == 0 && !Recover()) return;
        if (HasFatalFailure() || HasNonfatalFailure()) return;
    }
    if (!Recover()) return;
    Tell("leaves");
    Locator().LeaveWorldRequest();
    // He has 25 seconds to reach the menu. A question that comes up on the way is turned down, so
    // that it can't keep him there.
    for (int i = 0; i < 100 && !Locator().MenuInjected(); i++) {
        Pass(0.25f);
        if (Screen::Shows("CancelButton")) {
            EXPECT_TRUE(Screen::Tap("CancelButton"));
        }
    }
    EXPECT_TRUE(Locator().MenuInjected()) << Story();
    EXPECT_TRUE(Server.Complaints.empty()) << Server.Complaints.front();
}

TEST_P(Mishaps, ThePlayerIsNeverLost) {
    for (int game = 0; game < FromEnvironment("MISHAPS_GAMES", 2) && !HasFailure(); game++) {
        PlayGame();
        // The next game is chosen from the menu. After a failure he may never get there, so the
        // wait is skipped.
        if (!HasFailure()) Until([] { return Locator().MenuInjected(); });
    }
}

INSTANTIATE_TEST_SUITE_P(InEachGame, Mishaps,
                         testing::Values(MultiplayerType::EggWars, MultiplayerType::BedWars,
                                         MultiplayerType::SnowballFight, MultiplayerType::Spectator),
                         [](const auto& type) { return ToString(type.param); });

}  // namespace Vantor::Cubora
