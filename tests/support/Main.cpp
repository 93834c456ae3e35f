#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "engine/system/MachineClock.h"

#include <gmock/gmock.h>

#include <cstdlib>

// All tests begin on this Tuesday morning, whenever they run: they find the same events each time, and no hour, day or week ends meanwhile.
// Another moment: LARKSPUR_TESTS_AT=2027-01-31T23:59 ./test WORD
static const char* const kMoment = "2026-12-29T09:05";

// And each has the same luck, whichever tests the same program has played before: that depends on the number of cores.
struct SameLuck : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Random::Seed(1); }
};

int main(int argc, char** argv)
{
    const char* const chosen = std::getenv("LARKSPUR_TESTS_AT");
    MachineClock::Hold(DateTime::Parse(chosen ? chosen : kMoment).ToUnix() * 1'000'000);
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new SameLuck);
    return RUN_ALL_TESTS();
}
