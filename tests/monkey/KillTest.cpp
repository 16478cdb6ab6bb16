// MONKEY_KILLS and MONKEY_SEED choose another run.
#include <fmt/format.h>

#include "common/Utils.h"
#include "entities/Entity.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "items/ItemSet.h"
#include "monkey/KilledGame.h"
#include "monkey/Monkey.h"
#include "player/IPlayerStats.h"
#include "support/Screen.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

// Stands before the player's own station. Each save asks it what lies there, and so it tells of that very moment.
class SaveWitness : public Engine::Object, public IStation {
public:
    explicit SaveWitness(std::function<void()> onSave) : _onSave(std::move(onSave)) {}

    // Called again and again, as the player's station can change. The check keeps the witness from
    // becoming its own _own, where LaidStacks would call itself without end. If the player has no
    // station, _own is null and nothing lies there.
    void StandBefore(Engine::Ref<IStation>& station) {
        if (station != this) _own = std::exchange(station, Engine::Ref<IStation>(this));
    }
    std::vector<std::shared_ptr<const Item>> LaidStacks() const override {
        // Reports before it answers, so the parent knows of this state before the save goes on.
        _onSave();
        return _own ? _own->LaidStacks() : std::vector<std::shared_ptr<const Item>>();
    }

private:
    std::function<void()> _onSave;
    Engine::Ref<IStation> _own;
};

// A monkey plays, and tells how things stand; the world is as it was at one of these moments. High above the spawn
// point, out of its reach, a vault holds pigs and a chest that keeps changing.
class Killed : public KilledGame {
protected:
    static constexpr int VaultHeight = 118, Pigs = 3;
    static constexpr size_t FramesOfGrace = 520;  // the longest that a change waits for its save

    // Goes through the pipe as raw bytes, so it has to hold plain values, without pointers or
    // strings. Both ends run the same executable and agree on its layout.
    struct State {
        size_t Backpack = 0;
        Vector3i Place;
        int Apples = 0;
    };

    // With what lies on the station of an open panel. It returns to its stack on loading: only sums count.
    static size_t BackpackDigest() {
        std::vector<std::shared_ptr<const Item>> stacks;
        if (Player().Station) stacks = Player().Station->LaidStacks();
        const auto& kept = Player().Backpack().GetItems();
        stacks.insert(stacks.end(), kept.begin(), kept.end());
        // A sum of hash times count depends neither on the order of the stacks nor on how they are
        // split: 3 and 5 of one item give the same as 8. Overflow only wraps, and does so alike in
        // both processes.
        size_t digest = 0;
        for (const auto& stack : stacks)
            digest += std::hash<std::string>()(fmt::format("{} {}", int(stack->ItemId), stack->DecorId)) *
                      size_t(stack->StackCount());
        return digest;
    }
    // The dead are saved where they will rise.
    static Vector3i SavedPlace() {
        return Player().PlayerStats()->IsDead() ? Player().PlayerData()->RespawnPosition : Player().CurrentPosWorld();
    }

    // --- The vault

    // Null while its column is away.
    std::shared_ptr<Chest> VaultChest() const {
        // The chunk is asked for only in the upper dimension and in a built world; otherwise the
        // column stays null.
        const bool isHere = Player().PlayerData()->DimensionType == DimensionType::Upper && World().IsWorldBuilded();
        Chunk* column = isHere ? World().GetChunk(_vault) : nullptr;
        if (!IsStable(column) || !column->State().IsHasLight()) return nullptr;
        return Locator().TileEntityManager()->GetChest(_vault);
    }
    // The walls enclose a room of 5 by 3 by 5 cells with the chest in its lowest corner, at _vault
    // itself. The pigs start at x offsets 1 to 3, clear of the chest.
    void BuildVault() {
        _vault = Player().CurrentPosChunk() + Vector3i(6, 0, 6);
        _vault.y = VaultHeight;
        EvolvedBlocks walls;
        for (int x = -1; x <= 5; x++)
            for (int y = -1; y <= 3; y++)
                for (int z = -1; z <= 5; z++)
                    if (x == -1 || x == 5 || y == -1 || y == 3 || z == -1 || z == 5)
                        World().AddUpdatedBlock(walls, _vault + Vector3i(x, y, z), BlockData(ItemId::Bedrock));
        World().UpdateBlockWithRender(walls);
        World()
            .GetBlockDataPosition(_vault, false)
            .SetBlock(BlockData(ItemId::Chest), {.Render = true, .Announce = true});
        for (int pig = 1; pig <= Pigs; pig++) {
            const Vector3i cell = _vault + Vector3i(pig, 0, 2);
            Locator().SpawnManager()->SpawnEntity(World().GetChunk(cell), EntityData::Random(EntityId::Pig, cell));
        }
        // The pigs needn't be there at once, and the first kill must not come before all three
        // are.
        Until([this] { return PigsInVault() == Pigs; });
    }
    // The farthest cell of the room is (4, 2, 4) from the chest, a distance of 6, so a pig
    // anywhere inside is within 8. Pigs down on the ground don't count.
    int PigsInVault() const {
        int pigs = 0;
        for (const Entity* entity : Locator().SpawnManager()->Entities())
            pigs += entity->Id() == EntityId::Pig && Vector3i::Distance(entity->VoxelPosition(), _vault) < 8;
        return pigs;
    }

    // --- The child

    void TellParent() {
        // In the menu there is no player to tell of.
        if (!Locator().GameInjected() || !Locator().LocalPlayer()) return;
        _saveWitness.StandBefore(Player().Station);
        // Tells of the state before the chest changes; the second report tells of it afterwards. A
        // save may hold either.
        Report();
        const auto chest = VaultChest();
        if (!chest || Engine::Clock::Frame() % 10 != 0) return;
        // Keeps the chest from filling up while the count still changes each time: 1001 apples
        // become 1, and with the new one 2.
        if (chest->ItemAvailable(ItemId::Apple) > 1000) chest->RemoveItem(ItemId::Apple, 0, 1000, false);
        chest->AddItem(ItemSet::GetItemClone(ItemId::Apple, 0, 1));
        // Kept for the reports made while the vault's column is away, when the chest can't be
        // asked.
        _apples = chest->ItemAvailable(ItemId::Apple);
        Report();
    }
    void Report() {
        // BackpackDigest asks the station, which is the witness, which calls Report again. The
        // flag ends that inner call; without it the two would call each other for ever.
        if (std::exchange(_isReporting, true)) return;  // its own look at the station isn't a save's
        Tell(State{BackpackDigest(), SavedPlace(), _apples});
        _isReporting = false;
    }
    void PlayUntilKilled(std::istringstream orders) {
        std::string data;
        int world = 0, seed = 0, fatalStep = 0;
        // The apples come from the parent, so that the reports are right even before the vault has
        // loaded.
        orders >> std::quoted(data) >> world >> seed >> fatalStep >> _vault.x >> _vault.y >> _vault.z >> _apples;
        StartWith(data);
        // Set before the world is entered, so the fatal step can also fall into loading.
        DieInWrite(fatalStep);
        Monkey monkey{unsigned(seed)};
        Engine::Subscriber listener;
        monkey.FramePassed.Add(&listener, [this] { TellParent(); });
        while (!HasFailure() && errors.empty()) {
            // The monkey may find its way out to the menu; the child then goes back into the same
            // world.
            if (Locator().MenuInjected()) Enter(world);
            monkey.Move();
        }
    }

    // --- The parent

    void LetPlayAndKill(int world) {
        // From 20 to 919 frames. Half of the children also get a fatal step from 1 to 200; 0 means
        // none.
        const int frames = 20 + int(_random() % 900), fatalStep = _random() % 2 ? 1 + int(_random() % 200) : 0;
        std::ostringstream orders;
        orders << std::quoted(_data) << " " << world << " " << _random() % 1'000'000 << " " << fatalStep << " "
               << _vault.x << " " << _vault.y << " " << _vault.z << " " << _recent.back().Apples;
        KilledGame::LetPlayAndKill<State>(orders.str(), frames, [this](const State& report) {
            _recent.push_back(report);
            // Lets the oldest go, so that a save that is too old finds no match.
            if (_recent.size() > FramesOfGrace) _recent.pop_front();
        });
    }

    void ExpectARecentSave(int world) {
        Enter(world);
        // The backpack and the place are read before VisitVault, which moves the player.
        const size_t backpack = BackpackDigest();
        const Vector3i place = Player().CurrentPosWorld();
        VisitVault();
        const int apples = Engine::Need(VaultChest().get()).ItemAvailable(ItemId::Apple);
        EXPECT_TRUE(std::ranges::any_of(_recent,
                                        [&](const State& then) {
                                            // All three must fit one and the same moment, or the
                                            // save has mixed two. The place may be off by less
                                            // than 3 along the ground: 2 and 2 make 2.83 and pass.
                                            // Height is left out.
                                            return then.Backpack == backpack && then.Apples == apples &&
                                                   std::hypot(then.Place.x - place.x, then.Place.z - place.z) < 3;
                                        }))
            << "never all at once: the player at " << place.x << " " << place.y << " " << place.z << " and " << apples
            << " apples, which were " << _recent.back().Apples << " at the kill; "
            << std::ranges::count(_recent, backpack, &State::Backpack) << " of " << _recent.size()
            << " moments had this backpack, " << std::ranges::count(_recent, apples, &State::Apples)
            << " so many apples";
        // Too few means that pigs were lost, too many that they were saved twice.
        EXPECT_EQ(PigsInVault(), Pigs);
    }
    // The player then stands on the ground below it.
    void VisitVault() {
        AwaitLand();
        if (Player().PlayerStats()->IsDead()) {
            Until([] {
                Screen::Tap("OkButton");  // not taken in the first second
                return !Player().PlayerStats()->IsDead();
            });
        }
        // The player may have been saved in another dimension, where VaultChest gives null.
        Player().PlayerData()->DimensionType = DimensionType::Upper;
        const Engine::Vector3 home = Utils::ToV3(Locator().GameData()->WorldData.WorldSpawnPosition);
        Place(home, 0);
        Player().EnableFly(false);
        AwaitLand();
        int frames = 20;
        Until([&] { return frames-- <= 0; });
    }
    void CloseAndRemember() {
        // Read while the world is still open. The chest isn't checked for null, so the vault's
        // column must be loaded, as it is after BuildVault or VisitVault. This one moment stands
        // for the world should the child die before its first report.
        _recent = {{BackpackDigest(), Player().CurrentPosWorld(), VaultChest()->ItemAvailable(ItemId::Apple)}};
        Close();
        Engine::Stop();  // lets go of the data folder
    }
    void KillAgainAndAgain(GameType type) {
        if (auto orders = Orders()) return PlayUntilKilled(std::move(*orders));
        // Gives each game type a run of its own: seed 1 becomes 2 for survival and 3 for creative.
        _random.seed(unsigned(FromEnvironment("MONKEY_SEED", 1) * 2 + (type == GameType::Creative)));
        StartProgram(NearSight);
        const int world = CreateWorld(7, type);
        EnterWorld();
        AwaitLand();
        BuildVault();
        for (int kills = FromEnvironment("MONKEY_KILLS", 2); kills > 0 && !HasFailure(); kills--) {
            CloseAndRemember();
            LetPlayAndKill(world);
            StartWith(_data);
            ExpectARecentSave(world);
            std::cout << "Survived a kill, " << kills - 1 << " to come" << std::endl;
        }
        Close();
    }

private:
    std::deque<State> _recent;
    Vector3i _vault;
    // Used in the child alone; the parent takes its count from _recent.
    int _apples = 0;
    bool _isReporting = false;
    SaveWitness _saveWitness{[this] { Report(); }};
};

TEST_F(Killed, ASurvivalWorldOpensAsOfItsLastSave) {
    KillAgainAndAgain(GameType::Survival);
}

TEST_F(Killed, ACreativeWorldOpensAsOfItsLastSave) {
    KillAgainAndAgain(GameType::Creative);
}

}  // namespace Vantor::Cubora
