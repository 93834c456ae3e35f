/*
 * Keeps the outcome of a match in the preferences across a restart, with the player's ID as the
 * value under one of two keys. Note writes it, and TellOfLastVisit shows it only if this run
 * hasn't noted one itself.
 */
#include "battle/results/UnseenResult.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Reset.h"
#include "engine/system/Preferences.h"
#include "ui/popups/Tell.h"

static constexpr const char* kWon = "UnseenVictoryOf";
static constexpr const char* kLost = "UnseenDefeatOf";

static bool s_isOfThisVisit = false; // whoever comes home from it has left on his own
static const OnReload s_reset([] { s_isOfThisVisit = false; });

void UnseenResult::Note(bool isVictory)
{
    // Removes the opposite outcome too, so that never both keys are set.
    Forget();
    s_isOfThisVisit = true;
    Preferences::SetText(isVictory ? kWon : kLost, PlayerInfoScript::Player().ID);
    Preferences::Save();
}

void UnseenResult::Forget()
{
    if (!Preferences::Has(kWon) && !Preferences::Has(kLost)) return;
    Preferences::Delete(kWon);
    Preferences::Delete(kLost);
    Preferences::Save();
}

void UnseenResult::TellOfLastVisit()
{
    const std::string& player = PlayerInfoScript::Player().ID; // another one may play here by now
    const bool hasWon = Preferences::GetText(kWon) == player, hasLost = Preferences::GetText(kLost) == player;
    // The keys go whether or not a message follows, so both must be read before this.
    Forget();
    if (!s_isOfThisVisit && (hasWon || hasLost)) Tell("!!UNSEEN_MATCH", hasWon ? "!!UNSEEN_MATCH_WON" : "!!UNSEEN_MATCH_LOST");
}
