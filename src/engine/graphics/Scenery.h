#pragma once
#include <vector>

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawDevice.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/OcclusionMap.h"
#include "engine/graphics/Renderer.h"

namespace Engine {

// Everything that can be seen, and how cameras get to draw it. For the engine's own use.
class Scenery {
public:
    static Scenery& Get();

    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void Add(Camera& camera) { _cameras.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(_cameras, &camera); }
    void Add(DrawList& list) { _lists.push_back(&list); }
    void Remove(DrawList& list) { std::erase(_lists, &list); }
    const std::vector<Camera*>& Cameras() const { return _cameras; }

    // All enabled cameras in their order, then what stands on the screen itself.
    void DrawFrame();
    void Draw(Camera& camera);
    // Finds and sorts what the camera sees; tells the number of draws.
    size_t Collect(const Camera& camera);

    void Open(DrawDevice* device, int width, int height);  // null: without graphics
    void Close();
    void SetFrameSize(int width, int height);
    const RenderTarget& Frame() const { return *_frame; }

    FogSettings fog;
    DrawCounts drawn;
    // Leaves out what is too far to tell from the air, lies behind solids or faces away. Off only to compare the
    // pictures.
    bool sparesUnseen = true;

private:
    struct Item {
        Renderer* renderer;  // with mesh and material, or a list
        Mesh* mesh;
        const Material* material;
        int subMesh;
        DrawList* list;
    };
    struct Place {
        uint64_t key;
        uint32_t item;
        bool operator<(const Place& o) const { return key != o.key ? key < o.key : item < o.item; }
    };
    struct InView {
        Renderer* renderer;
        Mesh* mesh;
        Box bounds;
        float distance;
        bool isHidden = false;
    };
    void FindHidden(const Camera& camera);
    void CollectRenderer(const InView& thing);
    void DrawItems(uint32_t layers);
    // How many of the next things differ in their place alone, and fit into one call.
    size_t CountAlike(size_t first) const;
    void DrawAlike(std::span<const Place> things);
    void DrawBatches(DrawList& list, uint32_t layers);
    void DrawScreen();
    void ShowBlur(class BlurEffect& blur, const RenderTarget& target);

    DrawDevice* _device = nullptr;
    std::vector<Renderer*> _renderers;
    std::vector<Camera*> _cameras, _cameraOrder;
    std::vector<DrawList*> _lists;
    Ref<RenderTarget> _frame;
    // Kept between frames, so that a frame needs no memory of its own.
    std::vector<InView> _inView;
    OcclusionMap _occlusion;
    std::optional<Vector3> _eye;  // of the camera that draws, if all its rays start there
    std::vector<Item> _items;
    std::vector<Place> _places;
    std::vector<Matrix4> _toWorld;
};

}  // namespace Engine
