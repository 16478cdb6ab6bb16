/*
 * Shows one item in the world and moves it. An object from the pool joins
 * ItemGOUpdater::ActiveItems, gets its container, model, light and shadow in Init, and gives up
 * handlers, movement and container when it goes back. Flights to a target and jumps run as
 * routines, one at a time, and tell listeners about new positions; a lower block position also
 * settles whether the item is in water. StopMovement raises _movement, and a routine that finds it
 * changed after a callback must leave without touching the state of its successor.
 */
#include "items/ItemGO.h"

#include "common/SceneCopies.h"
#include "common/Vector3Extension.h"
#include "engine/animation/Animator.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Renderer.h"
#include "entities/catalogue/Rocket.h"
#include "entities/views/Shadow.h"
#include "environment/DayNightTimeManager.h"
#include "environment/ISoundManager.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/Constants.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/Item.h"
#include "items/ItemGOUpdater.h"
#include "player/IPlayerController.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/render/IParticleManager.h"
#include "world/render/ItemMeshBuilder.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ItemGO);

namespace {

constexpr float UsualMeshScale = 0.25f, ToolMeshScale = 0.75f;
constexpr float ItemShadowWidth = 0.5f;
constexpr float LeastDistanceInFlight = 1;
// Below the view's place, of what lies: the model and its shadow.
constexpr float LyingDepth = 0.25f, ShadowDepth = 0.49f;

constexpr float UsualMoveSpeed = 7, MaxJumpSpeed = 15;
// No block is passed over in steps of this length.
constexpr float MaxStride = 0.3f;
constexpr float ArrivalSqrDistance = 0.1f;
// Limits the time one jump step may cover, so a slow frame moves the item by at most MaxJumpSpeed
// * MaxJumpStep.
constexpr float MaxJumpStep = 3 * Engine::Clock::FixedStep;
constexpr float HeadAboveFeet = 1.5f;

bool Glints(const Item& item) {
    return !item.ItemProperties.Enchantment.Enchantments.empty() ||
           (item.ItemId == ItemId::Arrow && item.ItemProperties.Potion.PotionType != PotionType::None);
}

}  // namespace

ItemGO::ItemGO() = default;
ItemGO::~ItemGO() = default;

void ItemGO::Fields(Engine::FieldList& fields) {
    fields("meshRenderer", _meshRenderer)("meshTr", _meshTr)("animator", _animator)("blockMaterial", _blockMaterial);
    fields("FireParticleSystem", FireParticleSystem);
}

Engine::MeshRenderer& ItemGO::Mesh() const {
    return *_meshRenderer;
}

Engine::Transform& ItemGO::MeshTr() const {
    return *_meshTr;
}

// --- In and out of the pool

void ItemGO::OnGetFromPool() {
    _lastLight.reset();
    GetObject().SetActive(true);
    // OnPutToPool and OnDestroy both take this entry out again; otherwise the list would keep an
    // item that is no longer in use.
    ItemGOUpdater::ActiveItems.push_back(this);
}

void ItemGO::OnPutToPool() {
    std::erase(ItemGOUpdater::ActiveItems, this);
    StopMovement();
    _container = nullptr;
    // Handlers belong to one use of the object; left in place they would also be called for the
    // next item it shows.
    OnPositionChanged.Clear();
    OnBlockPositionChanged.Clear();
    GetTransform().SetLocalRotation(Engine::Quat::Identity);
    if (_meshTr) {
        _meshTr->SetLocalPosition({});
        // Init sets a scale only for tools and missiles, so the other models rely on the size
        // restored here.
        _meshTr->SetLocalScale(Vector3::One * UsualMeshScale);
        _meshTr->SetLocalRotation(Engine::Quat::Identity);
    }
    const IServiceLocator* locator = IServiceLocator::Instance();
    if (const WorldObjects* objects = locator ? locator->WorldObjects().Get() : nullptr)
        GetTransform().SetParent(&objects->DroppableItemsContainer->GetTransform(), false);
    GetObject().SetActive(false);
}

void ItemGO::OnDestroy() {
    StopMovement();
    std::erase(ItemGOUpdater::ActiveItems, this);
}

void ItemGO::Dispose() {
    // The work is handed to the main thread; the Ref tells whether the object was destroyed before
    // its turn came.
    InvokeInMainThread([self = Engine::Ref(this)] {
        if (!self) return;
        self->StopMovement();
        self->StopAllRoutines();
        IServiceLocator::Current().PoolManager()->Put(self.Get());
    });
}

// --- Looks

void ItemGO::Init(IServiceLocator& container, Vector3 position, const Item& item, ItemViewOptions options) {
    // Has to be set before ShowModel, UpdateLightBySurround and ShowShadow, which all read it; the
    // position likewise must stand before the light is taken from the cells around it.
    _container = &container;
    _moveSpeed = UsualMoveSpeed;
    _initFrame = Engine::Clock::Frame();
    _lightCell = {};
    _previousBlockPos = _currentBlockPos = RoundToV3i(position);
    GetTransform().SetPosition(position);

    const MeshType type = ShowModel(item, options.frameDirection);
    const bool isMissile = Is::OneOf(item.ItemId, ItemId::Arrow, ItemId::Trident, ItemId::Rocket);
    // Tested before the tool case, so a missile outside a frame has full size whatever its mesh
    // type.
    if (isMissile && options.frameDirection == Direction::None) {
        _meshTr->SetLocalScale(Vector3::One);
    } else if (type == MeshType::Tool) {
        _meshTr->SetLocalScale(Vector3::One * ToolMeshScale);
    }
    UpdateLightBySurround();
    ShowShadow(options);
    SetLying(false);
    SetFlying(false);
    RotateAnim(options.rotate);
    FireParticleSystem->SetActive(false);
}

MeshType ItemGO::ShowModel(const Item& item, Direction frameDirection) {
    ItemMeshBuilder& builder = *_container->ItemMeshBuilder();
    ItemMeshBuilder::Model model =
        frameDirection == Direction::None ? builder.GetMesh(&item) : builder.GetMeshForItemFrame(&item, frameDirection);
    const bool isBlock = model.Type == MeshType::Block;
    _meshRenderer->SetMesh(model.Mesh);
    _meshRenderer->SetMaterials(isBlock ? std::vector{BlockMaterial()} : std::move(model.Materials));

    const ShaderBox& shaders = _container->WorldObjects()->Shaders;
    const bool keepsShader = isBlock || model.Type == MeshType::Furniture || model.Type == MeshType::Entity;
    ColorId dye;
    for (const auto& material : _meshRenderer->OwnMaterials()) {
        if (!material) continue;
        // The glint comes first and replaces even the shader of blocks, furniture and entities,
        // which otherwise keep their own.
        if (Glints(item)) {
            material->SetShader(isBlock ? shaders.ArmorEnchanted : shaders.HandItemOpaqueEnchanted);
            material->SetTexture(Constants::EnchantTexPropId, shaders.EnchantTex);
        } else if (!keepsShader) {
            material->SetShader(shaders.HandItemOpaque);
        }
        if (item.ItemId == ItemId::Rocket && Rocket::RocketDecorToColorId(item.DecorId, dye))
            material->SetColor(Constants::ColorizerColorPropId, Helper::ToColor32(dye));
    }
    return model.Type;
}

// With the pictures that the world is shown in.
Engine::Ref<Engine::Material> ItemGO::BlockMaterial() const {
    const auto material = _blockMaterial->Copy();
    material->SetMainTexture(_container->WorldObjects()->ChunkletMaterial(0, false)->MainTexture());
    return material;
}

void ItemGO::ShowShadow(ItemViewOptions options) {
    const bool isShown = options.shadow && options.frameDirection == Direction::None && !IsSlowDevice();
    // The shadow is made at the first need and stays a child for later uses of the object;
    // afterwards it is only switched on and off.
    if (isShown && !_shadow) {
        _shadow = Helper::AddChild(&GetTransform(), *_container->WorldObjects()->Shadow)->GetComponent<Shadow>();
        _shadow->SetScale(ItemShadowWidth, ItemShadowWidth, false);
        _shadow->GetTransform().SetLocalPosition(Vector3::Down * ShadowDepth);
    }
    _wantsShadow = isShown;
    _isInWater = _sharesShadow = false;
    UpdateShadow();
}

void ItemGO::SetSharesShadow(bool shares) {
    if (std::exchange(_sharesShadow, shares) != shares) UpdateShadow();
}

void ItemGO::UpdateShadow() {
    if (_shadow) _shadow->GetObject().SetActive(WantsShadow() && !_sharesShadow);
}

void ItemGO::RotateAnim(bool rotate) {
    _animator->SetEnabled(rotate);
    if (rotate) return;
    Engine::Transform& turning = *_meshTr->Parent();
    turning.SetLocalPosition({});
    turning.SetLocalRotation(Engine::Quat::Identity);
}

void ItemGO::SetLying(bool lying) {
    _animator->GetTransform().SetLocalPosition(Vector3::Down * (lying ? LyingDepth : 0));
    _isLying = lying;
    if (lying) SetFlying(false);
    UpdateShadow();
}

void ItemGO::SetFlying(bool flying) {
    if (_meshRenderer) _meshRenderer->SetLeastDistance(flying ? LeastDistanceInFlight : 0);
}

void ItemGO::MakeAsDrop() {
    InvokeInMainThread([self = Engine::Ref(this)] {
        if (!self) return;
        self->_meshTr->SetLocalScale(Vector3::One);
        self->RotateAnim(true);
    });
}

void ItemGO::ChangeSizeTo(float duration, float targetSize, float startSize) {
    if (GetObject().ActiveInHierarchy()) StartRoutine(ChangeSizeCor(duration, targetSize, startSize));
}

// Sizes follow the share of time passed: from 0.5 to 1 over 2 seconds, the size is 0.75 after one
// second. The loop may end short of the target, so it is set exactly at the end, which also covers
// a duration of zero.
Engine::Routine ItemGO::ChangeSizeCor(float duration, float targetSize, float startSize) {
    const float start = Engine::Clock::Now();
    while (Engine::Clock::Now() - start < duration) {
        const float size = Engine::Lerp(startSize, targetSize, (Engine::Clock::Now() - start) / duration);
        MeshTr().SetLocalScale(Vector3::One * size);
        co_yield Engine::NextFrame;
    }
    MeshTr().SetLocalScale(Vector3::One * targetSize);
}

// --- Light

bool ItemGO::IsSlowDevice() const {
    return _container->GameSettings()->GetPerformance() <= DevicePerformance::Low;
}

void ItemGO::UpdateCore() {
    if (!_container) return;
    // The light of a block that was just dug takes some frames to come; until then that around it stands in.
    const int frames = Engine::Clock::Frame() - _initFrame;
    // Frame 1 looks around once more, frame 2 changes nothing, and from frame 3 the item's own
    // cell counts.
    if (frames == 1) UpdateLightBySurround();
    if (frames > 2) UpdateLight();
}

void ItemGO::SetLight(const ModelLight& light) {
    // Materials are touched only when the light differs from the last; clearing _lastLight forces
    // the next call through.
    if (std::exchange(_lastLight, light) == light) return;
    for (const auto& material : _meshRenderer->OwnMaterials())
        if (material) material->SetColor(light.Tint);
}

void ItemGO::UpdateLightBySurround() {
    const Vector3i cell = RoundToV3i(GetTransform().Position());
    ModelLight brightest;
    for (Vector3i side : Vector3i::Directions6) {
        const VoxelPtr neighbour(*_container, cell + side);
        if (neighbour.HasValue())
            brightest = std::ranges::max(brightest, VisualLightOf(neighbour, *_container), {}, &ModelLight::Level);
    }
    _lastLight.reset();  // the materials may be new
    SetLight(brightest);
}

void ItemGO::UpdateLight() {
    if (IsSlowDevice()) return SetLight(ModelLight::OfSky(_container->DayNightTime()->SkyLightLevelNormalized()));
    const Vector3i cell = RoundToV3i(GetTransform().Position());
    // The cell is looked up again only after a move or while its chunk is not stable, which saves
    // the search on other frames.
    if (cell != _lastPos || !IsStable(_lightCell.Chunk())) {
        _lastPos = cell;
        _lightCell = VoxelPtr(*_container, cell);
        if (Is::Liquid(_lightCell.BlockData().ItemId())) _lightCell.GoUp();
    }
    if (IsStable(_lightCell.Chunk())) SetLight(VisualLightOf(_lightCell, *_container));
}

// --- Movements

void ItemGO::MoveTo(Vector3 targetPos, Callback onPositionChange, Callback onMoveFinish, float speed) {
    // Stays in force for later movements until Init sets the usual speed again; zero or less keeps
    // the present one.
    if (speed > 0) _moveSpeed = speed;
    MoveTo(MoveToCor([targetPos] { return targetPos; }, std::move(onPositionChange), std::move(onMoveFinish)));
}

void ItemGO::MoveTo(IPlayerController& player, Callback onPositionChange, Callback onMoveFinish, float speed) {
    if (speed > 0) _moveSpeed = speed;
    // Read anew at every step, so the item follows a moving player, who must outlive the movement
    // because only a reference is kept.
    auto head = [&player] { return Utils::ToV3(player.CurrentPosWorld()) + Vector3::Up * HeadAboveFeet; };
    MoveTo(MoveToCor(head, std::move(onPositionChange), std::move(onMoveFinish)));
}

void ItemGO::Jump(Vector3 dir, Callback onPositionChange, Callback onMoveFinish, float speed, float gravity) {
    MoveTo(JumpCor(dir, speed > 0 ? speed : _moveSpeed, std::move(onPositionChange), std::move(onMoveFinish), gravity));
}

void ItemGO::MoveTo(Engine::Routine routine) {
    InvokeInMainThread([self = Engine::Ref(this), routine] {
        if (!self) return;
        self->StopMovement();
        // The old movement is stopped even when the object is inactive; the new one is then
        // dropped and its onMoveFinish is not called.
        if (!self->GetObject().ActiveInHierarchy()) return;
        self->_moveCor = routine;
        self->StartRoutine(routine);
    });
}

void ItemGO::StopMovement() {
    // Raised even when nothing runs, so a routine whose callback led here sees the change and ends
    // itself.
    _movement++;
    if (const Engine::Routine running = std::exchange(_moveCor, {})) StopRoutine(running);
}

// The callback may start the next one.
void ItemGO::FinishMovement(const Callback& onMoveFinish) {
    // Cleared before the callback: a movement started there would otherwise try to stop the
    // routine it is called from, and clearing afterwards could lose the new handle.
    _moveCor = {};
    if (onMoveFinish) onMoveFinish();
}

BlockData ItemGO::BlockAt(Vector3i cell) const {
    IWorld& world = *_container->World();
    // Cells at or above the chunk height are not asked of the world; they count as air over a
    // stable chunk and as void otherwise.
    if (cell.y < Chunk::SIZE_Y) return world.GetBlockData(cell);
    return IsStable(world.GetChunk(BlockHelper::WorldToChunkPosition(cell))) ? BlockDatas::AirBlock
                                                                             : BlockDatas::VoidBlock;
}

Engine::Routine ItemGO::MoveToCor(std::function<Vector3()> target, Callback onPositionChange, Callback onMoveFinish) {
    const uint32_t movement = _movement;
    Engine::Transform& place = GetTransform();
    _previousBlockPos = _currentBlockPos = RoundToV3i(place.Position());
    while (SquareDistanceTo(place.Position(), target()) >= ArrivalSqrDistance) {
        const Stride stride = StrideTowards(target, onPositionChange);
        if (stride == Stride::Replaced) co_return;
        RaisePositionChanged();
        if (movement != _movement) co_return;
        if (stride == Stride::Blocked) co_return FinishMovement(onMoveFinish);
        co_yield Engine::NextFrame;
    }
    // The loop stops within about 0.32 of the target, so the rest of the way is closed here, one
    // frame before the finish callback.
    place.SetPosition(target());
    co_yield Engine::NextFrame;
    FinishMovement(onMoveFinish);
}

// One frame's way.
ItemGO::Stride ItemGO::StrideTowards(const std::function<Vector3()>& target, const Callback& onPositionChange) {
    const uint32_t movement = _movement;
    Engine::Transform& place = GetTransform();
    _previousBlockPos = _currentBlockPos;
    BlockData around = BlockAt(_currentBlockPos);
    for (float left = Engine::Clock::Delta(); left > 0;) {
        const float speed =
            around.ItemId() == ItemId::Cobweb ? _moveSpeed / Constants::COBWEB_SLOW_DOWN_COEF : _moveSpeed;
        // At speed 7 a full stride takes 0.3 / 7, about 0.043 seconds, so a frame of 0.1 seconds
        // is split into two full strides and a shorter third. A cobweb changes the speed and so
        // the time, but not the longest stride.
        const float seconds = std::min(left, MaxStride / speed);
        left -= seconds;
        place.SetPosition(Engine::MoveTowards(place.Position(), target(), seconds * speed));
        const Vector3i cell = RoundToV3i(place.Position());
        if (cell == _currentBlockPos) continue;

        const BlockData entered = BlockAt(cell);
        // Only the step from a free block into a collider is refused, so an item that is already
        // inside one can still move out. It is set back to the last free cell, which
        // _currentBlockPos still names.
        if (BlockOf(entered).IsCollider() && !BlockOf(around).IsCollider()) {
            place.SetPosition(Utils::ToV3(_currentBlockPos));
            return Stride::Blocked;
        }
        around = entered;
        _previousBlockPos = std::exchange(_currentBlockPos, cell);
        // Called once for each cell entered, possibly several times in a frame, whereas the events
        // are raised after the whole frame's way.
        if (onPositionChange) onPositionChange();
        if (movement != _movement) return Stride::Replaced;
    }
    return Stride::Free;
}

Engine::Routine ItemGO::JumpCor(Vector3 dir, float speed, Callback onPositionChange, Callback onMoveFinish,
                                float gravity) {
    const uint32_t movement = _movement;
    Vector3 velocity = dir * speed, position = GetTransform().Position();
    while (true) {
        const float seconds = std::min(Engine::Clock::Delta(), MaxJumpStep);
        const Vector3 pull = Vector3::Down * (seconds * gravity);
        // Moving from zero towards the velocity keeps its direction and caps its length: a fall at
        // 20 becomes one at 15.
        velocity = Engine::MoveTowards(Vector3::Zero, velocity + pull, MaxJumpSpeed);
        _previousBlockPos = RoundToV3i(position);
        position += velocity * seconds;
        _currentBlockPos = RoundToV3i(position);

        // Where the next step would lead at the same frame length; checking it too stops the item
        // before it enters a collider.
        const Vector3i ahead = RoundToV3i(position + (velocity + pull) * seconds);
        auto runsInto = [&](Vector3i from, Vector3i to) { return from != to && BlockOf(BlockAt(to)).IsCollider(); };
        if (runsInto(_previousBlockPos, _currentBlockPos) || runsInto(_currentBlockPos, ahead)) {
            // The new position is given up: the transform keeps last frame's place, and equal
            // cells make RaisePositionChanged raise only OnPositionChanged.
            _currentBlockPos = _previousBlockPos;
            RaisePositionChanged();
            if (movement == _movement) FinishMovement(onMoveFinish);
            co_return;
        }
        GetTransform().SetPosition(position);
        if (onPositionChange) onPositionChange();
        if (movement != _movement) co_return;
        RaisePositionChanged();
        co_yield Engine::NextFrame;
    }
}

void ItemGO::RaisePositionChanged() {
    if (_currentBlockPos != _previousBlockPos) {
        CheckWater();
        OnBlockPositionChanged.Raise();
    }
    OnPositionChanged.Raise();
}

void ItemGO::CheckWater() {
    // Only a way downwards is examined; moving level or up leaves _isInWater as it was.
    if (_currentBlockPos.y >= _previousBlockPos.y) return;
    _isInWater = Helper::IsWaterId(BlockAt(_currentBlockPos).ItemId());
    UpdateShadow();
    // A splash belongs to the surface: falling from air at 64 into water at 63 makes one at height
    // 63, falling on into water at 62 makes none.
    if (!_isInWater || Helper::IsWaterId(BlockAt(_previousBlockPos).ItemId())) return;
    const Vector3 mesh = MeshTr().Position();
    const Vector3 splash(mesh.x, static_cast<float>(_currentBlockPos.y), mesh.z);
    _container->ParticleManager()->ShowWaterSplash(splash);
    _container->SoundsManager()->PlayItemSplash(splash);
}

}  // namespace Vantor::Cubora
