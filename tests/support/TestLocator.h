#pragma once
#include "frame/services/EmptyLocator.h"

// In place of the game's locator for as long as it lives.
class TestLocator : public Vantor::Cubora::EmptyLocator {
public:
    TestLocator() { SetInstance(this); }
    ~TestLocator() override { SetInstance(nullptr); }
};
