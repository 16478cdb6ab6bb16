/*
 * Runs a tameable mount from feeding and taming to steering, jumping and death drops, and holds
 * the tables by which an elephant differs from a horse. Offer picks the action for what a player
 * holds, and Perform carries it out. Flags, temper, armour and coat live in the data entries that
 * Init fills when they are too few. With a saddle, SetRider leads through StartRide to the ride
 * action, which calls RideTick and RideUpdate until the rider is gone. Move only stores the reins,
 * and the next RideUpdate spends them. Jump starts a charging task, and JumpRelease turns its
 * strength into a leap.
 */
#include "entities/catalogue/animals/Horse.h"

#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "engine/resources/Assets.h"
#include "entities/EntityData.h"
#include "entities/movement/MovementController.h"
#include "entities/views/AnimProp.h"
#include "entities/views/HorseGo.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "player/avatar/PlayerMob.h"
#include "services/FirebaseAnalyticsController.h"

namespace Vantor::Cubora {

namespace {

constexpr const char *SaddleName = "Saddle", *ArmorName = "Armor";
constexpr int Coats = 3, OwnCoatOdds = 9, FullTemper = 100, TemperOfFailedAttempt = 5;
constexpr float SaddledRunSpeed = 2, LookAhead = 5;
constexpr float HealthRegained = 0.1f;
constexpr int TicksToRegainHealth = 20;
constexpr Engine::Seconds BuckDelay{0.5f};

// Searches depth first and counts the root itself, so the first match in child order wins. Null if
// no bone has the name.
Engine::Transform* FindBone(Engine::Transform& root, std::string_view name) {
    if (root.GetObject().Name() == name) return &root;
    for (Engine::Transform* child : root.Children())
        if (Engine::Transform* bone = FindBone(*child, name)) return bone;
    return nullptr;
}

}  // namespace

// clang-format off
std::span<const Horse::Food> Horse::Foods() const {
    // The columns are health, temper and growth, then whether it can start love mode. A
    // Golden_Apple heals 10, adds 10 temper and grows a foal by 4800. Static storage is needed, as
    // FoodOf hands out pointers into the rows.
    static constexpr Food Rows[] = {
        {ItemId::Apple,          3,  3, 1200},
        {ItemId::Wheat,          2,  3,  400},
        {ItemId::Sugar,          1,  3,  600},
        {ItemId::Golden_Apple,  10, 10, 4800, true},
        {ItemId::Golden_Carrot,  4,  5, 1200, true},
        {ItemId::Hay_Bale,      20,  0, 3600},
    };
    return Rows;
}

std::span<const Horse::Food> Elephant::Foods() const {
    static constexpr Food Rows[] = {
        {ItemId::Cake_Block,     4,  3,  400},
        {ItemId::Apple,          3,  3, 1200},
        {ItemId::Sugar,          1,  3,  600},
        {ItemId::Melon,          2,  3,  400},
        {ItemId::Golden_Apple,  10, 10, 4800, true},
        {ItemId::Golden_Carrot,  4,  5, 1200, true},
    };
    return Rows;
}

std::span<const Horse::Barding> Horse::Bardings() const {
    static constexpr Barding Rows[] = {
        {ItemId::HorseArmorLeather,  3, "HorseArmor/Skarn/Horse_armor_Leather"},
        {ItemId::HorseArmorIron,     5, "HorseArmor/Skarn/Horse_armor_Iron"},
        {ItemId::HorseArmorGolden,   7, "HorseArmor/Skarn/Horse_armor_Golden"},
        {ItemId::HorseArmorDiamond, 11, "HorseArmor/Skarn/Horse_armor_Diamond"},
    };
    return Rows;
}

std::span<const Horse::Barding> Elephant::Bardings() const {
    // The ids differ from the horse's, so armour made for one kind is no armour to the other.
    static constexpr Barding Rows[] = {
        {ItemId::ElephantArmorLeather,  3, "ElephantArmor/Skarn/Elephant_armor_Leather"},
        {ItemId::ElephantArmorIron,     5, "ElephantArmor/Skarn/Elephant_armor_Iron"},
        {ItemId::ElephantArmorGolden,   7, "ElephantArmor/Skarn/Elephant_armor_Golden"},
        {ItemId::ElephantArmorDiamond, 11, "ElephantArmor/Skarn/Elephant_armor_Diamond"},
    };
    return Rows;
}
// clang-format on

const Horse::Food* Horse::FoodOf(ItemId id) const {
    const auto foods = Foods();
    const auto found = std::ranges::find(foods, id, &Food::id);
    return found == foods.end() ? nullptr : &*found;
}

const Horse::Barding* Horse::BardingOf(ItemId id) const {
    const auto bardings = Bardings();
    const auto found = std::ranges::find(bardings, id, &Barding::id);
    return found == bardings.end() ? nullptr : &*found;
}

// --- What it wears

void Horse::SetIsSaddled(bool value) {
    // Without this the event would also be raised when nothing has changed.
    if (value == IsSaddled()) return;
    SetFlag(Saddled, value);
    ShowPart(SaddleName, value);
    IsSaddledChanged.Raise(value);
}

ItemId Horse::Armor() const {
    // A stored id that is not in this animal's own table reads as Air. A HorseArmorIron id in an
    // elephant's data thus gives no points, shows no part and drops nothing.
    return BardingOf(ItemId(Data(ArmorEntry))) ? ItemId(Data(ArmorEntry)) : ItemId::Air;
}

// The texture needs both the part and a known armour, but the id is stored in any case. InitView
// therefore calls this again with the stored armour once there is a view to dress.
void Horse::SetArmor(ItemId id) {
    const Barding* barding = BardingOf(id);
    if (Engine::Renderer* part = Part(ArmorName); part && barding)
        part->OwnMaterial()->SetMainTexture(Engine::Assets::Load<Engine::Texture>(barding->texture));
    ShowPart(ArmorName, barding);
    SetData(ArmorEntry, int32_t(id));
}

int Horse::GetArmor() const {
    const Barding* barding = BardingOf(Armor());
    return barding ? barding->points : Mount::GetArmor();
}

// --- Life

void Horse::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // Data with fewer than four entries is replaced as a whole: no flags, no temper, no armour and
    // a random coat. This also gives a coat to a foal for which TuneChildData set none.
    if (AdditionalData().size() < Entries) AdditionalData() = {0, 0, 0, RandomManager::Next(Coats)};
    Mount::Init(chunk, entityData, loaded);
    // The Rided flag in the data puts the local player back on an owned horse. AddCreature does
    // nothing if somebody already sits there.
    if (const auto player = Container->LocalPlayer(); player && HasOwner() && HasFlag(Rided))
        AddCreature(player->PlayerMob());
}

void Horse::OnTick(int64_t tick) {
    if (IsDead()) return;
    Mount::OnTick(tick);
    // Gives back 0.1 health on every 20th tick. The check for death above keeps a dead horse from
    // healing.
    if (tick % TicksToRegainHealth == 0) Body().RestoreHealth(HealthRegained);
}

void Horse::PlanAction() {
    // A rider without a saddle only sits there, and the horse goes on with its own plans. The same
    // holds while the horse itself is in a vehicle.
    Rider() && IsSaddled() && !Vehicle() ? PlayRideAction() : Mount::PlanAction();
}

void Horse::StartPanic(Vector3 dir) {
    // The rider must go first, as the next line looks at Rider() again and then lets the horse
    // panic.
    if (Rider() && MovementController().IsHeadInLiquid()) ResetRider();
    // Under a rider and a saddle, a burning horse doesn't panic, so the rider keeps the reins.
    if (!Rider() || !IsSaddled() || Body().InFire() == FireState::None) Mount::StartPanic(dir);
}

void Horse::TuneChildData(CreatureBrains& partner, EntityData& data) {
    // On a draw of 0 the foal takes neither parent's coat.
    if (RandomManager::Next(OwnCoatOdds) == 0) return;
    // Either parent is picked by an even draw. The partner must be a Horse too, or the cast
    // throws.
    const Horse& parent = RandomManager::Next(2) == 1 ? *this : dynamic_cast<Horse&>(partner);
    data.AdditionalData = {0, 0, 0, parent.Data(CoatEntry)};
}

void Horse::DoDeathDrop(bool isBurning) {
    if (Armor() != ItemId::Air) DropOne(Armor());
    Mount::DoDeathDrop(isBurning);
}

void Horse::Dispose() {
    // Both tasks run on members of this object, so they are stopped before the base is disposed
    // of.
    StopJump();
    _buckTask.Stop();
    Mount::Dispose();
}

// --- Uses

bool Horse::IsItemAttracted(const IPlayerController& player, ItemId id) const {
    // Hay draws only the owner's horse, while other food works for anybody.
    return IsFood(id) && (id != ItemId::Hay_Bale || IsOwner(player));
}

// Hay is for foals, or for a hurt adult fed by its owner. Other food is also taken below 100
// temper, or for breeding. A healthy, owned adult with 100 temper refuses wheat, but takes a
// Golden_Carrot if it can love.
bool Horse::Wants(const Food& food, const IPlayerController& player) const {
    const bool isHurt = CurHealth() < MaxHealth();
    if (food.id == ItemId::Hay_Bale) return !IsAdult() || (isHurt && IsOwner(player));
    return isHurt || !IsAdult() || Tamper() < FullTemper || (food.breeds && HasOwner() && CanLove());
}

// The order decides. Saddle and armour come before food, and food before boarding, so a player who
// holds wanted food feeds the horse instead of mounting it. Once it has an owner, other players
// may board it too. A wild adult is tamed only with an empty hand.
UIElement Horse::Offer(ItemId held, const IPlayerController& player) const {
    if (player.PlayerMob().IsSneaking()) return UIElement::None;
    if (IsOwner(player) && IsAdult()) {
        if (held == ItemId::Saddle && !IsSaddled()) return UIElement::UseMobSaddle;
        if (BardingOf(held)) return UIElement::UseMobArmor;
    }
    if (const Food* food = FoodOf(held); food && Wants(*food, player)) return UIElement::UseMobFeed;
    if (!IsAdult()) return UIElement::None;
    if (HasOwner()) return BoardOrLeave(player);
    return held == ItemId::Air ? UIElement::UseMobTame : UIElement::None;
}

// Relies on Offer having chosen the action: armour, saddle and food need an item, and the food
// must be in the table, since neither is checked here.
void Horse::Perform(UIElement action, Item* item, IPlayerController& player) {
    switch (action) {
        case UIElement::UseMobArmor: return PutOnArmor(*item, player);
        case UIElement::UseMobTame: return TryTame(player);
        case UIElement::UseMobFeed: Feed(*FoodOf(item->ItemId)); return UseUp(*item, player);
        case UIElement::UseMobSaddle:
            SetIsSaddled(true);
            ReportUse(*item, player);
            UseUp(*item, player);
            // Somebody may already be sitting on it bareback, and this gives that rider control at
            // once.
            return StartRide();
        default: return ToggleRider(player);
    }
}

void Horse::Feed(const Food& food) {
    Body().RestoreHealth(float(food.health));
    AddTemper(food.temper);
    // A foal only grows and leaves here, so food can't put it in love mode.
    if (!IsAdult()) return Grow(food.growth);
    if (food.breeds && HasOwner() && CanLove()) EnableLoveMode();
}

void Horse::AddTemper(int temper) {
    // Lowering the old value first keeps the sum from overflowing: at INT32_MAX - 2, adding 5 ends
    // at INT32_MAX. This needs a temper that isn't negative. There is no stop at 100.
    SetData(TamperEntry, std::min(Tamper(), INT32_MAX - temper) + temper);
}

void Horse::PutOnArmor(const Item& armor, IPlayerController& player) {
    // Read before SetArmor overwrites it, as the old piece goes back to the player outside a
    // creative world.
    const ItemId old = Armor();
    SetArmor(armor.ItemId);
    ReportUse(armor, player);
    UseUp(armor, player);
    if (old != ItemId::Air && !IsCreativeWorld())
        Helper::TakeItemToBackpack(player, ItemSet::GetItemClone(old, 0, 1), *Container);
}

void Horse::TryTame(IPlayerController& player) {
    // At 0 temper it can't give in. Each failure adds 5, so 30 becomes 35 for the next try, and
    // food raises it as well.
    const bool givesIn = RandomManager::Next(FullTemper) < Tamper();
    if (givesIn) {
        Body().OwnerId = player.PlayerOfflineId();
        SetCurHealth(MaxHealth());
        AddCreature(player.PlayerMob());
    } else {
        AddTemper(TemperOfFailedAttempt);
        // The player was never seated, so the throw is only a push that follows after a delay.
        _buckTask.Start(Pooled<LivingCreature>(&player.PlayerMob()));
        Body().AnimatorUser.SetTrigger(AnimProp::AttackId);
        Container->SoundsManager()->PlayHorseTameAttempt(Position());
    }
    FirebaseAnalyticsController::Instance().SendMobTame(Id(), nullptr,
                                                        givesIn ? ResultType::Success : ResultType::Fail);
}

Engine::Routine Horse::Buck(Pooled<LivingCreature> body) {
    co_yield BuckDelay;
    // The creature may be gone after the wait, so it is tested only now. The push does no damage
    // and points away from the horse.
    if (body && !body->InSoarState())
        body->ProduceImpact(0, body->Position() - Position(), nullptr, DamageType::None, nullptr);
}

// --- Riding

void Horse::SetRider(LivingCreature& rider) {
    // StartRide comes last because it returns at once without a rider, and Mount::SetRider is what
    // stores one.
    SetFlag(Rided, true);
    Mount::SetRider(rider);
    StartRide();
}

void Horse::StartRide() {
    if (!Rider() || !IsSaddled()) return;
    // Input from before the ride must not move the horse in its first frame.
    _reins = {};
    Body().AnimatorUser.SetBool(AnimProp::SaddledId, true);
    PlayRideAction();
}

// Stops the charge without going through Horse::JumpRelease, so getting off in the middle of a
// charge makes no leap. Mount::ResetRider plans the next action, by then without a rider.
void Horse::ResetRider() {
    SetFlag(Rided, false);
    Body().JumpRelease();
    Body().AnimatorUser.SetBool(AnimProp::SaddledId, false);
    Mount::ResetRider();
    StopJump();
}

void Horse::Move(Engine::Vector2 input) {
    // Normalising keeps a diagonal from being faster than straight ahead.
    if (IsSaddled()) _reins = input.Normalised();
}

float Horse::RunSpeedUp() const {
    // A player who reins back gets the plain speed, not the doubled one.
    const bool backs = HasPlayerDriver() && _reins.y < 0;
    return Rider() && IsSaddled() && !backs ? SaddledRunSpeed : 1;
}

CreatureAction::TickResult Horse::RideTick() {
    // A dead rider, or the horse's head under liquid, ends the ride. The next line then sees no
    // rider and breaks off the action.
    if (Rider() && (Rider()->IsDead() || MovementController().IsHeadInLiquid())) ResetRider();
    return Rider() ? CreatureAction::TickResult::Yield : CreatureAction::TickResult::Break;
}

void Horse::RideUpdate() {
    if (!Rider()) return;
    // The horse turns to where the rider looks, by way of a point 5 blocks out from its own
    // position.
    LookAtTarget(Position() + Rider()->Forward() * LookAhead);
    Body().Move(_reins, true);
    // Input counts for one frame, so the horse stops when Move is no longer called.
    _reins = {};
}

void Horse::Jump() {
    // Repeated calls while the key is held must not restart the charge.
    if (IsSaddled() && !_jumpTask.IsRunning()) _jumpTask.Start();
}

void Horse::JumpRelease() {
    if (IsSaddled() && _jumpTask.IsRunning()) {
        // A horse that is itself being carried leaves that vehicle before it leaps.
        if (Vehicle()) Vehicle()->RemoveCreature(Body());
        // The strength runs from 0 to 1, so the jump gets 1 to 2. It has to be read before
        // StopJump sets it back to 0.
        MovementController().Jump(1 + _jumpStrength);
    }
    Body().JumpRelease();
    StopJump();
}

void Horse::SetJumpStrength(float value) {
    value = Engine::Clamp01(value);
    // Listeners hear only of visible changes, and clamping first means that a full charge raises
    // no more events.
    if (Engine::Approximately(value, _jumpStrength)) return;
    _jumpStrength = value;
    JumpStrengthChanged.Raise(value);
}

// Who lets go too late gets less than the full strength.
Engine::Routine Horse::ChargeJump() {
    // Strength climbs until it reaches 1. From then on isCharging stays false and the strength
    // shrinks by a share each frame, down to HorseJumpFailedChargeValue. The loop has no end of
    // its own, so StopJump has to stop the task.
    for (bool isCharging = true;; isCharging &= !Engine::Approximately(_jumpStrength, 1)) {
        const float seconds = Engine::Clock::Delta();
        SetJumpStrength(isCharging ? _jumpStrength + Constants::HorseJumpChargeSpeed * seconds
                                   : std::max(Constants::HorseJumpFailedChargeValue,
                                              _jumpStrength * (1 - Constants::HorseJumpDischargeSpeed * seconds)));
        co_yield Engine::NextFrame;
    }
}

void Horse::StopJump() {
    // Stopped first, so that the task can't write a new strength after the reset.
    _jumpTask.Stop();
    SetJumpStrength(0);
}

// --- Its view

Engine::Vector3 Horse::Seat() const {
    const auto* view = dynamic_cast<const HorseGo*>(View());
    const Vector3 offset = view ? view->SaddleOffset() : Vector3::Zero;
    const Engine::Transform& bone = _saddleBone ? *_saddleBone : View()->GetTransform();
    // Moves along the bone's own axes, so the rider tilts with it. An offset of y 0.3 and z -0.1
    // gives 0.5 up and 0.1 back, while x is not used.
    return bone.Position() + bone.Up() * (SeatLift + offset.y) + bone.Forward() * offset.z;
}

void Horse::InitView() {
    SetArmor(Armor());
    SetMeshRendererVisibility(true, View(), true);
    Mount::InitView();
    // Looked up anew for each view, since a bone belongs to the view it was found in. Without the
    // bone, Seat uses the view's own transform.
    _saddleBone = View() ? FindBone(View()->GetTransform(), "SaddleBone") : nullptr;
}

void Horse::SetMeshRendererVisibility(bool value, EntityGo*, bool) {
    ShowPart(SaddleName, value && IsSaddled());
    ShowPart(ArmorName, value && Armor() != ItemId::Air);
    // The bag stays hidden whatever the value is.
    ShowPart(BagName(), false);
}

void Horse::SetLight(const ModelLight& light) {
    for (const char* part : {SaddleName, ArmorName, BagName()}) TintPart(part, light);
}

}  // namespace Vantor::Cubora
