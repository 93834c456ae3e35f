/*
 * Plans a team without changing the roster or the line-up. FindCandidates drops those who cannot
 * be used at all and notes facts about the others, FindFitting lists who may stand in a place with
 * a requirement, and Plan fills these places in order of their conditions. Before the first choice
 * and after each one, KeepLastChoices reserves superstars who are the only option of a place.
 * Those left over then go to the places without a requirement, by talent.
 */
#include "pvp/LineUpFilling.h"

#include "engine/core/Sort.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

namespace {

// What the plan asks again and again.
struct Candidate {
    Ptr<WrestlerItem> superstar;
    int talent = 0;
    bool isHurt = false, isBusy = false; // with a feud or a boss
    bool isOfContest = false;
};

using Candidates = List<const Candidate*>;

// A place that asks for somebody, with those who may stand there, the best first.
struct Wanted {
    int place = 0, conditions = 0;
    Candidates candidates;
};

List<Candidate> FindCandidates(const List<Ptr<WrestlerItem>>& roster, const Ptr<CSSTourDataBase_R48>& contest)
{
    // Without a contest this is false, which also keeps the call on contest below from being
    // reached.
    const bool pays = contest && contest->IsActive();
    List<Candidate> all;
    for (const Ptr<WrestlerItem>& one : roster) {
        if (one->InFightCard || (one->Form->isJQVS() && !one->Form->CanBeAccessedByPlayer())) continue;
        // Hurt and busy superstars are only marked here, because the flag for the injured and the
        // free places still need them.
        const bool isHurt = one->IsInjured() || one->GetCurrentHP() < one->HP();
        all.Add(
            {one, one->Talent(), isHurt, one->InFactionFeud || one->IsLockInFactionBossLineup(), pays && contest->IsCSSAndActive(*one)});
    }
    return all;
}

Candidates FindFitting(const List<Candidate>& all, const FightCardSlotRequirement& needs, bool& leavesInjuredOut)
{
    Candidates fitting;
    for (const Candidate& one : all) {
        // The requirement is tested before the health, so the flag is raised only for somebody who
        // fits. It is shared by all places and not lowered again.
        if (one.isBusy || !needs.DoesWrestlerMeetRequirements(*one.superstar)) continue;
        if (one.isHurt) {
            leavesInjuredOut = true;
            continue;
        }
        const auto goesAfter = [&](const Candidate* other) {
            return (one.isOfContest && !other->isOfContest) || other->talent < one.talent;
        };
        fitting.insert(std::ranges::find_if(fitting, goesAfter), &one);
    }
    return fitting;
}

// Whoever is the last choice for a place is kept for it. If it is the last choice for two, the one that is harder to please has it.
bool KeepLastChoice(Wanted& own, List<Wanted>& all)
{
    const Candidate* last = own.candidates[0];
    bool hasChanged = false;
    for (Wanted& other : all) {
        if (&other == &own || !other.candidates.Contains(last)) continue;
        hasChanged = true;
        // If own has one condition and other has two, and both have only this superstar, own gives
        // him up. With equal numbers own keeps him and other is left without candidates.
        if (other.candidates.size() == 1 && own.conditions < other.conditions) {
            own.candidates.clear();
            return true;
        }
        other.candidates.Remove(last);
    }
    return hasChanged;
}

void KeepLastChoices(List<Wanted>& all)
{
    bool hasChanged = true;
    // Taking a superstar from one place can leave another with a single candidate, so the passes
    // repeat until one changes nothing. They come to an end because each change removes a
    // candidate.
    while (std::exchange(hasChanged, false))
        for (Wanted& one : all)
            if (one.candidates.size() == 1) hasChanged |= KeepLastChoice(one, all);
}

} // namespace

LineUpFilling LineUpFilling::Plan(const CardLineUp& lineup, const List<Ptr<WrestlerItem>>& roster, const Ptr<CSSTourDataBase_R48>& contest)
{
    LineUpFilling plan;
    plan.team.resize(lineup.superstars.size());
    // The lists below hold pointers into this one, so it must not grow or be sorted from here on.
    List<Candidate> all = FindCandidates(roster, contest);
    List<Wanted> wanted;
    for (int place = 0; place < lineup.Count(); ++place)
        if (const FightCardSlotRequirement* needs = lineup.RequirementOf(place))
            wanted.Add({place, needs->numRequirements(), FindFitting(all, *needs, plan.leavesInjuredOut)});
    // Places with equally many conditions stay in the order of the line-up.
    StableSort(wanted, [](const Wanted& a, const Wanted& b) { return a.conditions > b.conditions; });

    Candidates used;
    KeepLastChoices(wanted);
    for (Wanted& one : wanted) {
        if (one.candidates.empty()) continue;
        const Candidate* best = one.candidates[0];
        plan.team[size_t(one.place)] = best->superstar;
        used.Add(best);
        // An empty list marks the place as filled, so KeepLastChoices passes over it from now on.
        one.candidates.clear();
        for (Wanted& other : wanted) other.candidates.Remove(best);
        KeepLastChoices(wanted);
    }

    // Places that take anybody also take those who are busy elsewhere.
    Candidates rest;
    // Leaving out those already placed keeps anybody from standing in two places.
    for (const Candidate& one : all)
        if (!one.isHurt && !used.Contains(&one)) rest.Add(&one);
    StableSort(rest, [](const Candidate* a, const Candidate* b) { return a->talent > b->talent; });
    auto next = rest.begin();
    // With three free places and two superstars left, the third place stays empty.
    for (int place = 0; place < lineup.Count() && next != rest.end(); ++place)
        if (!lineup.RequirementOf(place)) plan.team[size_t(place)] = (*next++)->superstar;
    return plan;
}
