#include <gtest/gtest.h>

#if __has_feature(undefined_behavior_sanitizer)
TEST(Toolchain, ReportsUndefinedBehaviour)
{
    EXPECT_DEATH(
        {
            volatile int largest = 2147483647;
            largest = largest + 1;
        },
        "signed integer overflow");
}
#endif
