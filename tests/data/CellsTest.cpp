/*
 * Checks that ReadUtcDate gives one instant for a cell without a zone, with Z or with an offset:
 * 04:00 at -08:00 is 12:00 UTC.
 */
#include "data/Cells.h"
#include "engine/system/Clock.h"
#include "tests/support/TestRun.h"

TEST(Cells, ADateIsTheSameInstantInEveryZoneOfTheDevice)
{
    TestRun run;
    Clock::SetZoneOffset(2 * 3600);
    const int64_t noon = DateTime(2024, 3, 6, 12, 0, 0, Zone::Utc).ToUnix();
    for (const char* cell : {"2024-03-06 12:00:00", "2024-03-06T12:00:00Z", "2024-03-06T04:00:00-08:00"})
        EXPECT_EQ(ReadUtcDate(cell).value().ToUnix(), noon) << cell;
    EXPECT_FALSE(ReadUtcDate("soon"));
}
