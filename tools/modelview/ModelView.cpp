// Draws a model in its poses, so that whoever works on it sees what players will see.
//
//   modelview ASSETS TEMPLATE[,TEMPLATE ...] PICTURE [STATE ...]
//
// A template "BUNDLE:NAME" lies in a bundle. One template is shown in each state at five times, from the front and from
// behind; several make a sheet, with each state at its most telling moment. "+" as a state shows the hidden parts too.
#include <cstdio>
#include <filesystem>
#include <sstream>

#include "engine/animation/Animator.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/resources/Bundle.h"

using namespace Engine;

// Splits "BUNDLE:NAME" at the first colon; a name without a colon is loaded straight from the
// assets. Gives null when the bundle can't be opened, which main reports as a missing template.
static Ref<SceneObject> Find(const std::string& assets, const std::string& name) {
    size_t colon = name.find(':');
    if (colon == std::string::npos) return Assets::Load<SceneObject>(name);
    static Ref<Bundle> bundle = Bundle::Open(assets + "/StreamingAssets/" + name.substr(0, colon));
    return bundle ? bundle->Load<SceneObject>(name.substr(colon + 1)) : nullptr;
}

namespace {

constexpr int Columns = 10, CellPixels = 200;
constexpr float FromFront = 145, FromBehind = -35;

struct Cell {
    Ref<SceneObject> model;
    std::string state;
    float time, yaw;
};

// Adds exactly Columns cells, so that one state fills one row once ShowAll lays the cells out by
// index. The five times are 0.001, 0.201, 0.401, 0.601 and 0.801, and the second half repeats them
// from the opposite side, 180 degrees round.
void AddCourse(std::vector<Cell>& cells, const Ref<SceneObject>& model, const std::string& state) {
    constexpr int Times = Columns / 2;
    for (int column = 0; column < Columns; column++)
        cells.push_back(
            {model, state, float(column % Times) / Times + 0.001f, column < Times ? FromFront : FromBehind});
}

void AddMoment(std::vector<Cell>& cells, const Ref<SceneObject>& model, const std::string& state) {
    // The fall of "Dead" is shown just before its end, a walk or rest at its start, and other
    // states about a third of the way through.
    const float time = state == "Dead" ? 0.99f : state == "Walk" || state == "Idle" ? 0.001f : 0.35f;
    cells.push_back({model, state, time, state == "Walk" ? 100 : state == "+" ? FromBehind : FromFront});
}

// A cell is one unit wide, and its model is scaled to fit.
void Show(const Cell& cell, Vector3 middle) {
    auto copy = Instantiate(*cell.model, {}, Quat::Identity);
    // Takes in the hidden renderers as well, since "+" switches them on below. The first one gives
    // the measure for the fit, so a model needs at least one renderer.
    const auto parts = copy->GetComponentsInChildren<MeshRenderer>(true);
    const Box box = parts.at(0)->GetMesh()->Bounds();
    if (Transform* size = copy->GetTransform().Find("Size")) size->SetLocalScale(Vector3::One);
    // The extents are half sizes, so the longest side comes to 0.78 of a cell whatever the model's
    // size: extents of 0.8 give a scale of 0.4875, and 1.6 * 0.4875 = 0.78.
    const float scale = 0.39f / std::max({box.extents.x, box.extents.y, box.extents.z});
    const Quat turn = Quat::Euler(0, cell.yaw, 0);
    copy->GetTransform().SetLocalScale(Vector3::One * scale);
    copy->GetTransform().SetRotation(turn);
    copy->GetTransform().SetPosition(middle - turn * box.centre * scale);
    if (cell.state == "+")
        for (const auto& part : parts) part->SetEnabled(true);
    if (auto animator = copy->GetComponentInChildren<Animator>()) {
        animator->SetAlwaysAnimate(true);
        animator->Play(cell.state, 0, cell.time);
    }
}

void ShowAll(const std::vector<Cell>& cells, int rows) {
    auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->SetOrthographic(true);
    camera->SetBackground(Color32(126, 182, 214));
    camera->SetOrthographicSize(float(rows) / 2);
    Transform& eye = camera->GetTransform();
    eye.SetEulerAngles({14, 0, 0});
    eye.SetPosition(eye.Forward() * -50);
    // The grid is laid along the camera's own right and up, so it stays square to the picture
    // although the camera is tilted. With two rows the heights are 0.5 and -0.5; the columns run
    // from -4.5 to 4.5.
    for (int i = 0; i < int(cells.size()); i++)
        Show(cells[i], eye.Right() * (float(i % Columns) - float(Columns - 1) / 2) +
                           eye.Up() * (float(rows - 1) / 2 - float(i / Columns)));
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) return std::fprintf(stderr, "modelview ASSETS TEMPLATE[,TEMPLATE ...] PICTURE [STATE ...]\n"), 2;
    std::vector<std::string> states(arguments + 4, arguments + count), names;
    if (states.empty()) states = {"Idle", "Walk", "Attack", "Dead", "+"};
    std::istringstream list(arguments[2]);
    for (std::string name; std::getline(list, name, ',');) names.push_back(name);
    // One template takes a row for each state. Several share rows, rounded up: 3 templates in 5
    // states are 15 cells, so 2 rows.
    const int rows = int(names.size() == 1 ? states.size() : (names.size() * states.size() + Columns - 1) / Columns);

    Options options;
    options.mode = RunMode::Offscreen;
    options.width = Columns * CellPixels;
    options.height = rows * CellPixels;
    options.assets = arguments[1];
    options.data = (std::filesystem::temp_directory_path() / "ironholm-modelview").string();
    Start(options);
    std::vector<Cell> cells;
    bool done = true;
    for (const std::string& name : names) {
        const auto model = Find(arguments[1], name);
        if (!model) {
            // The other templates are still drawn and close the gap, but the exit code will be 1.
            std::fprintf(stderr, "No template %s\n", name.c_str());
            done = false;
            continue;
        }
        for (const std::string& state : states) (names.size() == 1 ? AddCourse : AddMoment)(cells, model, state);
    }
    ShowAll(cells, rows);
    Step(0);
    done &= SaveScreenshot(arguments[3]);
    // Lets go of the models before the engine that loaded them stops.
    cells.clear();
    Stop();
    return done ? 0 : 1;
}
