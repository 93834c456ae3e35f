#pragma once

// Showdowns between players.
namespace LKAnalyticsManager {
void TrackOpponentLoadoutError(); // the server has sent an opponent in a skin that no table knows
}
