#include "localserver/Deeds.h"

#include "localserver/FactionQuests.h"
#include "localserver/Roster.h"

#include <algorithm>

// Who counts, each in the source of its answers.
void CountForLeague(Call& call, const Deed& deed);
void CountForFaction(Call& call, const Deed& deed);
void CountForContests(Call& call, const Deed& deed);
void CountForNewcomers(Call& call, const Deed& deed);
void CountForReturning(Call& call, const Deed& deed);
void CountForOlderMissions(Call& call, const Deed& deed);

bool Deed::Fits(const Value& row) const
{
    const auto isMet = [&](const char* column) {
        const std::string target = row.Contains(column) ? row[column].Text() : "";
        return target.empty() || std::ranges::count(targets, target);
    };
    return row.Contains("CompletionCondition") && row["CompletionCondition"].Text() == what && isMet("CompletionType1") &&
           isMet("CompletionType2");
}

void Did(Call& call, const Deed& deed)
{
    if (deed.times > 0) CountForOlderMissions(call, deed);
    if (deed.times <= 0) return;
    for (const auto count : {CountForLeague, CountForFaction, CountForContests, CountForNewcomers, CountForReturning}) count(call, deed);
}

void DidMatch(Call& call, const Value& result, const std::vector<std::string>& targets)
{
    Did(call, {"battle", targets});
    if (result["victory"].Bool()) Did(call, {"win", targets});
    Did(call, {"matchFour", {}, AmountIn(result, "fours")});
    Did(call, {"matchFive", {}, AmountIn(result, "fives")});
}

void DidEarn(Call& call)
{
    CountFactionCredit(call);
    Did(call, {"earnTP", {}, call.ChangeOf("TP_Color_")}); // wherever they come from
}

bool CanStillDo(const Call& call, const std::string& what, int64_t times)
{
    if (call.player["superstars"].List().empty()) return true; // his first one is still to come
    if (what == "levelSS") return LevelsToTrain(call) >= times;
    if (what == "upgradeMove") return MoveLevelsToTrain(call) >= times;
    return true;
}
