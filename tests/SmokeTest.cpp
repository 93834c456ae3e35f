#include <gtest/gtest.h>

TEST(Toolchain, ReportsUndefinedBehaviour)
{
    EXPECT_DEATH(
        {
            volatile int largest = 2147483647;
            largest = largest + 1;
        },
        "signed integer overflow");
}
