#pragma once
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

namespace Engine {
class Mesh;
}

namespace Vantor::Cubora::MeshVertices {

// The vertices of a mesh that stands there, as lines of code for the boxes of blocks, which begin lower by 5/16.
std::string Text(const Engine::Mesh& mesh, Engine::Vector3 place);

// The developers' command: a mesh among the resources, and its place.
void Run(const std::vector<std::string>& arguments);

}  // namespace Vantor::Cubora::MeshVertices
