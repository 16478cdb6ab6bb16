#include "common/CollectionsExtension.h"

#include <gtest/gtest.h>

using namespace Vantor::Cubora;

TEST(CollectionsExtension, AnEmptyStackGivesNothing) {
    std::stack<int> stack({7});
    int value = 0;
    EXPECT_TRUE(TryPop(stack, value));
    EXPECT_EQ(value, 7);
    EXPECT_FALSE(TryPop(stack, value));
    EXPECT_EQ(value, 0);
}
