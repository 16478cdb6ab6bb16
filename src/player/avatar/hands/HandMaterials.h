#pragma once
#include "engine/graphics/Renderer.h"

namespace Vantor::Cubora {

class Item;
struct ModelLight;
struct ShaderBox;

// What all things in hands do to their materials; each renderer has its own.
namespace HandMaterials {

const ShaderBox& Shaders();
bool IsEnchanted(const Item* item);
bool HasPotion(const Item* item);
Engine::Ref<Engine::Shader> Opaque(bool glints);

// Gives it the shader, ready to glint.
void Dress(Engine::Renderer& renderer, const Engine::Ref<Engine::Shader>& shader);
void SetQueue(Engine::Renderer& renderer, int queue);
void Light(Engine::Renderer& renderer, const ModelLight& light);
// Besides its light; white is none.
void Tint(Engine::Renderer& renderer, Engine::Color color);
void ColourRocket(Engine::Renderer& renderer, const Item& rocket);

}  // namespace HandMaterials

}  // namespace Vantor::Cubora
