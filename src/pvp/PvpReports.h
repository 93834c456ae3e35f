#pragma once

class FightCard;

// Showdowns between players, and fight cards.
namespace LKAnalyticsManager {
void TrackOpponentLoadoutError();                                  // the server has sent an opponent in a skin that no table knows
void TrackFightCardJoined(const FightCard& card, bool isAutofill); // and each of its line-up
void TrackFightCardOver(const FightCard& card, bool isQuit);
}
