#include "battle/session/Match.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostItem.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/PVEManager_R46.h"
#include "engine/core/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

std::string Multiplayer::TrainersOf(const List<std::string>& wrestlerIds)
{
    ValueMap trainers;
    for (const std::string& id : wrestlerIds) {
        Ptr<WrestlerItem> wrestler = PlayerInfoScript::Resources().GetWrestler(id);
        ValueList slots;
        for (const std::string& trainer : wrestler->GetTrainerIDs()) slots.push_back(trainer);
        trainers.Add(wrestler->Form->ID, slots);
    }
    return JsonText(trainers);
}

// "AlternateGemRate_GemModSpawn_SurvivalMatch", or as much of it as holds.
static std::string Stipulation(const LKGame_R50& game)
{
    List<std::string> rules;
    if (game.hasAlterGemWeightMode) rules.Add("AlternateGemRate");
    if (game.hasGenModSpawnMode) rules.Add("GemModSpawn");
    if (game.isSurvivalMatch) rules.Add("SurvivalMatch");
    return JoinTexts(rules, "_");
}

// The player's own boosts that raise the war score; the server knows those of flags by itself.
static List<std::string> FeudBoosts()
{
    List<std::string> ids;
    for (const Ptr<BoostItem>& boost : BoostController::Instance()->p1_boosts)
        if (boost->bonus_type == Boost_Bonus_Types::FFWarscoreIncreasePerc && !boost->isFlagBoost) ids.Add(boost->ID);
    return ids;
}

void Multiplayer::AddOutcome(PayloadFields& fields, const MatchEnd& match)
{
    const LKGame_R50& game = *LKGame_R50::Instance();
    std::string stipulation = Stipulation(game);
    const PayloadFields outcome = {{"difficulty", match.difficulty}, {"stars", match.stars}, {"pins", match.pins}, {"pinned", match.pinned},
        {"win", Digit(match.win)}, {"loot_gems_destroyed", match.lootGemsDestroyed}, {"total_player_talent", match.totalPlayerTalent},
        {"total_opponent_talent", match.totalOpponentTalent}, {"opponent_damage_list", JsonText(match.opponentDamage)},
        {"op_wrestler_ids", JsonText(match.opponentWrestlerIds)}, {"four_match", match.fourMatch}, {"five_match", match.fiveMatch},
        {"battle_id", match.battleId}, {"sub_type", game.isSurvivalMatch ? "survival" : ""},
        {"stipulation_team", stipulation, !stipulation.empty()}, {"vip_match", "1", match.vipMatch == "1"},
        {"boost_ff_ids", JsonText(FeudBoosts())}};
    fields.insert(fields.end(), outcome.begin(), outcome.end());
}

std::string Multiplayer::CurrentBook() { return PlayerInfoScript::Books().currentBook; }
