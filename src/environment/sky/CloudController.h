#pragma once
#include <vector>

#include "engine/graphics/Renderer.h"
#include "environment/sky/SkyColors.h"
#include "shared/types/Vector2i.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class EnvironmentManager;

// The layer of clouds: flat pieces on a grid around the player that drift with a wind which turns once a day.
class CloudController : public Engine::Component {
public:
    static constexpr Engine::Color DayColor = SkyColors::Rgb(225, 225, 225);
    static constexpr Engine::Color NightColor = SkyColors::Rgb(23, 33, 45);
    static constexpr Engine::Color RainColor{0.1f, 0.1f, 0.1f};

    struct Wind {
        float Speed;                // blocks a second
        Engine::Vector3 Direction;  // shorter while it turns
    };
    static Wind WindAt(int64_t tickOfDay);

    void Fields(Engine::FieldList& fields) override;
    void Init(const ClientPlayerController* player, const EnvironmentManager* environment);
    void Processed(int64_t tickOfDay);

    // After the camera entered or left a liquid or the Nether.
    void UpdateRenderer();
    void OnDimentionChanged();

    Engine::Color Color() const { return _cloudMaterial->GetColor(); }
    void OnDuskInProgress(float progress) { TurnTowards({.IsNight = true, .IsRainy = Rains()}, progress); }
    void OnDownInProgress(float progress) { TurnTowards({.IsNight = false, .IsRainy = Rains()}, progress); }
    void OnNightHasStarted() { OnDuskInProgress(1); }
    void OnDayHasStarted() { OnDownInProgress(1); }
    // Once a frame while the player falls asleep.
    void FallAsleep();

private:
    using Cell = Orbweave::Vector2i;  // a corner of the grid, in blocks
    struct CloudInfo {
        Cell Place;
        Engine::Ref<Engine::MeshRenderer> Renderer;
    };
    // Both corners belong to it.
    struct Area {
        Cell Min, Max;
        bool Contains(Cell cell) const {
            return cell.x >= Min.x && cell.x <= Max.x && cell.z >= Min.z && cell.z <= Max.z;
        }
    };
    struct Mood {
        bool IsNight, IsRainy;
    };

    void OnInjectedGame();
    void OnUpdated();
    Engine::Ref<Engine::MeshRenderer> CreateCloud();
    void CorrectCloudOffset(float& offset, Cell step);
    void UpdateClouds();
    void RemoveCloudsOutside(const Area& reach);
    void AddMissingClouds(const Area& reach);
    void AddCloud(Cell cell);
    static bool Rains();
    void StartRainSky(int ticks);
    void EndRainSky(int ticks);
    void TurnTowards(Mood mood, float part);

    Engine::Ref<Engine::Material> _cloudMaterial;
    float _speedMultiplier = 1;
    float _cloudsDensity = 0.25f;
    float _thickness = 1;  // blocks

    const ClientPlayerController* _player = nullptr;
    const EnvironmentManager* _environment = nullptr;
    Engine::Vector3 _playerPos;
    Wind _wind{};
    Engine::Vector3 _offset;  // of the whole layer, within one cell
    std::vector<Engine::Ref<Engine::Mesh>> _cloudMeshes;
    std::vector<Engine::Ref<Engine::MeshRenderer>> _pool;
    std::vector<CloudInfo> _clouds;
    Area _seeded;  // its cells have had their chance of a cloud
};

}  // namespace Vantor::Cubora
