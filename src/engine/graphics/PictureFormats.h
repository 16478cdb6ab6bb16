#pragma once
#include <cstdint>
#include <vector>

#include "engine/graphics/Picture.h"

// Both formats are read by libraries that end a call with a jump, past all destructors. So whatever must be freed is a
// member of their wrappers, and no function between setjmp and the library has anything to destroy.
namespace Engine::PictureFormats {

// They throw std::runtime_error with the reason. Files come from strangers: no memory is taken for pixels before the
// size is checked, and none for what isn't shown.
Picture ReadPng(const std::vector<uint8_t>& file);
Picture ReadJpeg(const std::vector<uint8_t>& file);
// What DecodePicture accepts; throws otherwise.
void CheckSize(uint32_t width, uint32_t height);

}  // namespace Engine::PictureFormats
