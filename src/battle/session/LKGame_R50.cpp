/*
 * Answers questions about the running battle: who fights, what kind of match it is and whether the
 * player may move. Combatants are found through two lists with different numbering, Players for
 * the ring and AllPlayers for the whole line-ups, and a bad index yields null instead of failing.
 * The kind of match is read from the active quest at each call, so nothing here has to be kept in
 * step with it. Input depends on the game state that the turn code sets.
 */
#include "battle/session/LKGame_R50.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/SpecialMatchTypeMethods.h"
#include "campaign/QuestData.h"
#include "engine/core/Reset.h"
#include "engine/system/Clock.h"
#include "tutorial/NewbieModularFTUEController.h"

// Being static, the flag outlives the battle that set it; left at true, it would block input in
// the next one.
static const OnReload s_reset([] { LKGame_R50::tutorialPause = false; });

DESCRIBE(LKGame_R50)
{
    SCENE("BattleScene_R50");
    HOLDS(tagSwitchCallback)
}

// ---- Combatants

Ptr<PlayerState> LKGame_R50::InRing(PlayerType side) { return HasInstance() ? Instance()->GetPlayer(side) : nullptr; }
Ptr<PlayerState> LKGame_R50::Playing() { return HasInstance() ? Instance()->currentPlayer : nullptr; }

Ptr<PlayerState> LKGame_R50::GetPlayerInRing(int index) const
{
    return index >= 0 && index < Players.Count() ? Players[size_t(index)] : nullptr;
}

// Beware of the overload: a PlayerType looks in the ring, an int in AllPlayers. In a tag match of
// two, GetPlayer(PlayerType::Opponent) is the opponent in the ring, but GetPlayer(1) is the user's
// second wrestler.
Ptr<PlayerState> LKGame_R50::GetPlayer(int allPlayersIndex) const
{
    return allPlayersIndex >= 0 && allPlayersIndex < AllPlayers.Count() ? AllPlayers[size_t(allPlayersIndex)] : nullptr;
}

// The minus sign on a PlayerType gives the other side.
Ptr<PlayerState> LKGame_R50::OpponentPlayer() const { return currentPlayer ? GetPlayer(-currentPlayer->Type) : nullptr; }

int LKGame_R50::GetCurrentPlayerIndex() const { return currentPlayer ? AllPlayers.IndexOf(currentPlayer) : -1; }

Ptr<AbilityState> LKGame_R50::GetAbilityState(int slot) const
{
    return currentPlayer && slot >= 0 && slot < currentPlayer->AbilitySet.Count() ? currentPlayer->AbilitySet[size_t(slot)] : nullptr;
}

int LKGame_R50::GetAbilitySlotIndex(const Ptr<AbilityState>& move, const Ptr<PlayerState>& combatant)
{
    return move && combatant ? combatant->AbilitySet.IndexOf(move) : -1;
}

bool LKGame_R50::IsPlayerAlive() const
{
    const Ptr<PlayerState> user = GetPlayer(PlayerType::User);
    // Shield does not count here, unlike in the pin checks, which use HPAndShield.
    return user && user->HP() > 0;
}

// The battle server plays the other side.
bool LKGame_R50::IsHuman(PlayerType side) { return side == PlayerType::User; }

bool LKGame_R50::IsColoredGem(GemType type) { return std::ranges::find(kColors, type) != std::end(kColors); }

Ptr<LKGame_R50::ConsumableInfo> LKGame_R50::TeamInfo::GetConsumableInfo(int slot) const
{
    return slot >= 0 && slot < Consumables.Count() ? Consumables[size_t(slot)] : nullptr;
}

bool LKGame_R50::TeamInfo::ReduceConsumableCount(int slot, int amount)
{
    const Ptr<ConsumableInfo> consumable = GetConsumableInfo(slot);
    // With 2 left, asking for 3 fails and leaves 2; asking for 2 succeeds and leaves 0.
    if (!consumable || consumable->count < amount) return false;
    consumable->count -= amount;
    return true;
}

// ---- The kind of match

SpecialMatchType LKGame_R50::GetSpecialMatchType()
{
    // Without a profile or an active quest the match counts as an ordinary one, with one wrestler
    // on the user's side.
    const Ptr<QuestData> quest = PlayerInfoScript::HasInstance() ? PlayerInfoScript::State().CurrentActiveQuest : nullptr;
    return quest ? quest->MatchType() : SpecialMatchType::None;
}

bool LKGame_R50::IsTagMode()
{
    const SpecialMatchType match = GetSpecialMatchType();
    return match == SpecialMatchType::TagTeam || match == SpecialMatchType::SixMenTagMatch;
}

int LKGame_R50::GetPlayerWrestlerCount() { return GetPlayerWrestlerCount(GetSpecialMatchType()); }
int LKGame_R50::GetPlayerWrestlerCount(SpecialMatchType match)
{
    return match == SpecialMatchType::SixMenTagMatch ? 3 : match == SpecialMatchType::TagTeam ? 2 : 1;
}
int LKGame_R50::GetOpponentWrestlerCount() { return SpecialMatchTypeMethods::GetOpponentCount(GetSpecialMatchType()); }

// Depends on the player's progress, not on the quest: it holds in every battle until the modular
// tutorial is completed.
bool LKGame_R50::IsInTutorialQuest() { return !NewbieModularFTUEController::IsModularFTUECompleted(); }

// ---- Input and auto-play

bool LKGame_R50::CanAcceptUserInput(bool ignoreAbility, bool checkGems, bool ignoreDisableUserInput)
{
    // ignoreDisableUserInput lifts only disableUserInput; a tutorial pause still refuses.
    if ((disableUserInput && !ignoreDisableUserInput) || tutorialPause) return false;
    if (checkGems && pzGameBoard && pzGameBoard->IsFlippingGems()) return false;
    // With ignoreAbility the state that waits for an ability's input no longer counts:
    // P1AbilityUserInput then gives false, while P1Turn still gives true.
    const auto waitsFor = [&](PlayerType side, GameState turn, GameState input) {
        return IsHuman(side) && (mGameState == turn || (mGameState == input && !ignoreAbility));
    };
    // IsHuman is false for the opponent, so the second half takes effect only if that rule
    // changes.
    return waitsFor(PlayerType::User, GameState::P1Turn, GameState::P1AbilityUserInput) ||
           waitsFor(PlayerType::Opponent, GameState::P2Turn, GameState::P2AbilityUserInput);
}

void LKGame_R50::StopAutoPlayRequestRoutine()
{
    isFirstAutoPlayRequest = false;
    autoPlayRequestRoutine.Stop();
}

void LKGame_R50::ChangeSpeed(float speed)
{
    // A speed of 0.5 becomes 1, while 2 stays 2; the field and the clock get the same value.
    battleSpeed = std::max(speed, 1.0f);
    Clock::SetScale(battleSpeed);
}
