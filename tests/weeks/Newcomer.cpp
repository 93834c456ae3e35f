// A newcomer's first evening: he takes the line-up that the game offers, and listens to what it says before and after a match.
#include "tests/weeks/Regular.h"

#include "localserver/battle/Fighter.h"
#include "localserver/Roster.h"

#include <algorithm>

using namespace BattleServer;

int Regular::TalentOfFoe(const Value& foe, const Value& loadout) const
{
    const Tables tables(m_content, 0);
    std::vector<Record> rows;
    for (const Record& row : tables.All("QuestLoadouts"))
        if (row.Text("LoadoutID") == loadout.Text()) rows.push_back(row);
    return Fighter::Read(tables, foe, rows).talent;
}

// Whoever fought last goes on while he is rested, unless he has only stood in for a better one. Somebody without a chance is not sent
// as long as a health pack brings back a stronger one.
Value Regular::TakeProposed(const Value& foe, const Value& loadout, const std::string& needs, const std::vector<Value>& others)
{
    std::vector<Value> fits;
    for (const Value& superstar : ByTalent())
        if (MayStandAgainst(superstar, foe, needs, others)) fits.push_back(superstar);
    if (fits.empty()) return {};
    const auto rested = std::ranges::find_if(fits, [&](const Value& one) { return IsFit(one); });
    const size_t slot = others.size();
    const int talent = TalentOfFoe(foe, loadout);
    Value chosen;
    if (slot < m_team.size())
        for (const Value& one : fits)
            if (one["UniqueID"] == m_team[slot]["UniqueID"] && IsFit(one) && (TalentOf(one) >= talent || one == *rested)) chosen = one;
    if (!chosen && rested != fits.end()) chosen = *rested;
    if (!chosen || (TalentOf(chosen) < talent && Has("HealthPack") > 0)) chosen = fits[0];
    if (!IsFit(chosen)) Heal(chosen);
    while (!IsFit(chosen)) Wait(60);
    return chosen;
}

// The coins take the lowest one of them up most levels.
void Regular::RaiseLowest(const std::vector<Value>& team)
{
    Value lowest;
    for (const Value& one : team)
        if (const int level = LevelOf(Plain(), one); level < RowOf(Plain(), one)["A7"].To<int>())
            if (!lowest || level < LevelOf(Plain(), lowest)) lowest = one;
    if (lowest) RaiseLevel(lowest);
}

// "Your coins would take Olga to level 5 first. Fight anyway?"
void Regular::ListenBefore(const std::vector<Value>& team, const ValueList& foes, const ValueList& loadouts)
{
    constexpr double kHard = 0.12;
    m_team = team;
    int own = 0, against = 0;
    for (const Value& one : team) own += TalentOf(one);
    for (size_t i = 0; i < foes.size(); ++i) against += TalentOfFoe(foes[i], loadouts[i]);
    if (against - own >= kHard * against) RaiseLowest(team);
}

void Regular::ListenAfterDefeat()
{
    const int levels = m_levels;
    RaiseLowest(m_team);
    if (m_levels == levels && !m_team.empty()) Train(m_team[0]);
}

ValueList Regular::PlayFirstMatches(int count, Habit habit)
{
    constexpr int64_t kBetween = 60; // s
    m_isNewcomer = true;
    ValueList lost;
    for (m_fought = 1; m_fought < count;) { // the first one has taught him
        Recruit();
        if (habit == Habit::Trains) {
            Open();
            TrainTeam();
            for (const Value& one : m_team) Heal(one);
        }
        const Place next = NextOnRoad();
        if (!Fight(next, /*isOnRoad=*/true)) {
            lost.push_back(next.quest);
            ListenAfterDefeat();
        }
        if (habit == Habit::RaisesLevels)
            for (const Value& one : m_team) RaiseLevel(one);
        Wait(kBetween);
    }
    return lost;
}
