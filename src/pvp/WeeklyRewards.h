#pragma once

// What past weeks of showdowns have earned. The server tells of it with its other answers; the hub hands it out.
namespace WeeklyRewards {
void ClaimAll(); // and shows what it was; does nothing when nothing waits
}
