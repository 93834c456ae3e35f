#pragma once
#include <cstdint>
#include <string>

// Game and server live by one clock, which the test moves: to see a phase end while the player looks on.
//
//     const SharedClock clock;
//     clock.GoNear("FactionWars.EndTime", 5);
//     game.Seconds(10);
class SharedClock {
public:
    SharedClock(); // begins with the machine's time
    ~SharedClock();

    // Without a shared clock: the server's goes as fast as the game's, from the machine's time on. Then nobody gets well, and nothing
    // runs out, because the machine was busy.
    static void LetServerKeepTime(bool keeps);

    static void Set(int64_t microseconds); // since 1970
    static void GoAhead(double hours);
    static void SetDeviceAhead(double seconds); // of the server, as when somebody has set it wrong; 0 sets it right
    // So many seconds before what comes next in a column, or before "2027-01-03T22:00". Phases change on the hour.
    static void GoNear(const std::string& moment, double seconds);
};
