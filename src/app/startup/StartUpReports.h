#pragma once
#include <string>

// What the start-up screen tells the analytics about the player's way into the game.
class StartUpReports {
public:
    static void GameLoad();        // on an installation that has not yet reached the game
    static void AutomaticLogin();  // the server knew the player of a new installation
    static void RestoredAccount(); // the player signed in to an earlier account
};

// What the start tells: its phases, its failures.
namespace LKAnalyticsManager {
void ReportStartupTime(const std::string& label); // since the label before; off the main thread it does nothing
void TrackExceptionEvent(const std::string& condition, const std::string& stack, const std::string& location = {});
void TrackPlayerLogEvent(const std::string& log, const std::string& location); // what the makers have asked a player for
void TrackHardQuitEvent(const std::string& info);
void TrackFirstStepFTUE(const std::string& step);
void TrackConnect(const std::string& connection);
void TrackFacebookConnect(const std::string& id, const std::string& mail);
void TrackStartupBPProcessingEvent(const std::string& detail, int64_t bytes);
void TrackStartupTimingEvent(
    const std::string& phase, double start, double duration, double total, const std::string& size, const std::string& unfinished);
} // namespace LKAnalyticsManager
