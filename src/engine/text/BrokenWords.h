#pragma once

namespace Engine {

class TextLayout;

// Whether a word was too long for its line and goes on in the next.
bool BreaksAWord(const TextLayout& layout);

}  // namespace Engine
