/*
 * Loads a mesh by its resource name, moves each vertex by the given place and a fixed lowering,
 * and prints the points to standard output as lines of code.
 */
#include "tools/scenes/MeshVertices.h"

#include <fmt/format.h>

#include "engine/graphics/Mesh.h"
#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

std::string MeshVertices::Text(const Engine::Mesh& mesh, Engine::Vector3 place) {
    constexpr Engine::Vector3 Lower{0, -0.3125f, 0};
    std::string text;
    for (const Engine::Vector3 vertex : mesh.Vertices()) {
        const Engine::Vector3 point = vertex + place + Lower;
        text += fmt::format("new Vector3({:.5f}f, {:.5f}f, {:.5f}f),\n", point.x, point.y, point.z);
    }
    return text;
}

void MeshVertices::Run(const std::vector<std::string>& arguments) {
    const auto mesh = Engine::Assets::Load<Engine::Mesh>(arguments[0]);
    if (!mesh) throw std::runtime_error("There is no mesh " + arguments[0]);
    Engine::Vector3 place;
    // The place counts only when three coordinates follow the name; a vertex at y 1 placed at y 2
    // then prints as 2.68750.
    if (arguments.size() == 4) place = {std::stof(arguments[1]), std::stof(arguments[2]), std::stof(arguments[3])};
    std::fputs(Text(*mesh, place).c_str(), stdout);
}

}  // namespace Vantor::Cubora
