/*
 * Tells how many opponents a match has: a fixed number for its kind, or for a gauntlet the count
 * of loadouts in the active quest at the time of the call.
 */
#include "battle/rules/SpecialMatchTypeMethods.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/QuestData.h"

int SpecialMatchTypeMethods::GetOpponentCount(SpecialMatchType match)
{
    switch (match) {
    case SpecialMatchType::TagTeam:
    case SpecialMatchType::TripleThreat: return 2;
    case SpecialMatchType::FatalFourWay:
    case SpecialMatchType::SixMenTagMatch: return 3;
    case SpecialMatchType::Gauntlet: {
        const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
        // Without an active quest a gauntlet falls back to one opponent.
        return quest ? quest->SetLoadouts().Count() : 1;
    }
    default: return 1;
    }
}
