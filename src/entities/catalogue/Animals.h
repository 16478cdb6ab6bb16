/*
 * Declares four creature brains that take over CreatureBrains unchanged, constructors included, so
 * they differ from one another only as types that a factory can name.
 */
#pragma once
#include "engine/core/Event.h"
#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// The brains of beasts of prey.

class Lion : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Scorpion : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class PolarBear : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class GrizzlyBear : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

}  // namespace Vantor::Cubora
